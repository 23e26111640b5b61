import { Hono, type Context } from 'hono'
import type { Office } from '../../office.ts'
import { own } from '../../own.ts'
import { couponAccount, foodAccount, isSigned } from './accounts.ts'
import { services } from './offers.ts'
import { partnerOrder, placePartnerOrder } from './orders.ts'
import { listPage, mapPage, offerPage, orderPage } from './pages.ts'
import { rebateShops } from './rebate-shops.ts'
import { redPackets } from './red-packets.ts'
import { taskSite } from './tasks.ts'
import { workshop } from './workshop.ts'

/** The web pages of partners that the app shows. */
export function partnerSites(office: Office) {
  const sites = new Hono()

  const signedList = (name: string, account: typeof couponAccount) => (c: Context) =>
    isSigned(account(office), c.req.query()) ? c.html(listPage(name, services[name])) : c.text('签名有误', 403)

  sites.get('/fuel', (c) => c.html(listPage('fuel', services.fuel)))
  sites.get('/coupons/seller/app/classify', signedList('coupons', couponAccount))
  sites.get('/food/api/classify', signedList('food', foodAccount))

  const offerOf = (c: Context) => {
    const service = own(services, c.req.param('service'))
    const offer = service?.offers[Number(c.req.param('offer'))]
    return service && offer && { service, offer }
  }

  sites.get('/:service/offers/:offer', (c) => {
    const found = offerOf(c)
    return found ? c.html(offerPage(found.offer)) : c.notFound()
  })

  sites.post('/:service/offers/:offer', async (c) => {
    const found = offerOf(c)
    const choice = found?.offer.choices[Number((await c.req.parseBody()).choice)]
    if (!choice) return c.notFound()
    const title = `${found!.offer.name} ${choice.text}`
    const order = placePartnerOrder(office, { service: c.req.param('service'), title, cents: choice.price })
    return c.redirect(`/partners/orders/${order}`, 303)
  })

  sites.get('/orders/:id', (c) => {
    const id = c.req.param('id')
    const order = partnerOrder(office, id)
    return order ? c.html(orderPage(services[order.service], id, order)) : c.notFound()
  })

  sites.get('/orders/:id/state', (c) => c.text(String(partnerOrder(office, c.req.param('id'))?.isPaid)))

  sites.get('/m.amap.com/callAPP', (c) => c.html(mapPage(c.req.query('name') ?? '')))
  sites.route('/rebate', rebateShops(office))
  sites.route('/services', redPackets())
  sites.route('/tasks', taskSite(office))
  sites.get('/workshop', (c) => c.html(workshop(c.req.url)))
  return sites
}
