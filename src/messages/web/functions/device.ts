/*
 * Opens QQ, WeChat or a mini program when a web page calls for it. The bridge passes on the page's
 * fields with their types unchecked, so they are read through `text`. Problems are shown to the
 * user as alerts.
 */
import { build } from '@config'
import { engine } from '@/engine/page'
import type { WebFunctions } from '../bridge'
import { text } from './fields'

const showAlert = (msg: string) => engine.alert({ msg })

/** Functions that open other apps. */
export const device: WebFunctions = {
  rouseQQ({ qq }) {
    const { apps, facts } = engine.device
    // Only digits are kept, so the value can't add parameters to the address built below: `12&a=3`
    // becomes `123`.
    const uin = text(qq).replace(/\D/g, '')
    if (!apps.installed('qq')) return showAlert('没有安装QQ')
    return facts.systemType === 'ios'
      ? apps.open('mqq://im/chat', { chat_type: 'wpa', uin, version: 1, src_type: 'web' })
      : apps.open(`mqqwpa://im/chat?chat_type=wpa&uin=${uin}`)
  },
  /** Opens the path `userName` in the operator's mini program. */
  async rouseWechat({ userName }) {
    const program = { apiKey: '', miniProgramType: 'release', userName: build.webMiniProgram, path: text(userName) }
    const answer = await engine.partners.wechat.openMiniProgram(program)
    return showAlert(answer.ok ? '成功' : String(answer.code))
  },
  async rouseWX() {
    // The check comes first so that a phone without WeChat gets an alert.
    if (engine.partners.wechat.installed()) await engine.device.apps.open('weixin://')
    else await showAlert('当前设备未安装微信客户端')
  },
}
