import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { pictureAddress } from '../../goods/records.ts'
import { price } from '../../money.ts'
import type { Office } from '../../office.ts'
import { memberOf } from '../../rebate/links.ts'
import { bookRebate } from '../../rebate/orders.ts'
import { findShop, findWare, sellsTravel, type RebateShop, type Ware } from '../../rebate/shops/index.ts'
import { randomDigits } from '../random-digits.ts'
import { partnerPage } from '../page.ts'
import { banner } from './pages.ts'

/* Online shops of other companies. They report the orders of our users, whom they know by the address. */

const mostPieces = 9

const siteUrl = (c: Context) => new URL('/', c.req.url).href

const head = ({ name, slogan, hue, shelves }: RebateShop) =>
  banner({
    title: name,
    slogan,
    picture: shelves[0].wares[0].picture.icon,
    colors: `hsl(${hue}, 58%, 56%), hsl(${hue}, 62%, 42%)`,
  })

const wareRow = (c: Context, { id, title, picture, price: cents }: Ware) =>
  html`<a href="${c.req.path}/wares/${id}${new URL(c.req.url).search}">
    <section class="row">
      <img src="${pictureAddress({ siteUrl: siteUrl(c) }, picture)}?w=240" alt="" />
      <div>
        <h2>${title}</h2>
        <b>￥${price(cents)}</b>
      </div>
    </section>
  </a>`

const shopPage = (c: Context, shop: RebateShop) =>
  partnerPage(
    shop.name,
    html`${head(shop)} ${shop.shelves.flatMap(({ wares }) => wares.map((ware) => wareRow(c, ware)))}`,
  )

/** The form has the number of the new order, so that sending it twice places one order. */
const warePage = (c: Context, shop: RebateShop, { title, picture, price: cents }: Ware) =>
  partnerPage(
    shop.name,
    html`<img src="${pictureAddress({ siteUrl: siteUrl(c) }, picture)}?w=750" alt="" />
      <form method="post">
        <section>
          <b>￥${price(cents)}</b>
          <h2>${title}</h2>
          <small>${shop.name}自营，${sellsTravel(shop) ? '付款后即时确认' : '48小时内发货'}</small>
        </section>
        <section class="row">
          <div>数量</div>
          <select name="count" aria-label="数量" style="padding: 6px 12px; font: inherit">
            ${Array.from({ length: mostPieces }, (_, i) => html`<option>${i + 1}</option>`)}
          </select>
        </section>
        <input type="hidden" name="number" value="${randomDigits(16)}" />
        <footer><button>提交订单并付款</button></footer>
      </form>`,
  )

const orderPage = (c: Context, shop: RebateShop, number: string) =>
  partnerPage(
    '订单',
    html`<section>
        <h1>付款成功</h1>
        <p>${shop.name}${sellsTravel(shop) ? '已确认您的预订' : '会尽快为您发货'}</p>
        <small>订单号 ${number}</small>
      </section>
      <footer>
        <a href="/partners/rebate/${shop.id}${new URL(c.req.url).search}"><button>继续逛逛</button></a>
      </footer>`,
  )

export function rebateShops(office: Office) {
  const site = new Hono<{ Variables: { shop: RebateShop } }>()

  site.use('/:shop/*', async (c, next) => {
    const shop = findShop(c.req.param('shop'))
    if (!shop || shop.platform) return c.notFound()
    c.set('shop', shop)
    await next()
  })

  site.get('/:shop', (c) => c.html(shopPage(c, c.get('shop'))))

  site.get('/:shop/wares/:ware', (c) => {
    const ware = findWare(c.get('shop'), c.req.param('ware'))
    return ware ? c.html(warePage(c, c.get('shop'), ware)) : c.notFound()
  })

  site.post('/:shop/wares/:ware', async (c) => {
    const shop = c.get('shop')
    const ware = findWare(shop, c.req.param('ware'))
    const { count, number } = await c.req.parseBody()
    const pieces = Number(count)
    const isOrder = Number.isInteger(pieces) && pieces >= 1 && pieces <= mostPieces && /^\d{16}$/.test(String(number))
    if (!ware || !isOrder) return c.text('订单信息有误', 400)
    const member = memberOf(office, c.req.query())
    if (member) bookRebate(office, member, shop, ware, pieces, String(number))
    return c.redirect(`/partners/rebate/${shop.id}/orders/${String(number)}${new URL(c.req.url).search}`, 303)
  })

  site.get('/:shop/orders/:number{\\d{16}}', (c) => c.html(orderPage(c, c.get('shop'), c.req.param('number'))))
  return site
}
