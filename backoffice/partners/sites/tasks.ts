import { Hono } from 'hono'
import { html } from 'hono/html'
import { userByMobile, userByUid, type User } from '../../accounts/users.ts'
import { iconAddress } from '../../core/addresses.ts'
import { md5 } from '../../core/signature.ts'
import { slice, type Office } from '../../office.ts'
import { book } from '../../trade/books.ts'
import { signature } from '../keys.ts'
import { partnerPage } from '../page.ts'
import { taskAccount } from './accounts.ts'
import { banner, follow } from './pages.ts'

/* A wall of apps that users try for points. */

const apps = [
  { id: 'com.paopao.game', name: '泡泡大作战', note: '安装并试玩3分钟', picture: 'joystick', points: 300 },
  { id: 'com.jizhang.book', name: '随手账本', note: '安装并记第一笔账', picture: 'ledger', points: 200 },
  { id: 'com.zoulu.steps', name: '天天走路', note: '安装并开启计步', picture: 'running-shoe', points: 150 },
  { id: 'com.caipu.cook', name: '家常菜谱', note: '安装并收藏一道菜', picture: 'cooking', points: 100 },
]

type State = 'loaded' | 'paid'

/** What users have tried, by user and app. */
const tried = slice('task-wall', () => ({}) as Record<string, State | undefined>)

const markOf = (office: Office, uid: number) => signature(office, `tasks:${uid}`).slice(0, 32)

/** The wall of one user, whom nobody else can name. */
export const taskWall = (office: Office, { uid }: User) => `partners/tasks/${uid}-${markOf(office, uid)}`

/** The same for who comes with a phone number that the app has signed. */
function userOfChannel(office: Office, { phone = '', channel, signature: sign }: Record<string, string>) {
  const { name, key } = taskAccount(office)
  return channel === name && sign === md5(phone + name + key) ? userByMobile(office, phone) : undefined
}

export function taskSite(office: Office) {
  const site = new Hono<{ Variables: { user: User } }>()

  site.get('/channel', (c) => {
    const user = userOfChannel(office, c.req.query())
    return user ? c.redirect(`/${taskWall(office, user)}`) : c.text('签名有误', 403)
  })

  site.use('/:user/*', async (c, next) => {
    const [uid, mark] = c.req.param('user').split('-')
    const user = userByUid(office, uid)
    if (!user || mark !== markOf(office, user.uid)) return c.text('链接已失效', 403)
    c.set('user', user)
    await next()
  })

  const stateOf = ({ uid }: User, id: string) => tried(office)[`${uid} ${id}`]

  site.get('/:user', (c) => {
    const user = c.get('user')
    const button = (id: string, isLoaded: boolean) =>
      isLoaded
        ? html`<button name="app" value="${id}">领取</button>`
        : html`<button
            type="button"
            onclick="app('startMission', { url: location.href + '/${id}.apk', packageName: '${id}' })"
          >
            试玩
          </button>`
    return c.html(
      partnerPage(
        '试玩赚钱',
        html`${banner({ title: '试玩赚积分', slogan: '安装试玩，积分马上到账', picture: 'joystick', colors: '#2f7cf6, #6aa8ff' })}
          <form method="post">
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
          </form>
          ${follow(summary(user))}`,
      ),
    )
  })

  const summary = (user: User) => apps.map(({ id }) => stateOf(user, id) ?? 'new').join(' ')

  site.get('/:user/state', (c) => c.text(summary(c.get('user'))))

  /** Stands in for the package: a phone reads in it whose it is. */
  site.get('/:user/:package{.+\\.apk}', (c) => {
    const id = c.req.param('package').replace(/\.apk$/, '')
    if (!apps.some((app) => app.id === id)) return c.notFound()
    tried(office)[`${c.get('user').uid} ${id}`] ??= 'loaded'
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
      tried(office)[`${user.uid} ${task.id}`] = 'paid'
      book(office, user, { purse: 'points', amount: task.points, name: `试玩${task.name}` })
    }
    return c.redirect(c.req.path, 303)
  })

  return site
}
