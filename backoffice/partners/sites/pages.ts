import { html } from 'hono/html'
import { iconAddress } from '../../core/addresses.ts'
import { price } from '../../money.ts'
import { partnerPage } from '../page.ts'
import type { Offer, Service } from './offers.ts'
import type { PartnerOrder } from './orders.ts'

const picture = (name: string) => html`<img src="/${iconAddress(name)}?w=240" alt="" />`

export const banner = ({
  title,
  slogan,
  picture: name,
  colors,
}: Pick<Service, 'title' | 'slogan' | 'picture' | 'colors'>) =>
  html`<section class="banner" style="background: linear-gradient(120deg, ${colors})">
    <div>
      <h1>${title}</h1>
      <small>${slogan}</small>
    </div>
    ${picture(name)}
  </section>`

const least = ({ choices }: Offer) => Math.min(...choices.map((choice) => choice.price))

/** The page with all offers of a partner. */
export const listPage = (name: string, service: Service) =>
  partnerPage(
    service.title,
    html`${banner(service)}
    ${service.offers.map(
      (offer, i) =>
        html`<a href="/partners/${name}/offers/${i}">
          <section class="row">
            ${picture(offer.picture)}
            <div>
              <h2>${offer.name}</h2>
              <small>${offer.note}</small><br /><b>￥${price(least(offer))}</b> 起
            </div>
          </section>
        </a>`,
    )}`,
  )

export const offerPage = (offer: Offer) =>
  partnerPage(
    offer.name,
    html`<section class="row">
        ${picture(offer.picture)}
        <div>
          <h2>${offer.name}</h2>
          <small>${offer.note}</small>
        </div>
        ${offer.isPlace ? html`<a href="/partners/m.amap.com/callAPP?name=${encodeURIComponent(offer.name)}">导航</a>` : ''}
      </section>
      <form method="post">
        ${offer.choices.map(
          ({ text, price: now, usual }, i) =>
            html`<section class="row">
              <div>${text}<br /><b>￥${price(now)}</b> <s>￥${price(usual)}</s></div>
              <button name="choice" value="${i}">下单</button>
            </section>`,
        )}
      </form>`,
  )

/** Reloads the page when the state of the order changes. The app doesn't report payments, so the page asks its server. */
export const reloadOnChange = (state: string) =>
  html`<script>
    setInterval(async () => {
      const state = await fetch(location.pathname + '/state').then((reply) => reply.text())
      if (state !== '${state}') location.reload()
    }, 1500)
  </script>`

export const orderPage = (service: Service, id: string, { title, cents, isPaid }: PartnerOrder) =>
  partnerPage(
    '订单',
    html`<section>
        <h2>${title}</h2>
        <small>订单号 ${id}</small>
        <p><b>￥${price(cents)}</b></p>
        ${isPaid ? '已支付，到店出示订单号即可使用' : '待支付'}
      </section>
      ${isPaid ? '' : html`<footer><button onclick="app('${service.pay}', { order: '${id}' })">立即支付</button></footer>`}
      ${reloadOnChange(String(isPaid))}`,
  )

/** The web page of the map app. It opens the app if that is installed. */
export const mapPage = (name: string) => {
  const link = `amapuri://route/plan/?dname=${encodeURIComponent(name)}`
  const open = `parent.postMessage({ open: this.dataset.link }, '*')`
  return partnerPage(
    '高德地图',
    html`<section>
        <h2>${name}</h2>
        <small>正在打开高德地图…</small>
      </section>
      <footer><button data-link="${link}" onclick="${open}">打开高德地图</button></footer>
      <script>
        document.querySelector('button').click()
      </script>`,
  )
}
