import { randomInt } from 'node:crypto'
import { Hono } from 'hono'
import type { Context } from 'hono'
import { html } from 'hono/html'
import { userByUid, type User } from '../accounts/users.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { activities } from './activities.ts'
import { catalogue, finalPrice, findGoods, type Goods } from './catalogue.ts'
import { goodsLink, isSharedLink } from './links.ts'
import { authorisePdd, isPddAuthorised, noteCoupon } from './platform-users.ts'
import { own } from '../own.ts'
import { partnerPage, type Markup } from '../partners/page.ts'
import { bookOrder, subsidyAt } from '../trade/affiliate.ts'
import { platformOf, platforms } from './platforms.ts'
import { pictureAddress, type Reader } from './records.ts'
import { chosen } from './search.ts'
import { suggestions } from './words.ts'

const row = (reader: Reader, goods: Goods) =>
  html`<a href="${goodsLink(reader, goods, reader.user)}">
    <section class="row">
      <img src="${pictureAddress(reader, goods.pictures[0])}" alt="" />
      <div>
        ${goods.title}<br /><b>￥${yuan(finalPrice(goods))}</b> ${goods.coupon ? `领券省${yuan(goods.coupon)}元` : ''}
      </div>
    </section>
  </a>`

const list = (reader: Reader, title: string, goods: Goods[]) =>
  partnerPage(
    title,
    html`<section>${title}</section>
      ${goods.slice(0, 40).map((one) => row(reader, one))}`,
  )

/** The coupon as a fraction of the price. */
const couponShare = ({ coupon, price }: Goods) => coupon / price

const button = (act: string, text: string) => html`<button name="act" value="${act}">${text}</button>`

const couponRow = ({ couponFrom, coupon }: Goods, isTaken: boolean) =>
  html`<section class="row">
    <div>满${yuan(couponFrom)}元减${yuan(coupon)}元</div>
    ${isTaken ? html`<button disabled>已领取</button>` : button('coupon', '领券')}
  </section>`

interface Visit {
  address: string
  /** The number of the order that was just placed on this page. */
  order?: string
  /** Whether the visitor has taken the coupon. Only the address can tell: a shared link names the user who has shared it. */
  hasCoupon?: boolean
}

function item(office: Office, reader: Reader, goods: Goods, { address, order, hasCoupon = false }: Visit): Markup {
  const { user } = reader
  const subsidy = subsidyAt(office, user, goods, address)
  const gift = subsidy?.kind === 'gift' ? subsidy.amount : 0
  const asksFirst = goods.type === 'pdd' && user && !isPddAuthorised(office, user)
  return partnerPage(
    platforms[goods.letter].name,
    html`<img src="${pictureAddress(reader, goods.pictures[0])}?w=750" alt="" />
      <form method="post">
        <section>
          <b>￥${yuan(finalPrice(goods) - gift)}</b> ${goods.coupon ? html`<s>￥${yuan(goods.price)}</s>` : ''}
          <div>${goods.title}</div>
          ${gift ? html`<div>淘礼金已抵扣${yuan(gift)}元</div>` : ''}
        </section>
        ${goods.coupon ? couponRow(goods, hasCoupon) : ''}
        <section>${goods.shop.name}</section>
        ${order ? html`<section>下单成功，订单号 ${order}</section>` : ''}
        <footer>${asksFirst ? button('authorise', '授权后购买，返利归你') : button('order', '立即购买')}</footer>
      </form>`,
  )
}

/** The actions of the buttons on an item page, if its address names a user. */
const actions: Record<string, (office: Office, user: User, goods: Goods, visit: Visit) => void> = {
  coupon: noteCoupon,
  authorise: authorisePdd,
  order: (office, user, goods, { address, order = '' }) =>
    bookOrder(office, user, goods, order, {
      subsidy: subsidyAt(office, user, goods, address),
      isByLink: isSharedLink(address),
    }),
}

const orderNumber = () => `${randomInt(1e8, 1e9)}${randomInt(1e8, 1e9)}`

/** The pages of the shopping platforms. They show goods, give out coupons, take orders and report them to the operator. */
export function platformPages(office: Office) {
  const readerOf = (c: Context): Reader => ({
    siteUrl: new URL('/', c.req.url).href,
    user: userByUid(office, c.req.query('from') ?? ''),
  })
  const goodsOf = (c: Context) => findGoods(platformOf(c.req.param('type')), c.req.param('id'))

  const app = new Hono()

  /** Taobao's public service for search suggestions. The app reads every entry as a list that begins with the word. */
  app.get('/sug', (c) => c.json({ result: suggestions(c.req.query('q') ?? '').map((words) => [words]) }))

  app.get('/of/:shop', (c) => {
    const goods = catalogue.filter(({ shop }) => shop.id === c.req.param('shop'))
    return goods.length ? c.html(list(readerOf(c), goods[0].shop.name, goods)) : c.notFound()
  })

  app.get('/activity/:id', (c) => {
    const activity = activities.find(({ id }) => id === c.req.param('id'))
    return activity ? c.html(list(readerOf(c), activity.title, catalogue.filter(activity.includes))) : c.notFound()
  })

  /** A platform's goods with a coupon, all of them or those of one category. */
  app.get('/coupons/:type/:category?', (c) => {
    const type = platformOf(c.req.param('type'))
    const goods = chosen(catalogue, { cid: c.req.param('category') ?? '', coupon: '1' })
    const best = goods.filter((one) => one.type === type).sort((one, other) => couponShare(other) - couponShare(one))
    return c.html(list(readerOf(c), '领券中心', best))
  })

  app.get('/:type/:id', (c) => {
    const goods = goodsOf(c)
    const { order, coupon } = c.req.query()
    const visit = { address: c.req.url, order, hasCoupon: coupon === 'taken' }
    return goods ? c.html(item(office, readerOf(c), goods, visit)) : c.notFound()
  })

  app.post('/:type/:id', async (c) => {
    const goods = goodsOf(c)
    if (!goods) return c.notFound()
    const { user } = readerOf(c)
    const act = String((await c.req.parseBody()).act)
    const order = act === 'order' ? orderNumber() : ''
    if (user) own(actions, act)?.(office, user, goods, { address: c.req.url, order })
    // The other parts of the address stay, such as the subsidy with which the visitor came.
    const query = { ...c.req.query(), order, ...(act === 'coupon' && { coupon: 'taken' }) }
    return c.redirect(`${c.req.path}?${new URLSearchParams(query)}`, 303)
  })

  return app
}
