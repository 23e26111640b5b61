import { html } from 'hono/html'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { ticketsFor } from '../core/tickets.ts'
import type { Office } from '../office.ts'
import { accountNamed, lend, changeState } from '../robot/accounts.ts'
import { outsideAccounts } from './outside-accounts.ts'
import { partnerPage } from './page.ts'

/* WeChat on another phone, whose owner lends their account to the robot and may take it back at any time. */

/** Good for as long as the app shows it. */
const codes = ticketsFor<{ uid: number }>('robot-code', 2)

/** What the code says that the app shows: the address of a page on which the owner of an account agrees. */
export const robotCodeUrl = (office: Office, uid: number, siteUrl: string) =>
  `${siteUrl}partners/wechat?code=${codes.issue(office, { uid })}`

const codeIn = (text: string) => (URL.canParse(text) ? new URL(text).searchParams.get('code') : null) ?? ''

/** What the owner of an account can do. Each tells what has come of it, and nothing when it can't be done. */
const deeds = {
  /** Scans the code that the app shows, or agrees that the robot comes back. */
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

export const isDeed = (name = ''): name is keyof typeof deeds => Object.hasOwn(deeds, name)

export const ownerDoes = (office: Office, deed: keyof typeof deeds, owner: string, text?: string) =>
  deeds[deed](office, owner, text)

const frame = (content: ReturnType<typeof html>) => partnerPage('微信登录', html`<section>${content}</section>`)

/** Whoever scans the code with a real phone chooses there who they are. */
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
