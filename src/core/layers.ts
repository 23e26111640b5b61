import { engine, H, type Plain } from '@/engine/page'
import { sendSurely } from './ask'
import { offer, type Question } from './confirm'
import { uid, type Value } from './globals'
import { choose, openPage } from './open'
import { pelDoajaxRequestVux } from './request'

/** Shows the progress of saving or loading in a popup. Resolves once that popup has told the result. */
export const pelDoopenLayerLoadingVux = (pageParam: { type: string; length: number; title: string }) =>
  choose('layer/loading', pageParam, { name: 'pelDoloadingVux' })

/**
 * Tells the user that a post for WeChat Moments is prepared, and opens WeChat. `pictures` says what happened to the
 * pictures.
 */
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

/**
 * With the type "shouquan", asks for the Taobao authorisation at `url`. Any other type tells that a post for Moments is
 * prepared.
 */
export function pelDoopenLayerNoticeVux(pageParam: { type: string; url?: string } & Plain) {
  if (pageParam.type === 'shouquan') return openPage('layer/tao-bao-auth', pageParam)
  void openMomentsHint(undefined, 'pelDonoticeVux')
}

/** Reports an order that the user has placed at Taobao. */
export async function pelDoupdateOrderVux(order: string) {
  const fields = { goods_order: order, terminal_type: 'app' }
  const reply = await sendSurely('order_log_get_request/addOrder', fields)
  if (reply?.code === 1) H.toast(reply.msg, 'bottom')
}

/** Adds goods to the user's footprints. `type` is the letter of their platform. */
export function pelDowriteFootprintsVux(goodsId: Value, type: string, supplierid: Value = '', zs_duo_id: Value = '') {
  if (!uid()) return
  void pelDoajaxRequestVux('foot_prints/insert', 'GET', { type, goodsId, supplierid, zs_duo_id })
}

type Captcha = (box: HTMLElement, success: () => void, fail: () => void) => void

let drawCaptcha: Captcha | undefined

/** Pages that ask for SMS codes provide the captcha. */
export const provideCaptcha = (captcha: Captcha) => void (drawCaptcha = captcha)

const captchaAlert = () => document.getElementById('puzzleverCodeCaptchaAlert')
const captchaBox = () => document.getElementById('puzzleverCodeCaptcha')

/** Shows the captcha, and calls `callback` after each try. */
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

/** Closes the captcha at once with type 1, otherwise after a second, so that the user sees the solved puzzle. */
export function pelDoclosePuzzleverCodeCaptchaVux(type?: number) {
  setTimeout(
    () => {
      captchaBox()?.replaceChildren()
      captchaAlert()?.classList.add('ui-hide')
    },
    type === 1 ? 100 : 1000,
  )
}
