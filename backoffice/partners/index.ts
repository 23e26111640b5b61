/*
 * Builds the Hono app that plays the partners' servers for payments, outside logins, Taobao, the
 * carrier, voucher scans, WeChat consent and uploads. A handler reads its query or body, passes
 * the office and the plain values to a function of a neighbouring module, and wraps the result as
 * JSON or a page. Those functions mostly answer `undefined` when they refuse; `need` and `fail`
 * turn that into an exception, which the error handler sends as an `error` text. The app keeps no
 * state of its own, since whatever outlives a request sits in the office.
 */
import { Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { html } from 'hono/html'
import { HTTPException } from 'hono/http-exception'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { isMobile } from '../accounts/sms.ts'
import { testAccounts } from '../accounts/test-accounts.ts'
import { userByUid, type User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import type { Office } from '../office.ts'
import { carrierToken } from './carrier.ts'
import { scanVoucher } from './clerk.ts'
import {
  authorise,
  checkProof,
  exchangeCode,
  outsideAccounts,
  providers,
  type AccountProvider,
} from './outside-accounts.ts'
import { partnerPage, type Markup } from './page.ts'
import { pay, paymentOf } from './payment.ts'
import { partnerSites } from './sites/index.ts'
import { store } from './storage.ts'
import { channelMark, openChannel, placeTaobaoOrder } from './taobao.ts'
import { consentGiven, consentPage, isOwnerAction, actAsOwner } from './wechat.ts'

/**
 * Throws instead of returning a response. The type `never` lets it stand after `??` or in a
 * ternary without widening the type of the other branch.
 */
function fail(message: string, status: 400 | 404 | 409 = 400): never {
  throw new HTTPException(status, { message })
}

/**
 * Only `undefined` and `null` count as missing. An empty string passes, so callees still have to
 * cope with it.
 */
function need<T>(value: T | undefined, message: string): T {
  return value ?? fail(message)
}

/**
 * Looks the name up in the list instead of casting it, so the result is a valid key of
 * `outsideAccounts`. A missing name matches nothing and gives 400.
 */
const providerOf = (name?: string): AccountProvider =>
  providers.find((provider) => provider === name) ?? fail('未知的登录方式')

/**
 * The mark is compared only after the user is found, because it is computed from the user's uid.
 * An unknown user and a wrong mark look the same to the caller.
 */
function userOfChannel(office: Office, uid = '', mark = ''): User | undefined {
  const user = userByUid(office, uid)
  return user && mark === channelMark(office, user.uid) ? user : undefined
}

const channelPage = (content: Markup) =>
  partnerPage(
    '淘宝联盟授权',
    html`<section>
      <h2>淘宝联盟授权</h2>
      ${content}
    </section>`,
  )

/** The partners' servers. README.md has the list of their calls. */
export function partners(office: Office) {
  const app = new Hono()
  app.onError((error, c) => {
    // Only messages passed to `fail` are meant for the caller. Other errors are reported to the
    // office, and the caller gets a general text.
    if (error instanceof HTTPException) return c.json({ error: error.message }, error.status)
    office.report(c.req.path, error)
    return c.json({ error: '服务暂不可用' }, 500)
  })

  /** Only uploads are larger. They have a limit of their own. */
  const few = bodyLimit({ maxSize: 64 * 1024 })
  // Compares the end of the path because the app is mounted below a prefix. It is registered
  // before the routes, so it also covers those of `partnerSites`.
  app.use((c, next) => (c.req.path.endsWith('/storage') ? next() : few(c, next)))

  const siteUrl = (url: string) => new URL('/', url).href

  /** The JSON body of a request. Browsers don't let pages of other sites send this content type. */
  const body = async (request: Request): Promise<Record<string, string | undefined>> => {
    const isJson = request.headers.get('content-type')?.startsWith('application/json')
    // Broken JSON ends up as `undefined`, so it gets the same 400 as a wrong content type.
    const read = isJson ? await request.json().catch(() => undefined) : undefined
    if (!read || typeof read !== 'object') fail('请求格式错误')
    const isText = (field: [string, unknown]): field is [string, string] => typeof field[1] === 'string'
    // Fields that aren't texts are dropped, so `{ "order": 5 }` reads as if `order` were absent
    // and the handler's default applies.
    return Object.fromEntries(Object.entries(read).filter(isText))
  }

  app.get('/payment', (c) => {
    const { payment, payee, state } = need(paymentOf(office, c.req.query('order') ?? ''), '订单信息有误')
    return c.json({ amountInCents: payment.amountInCents, title: payment.title, payee, state })
  })

  app.post('/payment', async (c) => {
    const { order = '', outcome } = await body(c.req.raw)
    const { state } = need(paymentOf(office, order), '订单信息有误')
    // Leaves the payment open, so the same order can still be paid later. An unknown outcome
    // counts as failed.
    if (outcome !== 'paid') return c.json({ outcome: outcome === 'cancelled' ? 'cancelled' : 'failed' })
    if (state !== 'open') fail('订单已支付或已失效', 409)
    // The state was open just above, so `false` here means that the booking has refunded the whole
    // amount at once.
    return pay(office, order) ? c.json({ outcome }) : fail('支付未完成，款项已原路退回', 409)
  })

  app.get('/accounts', (c) => {
    const accounts = outsideAccounts[providerOf(c.req.query('provider'))]
    const site = siteUrl(c.req.url)
    // `openId` and `unionid` are left out here. The app gets them only through `/authorise`,
    // `/token` and `/user`, in that order.
    return c.json({
      accounts: accounts.map(({ id, nickname, avatar }) => ({ id, nickname, avatar: absolute(site, avatar) })),
    })
  })

  app.post('/authorise', async (c) => {
    const { provider, account = '' } = await body(c.req.raw)
    return c.json({ code: need(authorise(office, { provider: providerOf(provider), account }), '账号不存在') })
  })

  app.post('/token', async (c) => {
    const { provider, code = '' } = await body(c.req.raw)
    // An unknown code and a code issued for another provider get the same answer.
    return c.json(need(exchangeCode(office, providerOf(provider), code), '授权已过期'))
  })

  app.post('/user', async (c) => {
    const { provider, accessToken } = await body(c.req.raw)
    const account = need(checkProof(office, providerOf(provider), accessToken), '授权已过期')
    return c.json({ ...account, avatar: absolute(siteUrl(c.req.url), account.avatar) })
  })

  app.post('/taobao-order', async (c) => {
    const { url } = await body(c.req.raw)
    return c.json({ ordercode: placeTaobaoOrder(office, need(url, '缺少商品')) })
  })

  // Only shows the question. The form has no `action`, so the browser posts to the same address
  // and `user` and `mark` arrive in the query again.
  app.get('/taobao-channel', (c) => {
    const { user = '', mark = '' } = c.req.query()
    const promoter = need(userOfChannel(office, user, mark), '链接已失效')
    return c.html(
      channelPage(
        html`<p>允许${manifest.name}以“${promoter.username}”的名义为您推广商品并结算佣金？</p>
          <form method="post">
            <footer><button>同意授权</button></footer>
          </form>`,
      ),
    )
  })

  app.post('/taobao-channel', (c) => {
    const { user = '', mark = '' } = c.req.query()
    // The mark is checked again, since a POST can come without the page. Status 303 makes the
    // browser follow with a GET.
    return c.redirect(openChannel(need(userOfChannel(office, user, mark), '链接已失效')), 303)
  })

  app.get('/taobao-channel/done', (c) => c.html(channelPage(html`<p>授权成功</p>`)))

  app.post('/carrier', async (c) => {
    const { mobile } = await body(c.req.raw)
    // `fail` throws before `carrierToken` is called, so no token is made for a number that
    // `isMobile` refuses.
    return c.json({ token: carrierToken(office, isMobile(mobile) ? mobile! : fail('号码有误')) })
  })

  app.post('/voucher', async (c) => {
    const { text } = await body(c.req.raw)
    const order = scanVoucher(office, text)
    // A string is the reason for a refusal, anything else is the order that was handed over.
    return typeof order === 'string' ? fail(order, 409) : c.json({ title: order.title })
  })

  app.get('/wechat', (c) => c.html(consentPage()))

  app.post('/wechat', async (c) => {
    // The consent page sends a plain form, which `body` would refuse because of its content type.
    const form = await c.req.formData().catch(() => fail('请求格式错误'))
    return c.html(consentGiven(actAsOwner(office, 'agree', String(form.get('account')), c.req.url)))
  })

  app.post('/wechat/:deed', async (c) => {
    const { account = '', text } = await body(c.req.raw)
    const deed = c.req.param('deed')
    // An unknown deed never reaches `actAsOwner` and ends in the same 400 as a deed that had no
    // effect.
    const says = isOwnerAction(deed) ? actAsOwner(office, deed, account, text) : undefined
    return c.json({ says: need(says, deed === 'agree' ? '屏幕上没有待扫描的登录码' : '机器人没有登录这个微信') })
  })

  app.get('/sms', (c) => c.json({ messages: office.sms.filter(({ mobile }) => mobile === c.req.query('mobile')) }))

  app.get('/test-accounts', async (c) => c.json({ accounts: await testAccounts(office) }))

  app.post('/storage', async (c) => {
    const { bucket = '', key = '' } = c.req.query()
    const size = Number(c.req.header('content-length') ?? NaN)
    const { body } = c.req.raw
    // The stream is handed over unread, so `store` gets the authorization and the size before a
    // byte is consumed. Without a content length the size is `NaN`.
    const address =
      body && (await store(office, c.req.header('authorization') ?? '', { bucket, key }, { size, stream: () => body }))
    return address ? c.json({ url: absolute(siteUrl(c.req.url), address) }) : fail('没有上传权限')
  })

  app.route('/', partnerSites(office))
  return app
}
