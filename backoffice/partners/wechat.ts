import { html } from 'hono/html'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { ticketsFor } from '../core/tickets.ts'
import type { Office } from '../office.ts'
import { accountNamed, lend, changeState } from '../robot/accounts.ts'
import { outsideAccounts } from './outside-accounts.ts'
import { partnerPage } from './page.ts'

/* WeChat on the phone of a user who lends the account to the robot. */

/** Valid for 2 minutes, as long as the app shows the code. */
const codes = ticketsFor<{ uid: number }>('robot-code', 2)

/** The content of the code in the app: the address of the page on which the owner of an account agrees. */
export const robotCodeUrl = (office: Office, uid: number, siteUrl: string) =>
  `${siteUrl}partners/wechat?code=${codes.issue(office, { uid })}`

const codeIn = (text: string) => (URL.canParse(text) ? new URL(text).searchParams.get('code') : null) ?? ''

/** What the owner of an account can do. Returns the result as a text; `undefined` if it isn't possible now. */
const ownerActions = {
  /** Scans the code in the app, or lets the robot log in again. */
  agree(office: Office, owner: string, text = '') {
    const known = accountNamed(office, owner)
    const account = outsideAccounts.wechat.find(({ id }) => id === owner)
    const asker = account && codes.take(office, codeIn(text))
    if (asker) {
      const { nickname, avatar } = account
      lend(office, { uid: asker.uid, wxId: owner, nickname, avatar, state: 'online' })
    } else if (known?.state === 'returning') changeState(office, known, 'online')
    else return
    return '已在机器人上登录'
  },
  lose(office: Office, owner: string) {
    const known = accountNamed(office, owner)
    if (known?.state !== 'online') return
    changeState(office, known, 'away')
    return '机器人已掉线'
  },
  remove(office: Office, owner: string) {
    const known = accountNamed(office, owner)
    if (!known || known.state === 'dropped') return
    changeState(office, known, 'dropped')
    return '已移除机器人的登录'
  },
}

export const isOwnerAction = (name = ''): name is keyof typeof ownerActions => Object.hasOwn(ownerActions, name)

export const actAsOwner = (office: Office, deed: keyof typeof ownerActions, owner: string, text?: string) =>
  ownerActions[deed](office, owner, text)

const frame = (content: ReturnType<typeof html>) => partnerPage('微信登录', html`<section>${content}</section>`)

/** The page for a real phone that has scanned the code. There the user chooses one of the accounts. */
export const consentPage = () =>
  frame(html`
    <h2>允许${manifest.name}的发单机器人登录您的微信？</h2>
    <p><small>它会在您选择的微信群和朋友圈里发布商品。</small></p>
    <form method="post">
      ${outsideAccounts.wechat.map(
        ({ id, nickname }, place) =>
          html`<p>
            <label><input type="radio" name="account" value="${id}" ${place ? '' : 'checked'} /> ${nickname}</label>
          </p>`,
      )}
      <footer><button>确认登录</button></footer>
    </form>
  `)

export const consentGiven = (says = '登录码已失效，请刷新后重新扫码') => frame(html`<h2>${says}</h2>`)
