import { Hono } from 'hono'
import { html } from 'hono/html'
import { yuan } from '../../money.ts'
import { own } from '../../own.ts'
import { partnerPage } from '../page.ts'
import { lifeServices, type LifeService } from './life.ts'
import { banner } from './pages.ts'

/* The pages on which users take red packets of everyday services. */

const services: Record<string, Omit<LifeService, 'id'>> = {
  ...lifeServices,
  eleme: {
    title: '饿了么外卖红包',
    slogan: '每天一份，吃喝更省',
    picture: 'takeout-box',
    colors: '#2aa7f5, #1c7ff0',
    packets: [
      { name: '早餐红包', from: 1500, cents: 400 },
      { name: '午餐红包', from: 2500, cents: 700 },
      { name: '夜宵红包', from: 4000, cents: 1200 },
    ],
  },
  fliggy: {
    title: '飞猪旅行红包',
    slogan: '机票、酒店、门票都能用',
    picture: 'airplane',
    colors: '#ffb12b, #ff8a1f',
    packets: [
      { name: '机票红包', from: 60000, cents: 3000 },
      { name: '酒店红包', from: 30000, cents: 2500 },
      { name: '门票红包', from: 10000, cents: 1000 },
    ],
  },
  koubei: {
    title: '口碑吃喝玩乐红包',
    slogan: '到店付款自动抵扣',
    picture: 'red-envelope',
    colors: '#ff7a3d, #ff454d',
    packets: [
      { name: '新客红包', from: 1000, cents: 500 },
      { name: '聚餐红包', from: 20000, cents: 1800 },
    ],
  },
}

/** Stays on the page, so that the back key leaves it at once. */
const take = "this.disabled = true; this.textContent = '已领取'"

export function redPackets() {
  const site = new Hono()

  site.get('/:service', (c) => {
    const name = c.req.param('service')
    const service = own(services, name)
    if (!service) return c.notFound()
    return c.html(
      partnerPage(
        service.title,
        html`${banner(service)}
        ${service.packets.map(
          ({ name, from, cents }) =>
            html`<section class="row">
              <div>
                <h2>${name}</h2>
                <small>满${yuan(from)}元可用</small><br /><b>￥${yuan(cents)}</b>
              </div>
              <button onclick="${take}">领取</button>
            </section>`,
        )}`,
      ),
    )
  })

  return site
}
