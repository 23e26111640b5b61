import { Hono } from 'hono'
import { html } from 'hono/html'
import { userByMobile, userByUid, type User } from '../../accounts/users.ts'
import { iconAddress } from '../../core/addresses.ts'
import { md5 } from '../../core/signature.ts'
import { slice, type Office } from '../../office.ts'
import { own } from '../../own.ts'
import { book } from '../../trade/books.ts'
import { partnerPage } from '../page.ts'
import { markOnWall, taskAccount, taskWall } from './accounts.ts'
import { banner, reloadOnChange } from './pages.ts'

/* The task wall: users get points for trying other apps. */

const apps = [
  { id: 'com.paopao.game', name: '泡泡大作战', note: '安装并试玩3分钟', picture: 'joystick', points: 300 },
  { id: 'com.jizhang.book', name: '随手账本', note: '安装并记第一笔账', picture: 'ledger', points: 200 },
  { id: 'com.zoulu.steps', name: '天天走路', note: '安装并开启计步', picture: 'running-shoe', points: 150 },
  { id: 'com.caipu.cook', name: '家常菜谱', note: '安装并收藏一道菜', picture: 'cooking', points: 100 },
]

type State = 'loaded' | 'paid'

/** The state of each app for each user, by "uid app". */
const states = slice('task-wall', () => ({}) as Record<string, State | undefined>)

const mission = (id: string, address: string) =>
  html`<button onclick="app('startMission', { url: location.href + '/${address}', packageName: '${id}' })">
    试玩
  </button>`

const buttons: Record<string, (id: string, wall: string) => ReturnType<typeof html>> = {
  package: (id) => mission(id, `${id}.apk`),
  store: (id) => mission(id, `${id}/store`),
  link: (id, wall) => html`<a href="${wall}/${id}/store"><button>试玩</button></a>`,
}

/** The user whose phone number is in the address, signed by the app. */
function userOfChannel(office: Office, { phone = '', channel, signature: sign }: Record<string, string>) {
  const { name, key } = taskAccount(office)
  return channel === name && sign === md5(phone + name + key) ? userByMobile(office, phone) : undefined
}

export function taskSite(office: Office) {
  const site = new Hono<{ Variables: { user: User } }>()

  site.get('/channel', (c) => {
    const user = userOfChannel(office, c.req.query())
    return user ? c.redirect(`/${taskWall(office, user, 'link')}`) : c.text('签名有误', 403)
  })

  site.use('/:user/*', async (c, next) => {
    const [uid, mark] = c.req.param('user').split('-')
    const user = userByUid(office, uid)
    if (!user || mark !== markOnWall(office, user.uid)) return c.text('链接已失效', 403)
    c.set('user', user)
    await next()
  })

  const stateOf = ({ uid }: User, id: string) => states(office)[`${uid} ${id}`]

  site.get('/:user', (c) => {
    const user = c.get('user')
    const toGet = own(buttons, c.req.param('user').split('-')[2]) ?? buttons.package
    // Each button has a form of its own: to other buttons in that form, `app` would be this button, not the function.
    const button = (id: string, isLoaded: boolean) =>
      isLoaded ? html`<form method="post"><button name="app" value="${id}">领取</button></form>` : toGet(id, c.req.path)
    return c.html(
      partnerPage(
        '试玩赚钱',
        html`${banner({ title: '试玩赚积分', slogan: '安装试玩，积分马上到账', picture: 'joystick', colors: '#2f7cf6, #6aa8ff' })}
        ${apps.map(({ id, name, note, picture, points }) => {
          const state = stateOf(user, id)
          return html`<section class="row">
            <img src="/${iconAddress(picture)}" alt="" />
            <div>
              <h2>${name}</h2>
              <small>${note}</small><br /><b>+${points}</b> 积分
            </div>
            ${state === 'paid' ? html`<button disabled>已完成</button>` : button(id, state === 'loaded')}
          </section>`
        })}
        ${reloadOnChange(summary(user))}`,
      ),
    )
  })

  const summary = (user: User) => apps.map(({ id }) => stateOf(user, id) ?? 'new').join(' ')

  site.get('/:user/state', (c) => c.text(summary(c.get('user'))))

  const load = ({ uid }: User, id: string) => void (states(office)[`${uid} ${id}`] ??= 'loaded')

  /** The page of an app in the store. */
  site.get('/:user/:id/store', (c) => {
    const app = apps.find(({ id }) => id === c.req.param('id'))
    if (!app) return c.notFound()
    load(c.get('user'), app.id)
    return c.html(
      partnerPage(
        '应用商店',
        html`<section class="row">
            <img src="/${iconAddress(app.picture)}" alt="" />
            <div>
              <h2>${app.name}</h2>
              <small>已安装，试玩后回到任务页领取积分</small>
            </div>
          </section>
          <footer>
            <a href="${c.req.path.split('/').slice(0, -2).join('/')}"><button>返回任务页</button></a>
          </footer>`,
      ),
    )
  })

  /** The package of an app. The phone reads the app's id in it. */
  site.get('/:user/:package{.+\\.apk}', (c) => {
    const id = c.req.param('package').replace(/\.apk$/, '')
    if (!apps.some((app) => app.id === id)) return c.notFound()
    load(c.get('user'), id)
    return c.body(JSON.stringify({ id }).padEnd(2_000_000), 200, {
      'content-type': 'application/vnd.android.package-archive',
      'access-control-allow-origin': '*',
    })
  })

  site.post('/:user', async (c) => {
    const user = c.get('user')
    const { app } = await c.req.parseBody()
    const task = apps.find(({ id }) => id === app)
    if (task && stateOf(user, task.id) === 'loaded') {
      states(office)[`${user.uid} ${task.id}`] = 'paid'
      book(office, user, { purse: 'points', amount: task.points, name: `试玩${task.name}` })
    }
    return c.redirect(c.req.path, 303)
  })

  return site
}
