import { Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { absolute, codeAddress } from '../core/addresses.ts'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { accountOf, isForgotten, robotKey, takeBack, changeState, type RobotAccount } from '../robot/accounts.ts'
import { robotCodeUrl } from './wechat.ts'

/*
 * The service that keeps users' WeChat accounts online, so that the robot can post with them. The app calls it directly.
 * wechat.ts has what the owner of an account does on their own phone.
 */

interface Reply {
  status: number
  msg: string
  data?: unknown
}

const reply = (status: number, msg = '', data?: unknown): Reply => ({ status, msg, data })

interface ServiceCall {
  office: Office
  /** The user of the app. The key in the call was checked. */
  uid: number
  /** The WeChat account that this user has lent to the robot. */
  account: RobotAccount | undefined
  fields: Record<string, string>
  siteUrl: string
}

/** An account with the field names of this service. */
const record = (site: string, { wxId, nickname, avatar, state }: RobotAccount) => ({
  wx_id: wxId,
  wxNIckName: nickname,
  wxAvatar: absolute(site, avatar),
  weapp_robot_status: state === 'online' ? 1 : 2,
})

/** Whether the owner has to scan a new code to log in again. */
const needsCode = (office: Office, account: RobotAccount) => account.state === 'dropped' || isForgotten(office, account)

const onlineCodes: Record<RobotAccount['state'], number> = { offline: 0, online: 1, away: 2, returning: 2, dropped: 3 }
const forgotten = 8

/** What the app can do with an account, by the field `status`: 1 remove it, 2 log it out, 3 log it in again. */
const actions: Record<string, (office: Office, account: RobotAccount) => Reply> = {
  1(office, account) {
    takeBack(office, account)
    return reply(1)
  },
  2(office, account) {
    if (account.state !== 'dropped') changeState(office, account, 'offline')
    return reply(1)
  },
  3(office, account) {
    if (needsCode(office, account)) return reply(3, '登录已失效，请重新扫码')
    const isTrusted = account.state === 'online' || account.state === 'offline'
    changeState(office, account, isTrusted ? 'online' : 'returning')
    return isTrusted ? reply(1) : reply(2, '请在手机微信上确认登录')
  },
}

const calls: Record<string, (call: ServiceCall) => Reply> = {
  login({ office, uid, account, siteUrl }) {
    if (account && !needsCode(office, account)) return reply(1, '', record(siteUrl, account))
    return reply(1, '', { qrcode: absolute(siteUrl, codeAddress(robotCodeUrl(office, uid, siteUrl))) })
  },
  onlineStatus({ account, siteUrl }) {
    return account?.state === 'online' ? reply(1, '', record(siteUrl, account)) : reply(0, '未扫码')
  },
  isOnline({ office, account, fields }) {
    // The account may belong to another user by now.
    if (!account || account.wxId !== fields.wxId) return reply(1, '', { isOnline: onlineCodes.dropped })
    return reply(1, '', { isOnline: isForgotten(office, account) ? forgotten : onlineCodes[account.state] })
  },
  loginOut({ office, account, fields }) {
    const act = own(actions, fields.status)
    return act && account && account.wxId === fields.wx_id ? act(office, account) : reply(0, '该微信号不在您的机器人中')
  },
}

export function robotService(office: Office) {
  const app = new Hono()
  app.post('/apps/ipad_agree/:call{\\w+\\.html}', bodyLimit({ maxSize: 64 * 1024 }), async (c) => {
    const answer = own(calls, c.req.param('call').replace('.html', ''))
    if (!answer) return c.notFound()
    // The body is a form, even if the content type says something else.
    const fields: Record<string, string> = Object.fromEntries(new URLSearchParams(await c.req.text()))
    const uid = Number(fields.app_uid)
    const key = fields.appKey ?? fields.app_key
    if (key !== robotKey(office, { uid })) return c.json(reply(0, '登录信息已失效，请重新打开云发单'))
    const siteUrl = new URL('/', c.req.url).href
    return c.json(answer({ office, uid, account: accountOf(office, { uid }), fields, siteUrl }))
  })
  return app
}
