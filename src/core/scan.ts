import { engine, H } from '@/engine/page'
import { siteUrl } from './addresses'
import { pelDogetQueryVariableVux } from './format'
import { uid } from './globals'
import { openPage } from './open'
import { pelDoisJurisdictionVux } from './permissions'
import { pelDoisLoginOpenVux } from './session'

/** The codes of this system. Each is followed by the host of the server that made it. */
const codes = [
  { mark: 'MerchantMoneyCode', route: 'mall-user/merchant-set-money', needsUser: true },
  { mark: 'o2o', route: 'o2o/cousume-order' },
  { mark: 'ShopadminLogin', route: 'mall-user/merchat-login' },
  { mark: 'HomeLogin', route: 'layer/home-login' },
] as const

/** Whether our host stands at `start` in `text`, and not a longer name that begins with it. */
function hasHost(text: string, start: number): boolean {
  const { host } = new URL(siteUrl())
  return text.startsWith(host, start) && !/[\w.:-]/.test(text.charAt(start + host.length))
}

function follow(content: string) {
  const code = codes.find(({ mark }) => content.startsWith(mark) && hasHost(content, mark.length))
  if (code && 'needsUser' in code && !uid()) return void pelDoisLoginOpenVux()
  if (code) return openPage(code.route, { content }, { name: code.route.replace(/^.*\//, '') })

  const mark = 'appname='
  const invitation = content.indexOf(mark)
  if (invitation > 0 && hasHost(content, invitation + mark.length) && !uid()) {
    const inviteCode = pelDogetQueryVariableVux(content, 'code')
    return openPage('login/login-phone', { inviteCode }, { swipeBack: false })
  }
  H.toast('无法识别')
}

const failures = {
  cameraError: { msg: '请开启app访问手机摄像头权限', location: 'middle' },
  albumError: { msg: '请开启app访问手机相册权限', location: 'bottom' },
  fail: { msg: '扫码失败,请重新扫码', location: 'bottom' },
  none: { msg: '扫码错误请稍后再试', location: 'bottom' },
} as const

/** Scans a code, and opens the page for it. */
export async function pelDoopenqVux() {
  if (!(await pelDoisJurisdictionVux('camera'))) return
  const scan = await engine.device.scanner.open()
  if (scan.eventType === 'cancel') return
  if (scan.eventType !== 'success') return engine.toast({ ...failures[scan.eventType], duration: 2000 })
  if (scan.content) follow(scan.content)
}
