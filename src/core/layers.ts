import { engine, H, type Plain } from '@/engine/page'
import { sendSurely } from './ask'
import { offer, type Question } from './confirm'
import { uid, type Value } from './globals'
import { choose, openPage } from './open'
import { pelDoajaxRequestVux } from './request'

/** The popup that counts the steps while something is saved or loaded. Settles when it has told how that ended. */
export const pelDoopenLayerLoadingVux = (pageParam: { type: string; length: number; title: string }) =>
  choose('layer/loading', pageParam, { name: 'pelDoloadingVux' })

/** Leads to WeChat once a post for Moments lies ready. `pictures` tells what became of the pictures. */
export async function openMomentsHint(pictures = '图片已保存至手机相册', name = 'confirm-two') {
  const question: Question = {
    title: '去朋友圈分享',
    content: `分享文案已复制<br>${pictures}<br>打开微信即可分享`,
    btn: ['取消', '打开微信'],
  }
  if (!(await offer(question, { name }))) return
  const { ok } = await engine.device.apps.open('weixin://')
  if (!ok) H.toast('未安装微信客户端', 'middle', 3000)
}

/** Type "shouquan" leads to the Taobao authorisation at `url`; any other tells that a Moments post is prepared. */
export function pelDoopenLayerNoticeVux(pageParam: { type: string; url?: string } & Plain) {
  if (pageParam.type === 'shouquan') return openPage('layer/tao-bao-auth', pageParam)
  void openMomentsHint(undefined, 'pelDonoticeVux')
}

/** Reports an order that was placed in the pages of the Taobao SDK. */
export async function pelDoupdateOrderVux(order: string) {
  const fields = { goods_order: order, terminal_type: 'app' }
  const reply = await sendSurely('order_log_get_request/addOrder', fields)
  if (reply?.code === 1) H.toast(reply.msg, 'bottom')
}

/** Remembers that the user looked at these goods. `type` is the letter of their platform. */
export function pelDowriteFootprintsVux(goodsId: Value, type: string, supplierid: Value = '', zs_duo_id: Value = '') {
  if (!uid()) return
  void pelDoajaxRequestVux('foot_prints/insert', 'GET', { type, goodsId, supplierid, zs_duo_id })
}

type Captcha = (box: HTMLElement, success: () => void, fail: () => void) => void

let drawCaptcha: Captcha | undefined

/** Pages that ask for SMS codes bring the captcha along. */
export const provideCaptcha = (captcha: Captcha) => void (drawCaptcha = captcha)

const captchaAlert = () => document.getElementById('puzzleverCodeCaptchaAlert')
const captchaBox = () => document.getElementById('puzzleverCodeCaptcha')

/** Shows the captcha and tells after each try whether it was solved. */
export function pelDoPuzzleVerificationCodeVux(callback: (isSolved: boolean) => void) {
  const box = captchaBox()
  if (!box) return
  captchaAlert()?.classList.remove('ui-hide')
  drawCaptcha?.(
    box,
    () => callback(true),
    () => callback(false),
  )
}

/** Type 1 closes at once; otherwise the user sees the solved puzzle for a moment. */
export function pelDoclosePuzzleverCodeCaptchaVux(type?: number) {
  setTimeout(
    () => {
      captchaBox()?.replaceChildren()
      captchaAlert()?.classList.add('ui-hide')
    },
    type === 1 ? 100 : 1000,
  )
}
