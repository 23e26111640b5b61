import { absolute, iconAddress } from '../core/addresses.ts'
import { endpoints, ok } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { yuan } from '../money.ts'
import { lifeTopics } from '../partners/sites/life.ts'

const all = lifeTopics.flatMap((topic) =>
  topic.needs.flatMap((need) =>
    need.services.flatMap((service) =>
      service.packets.map((packet) => ({ firstId: String(topic.id), secondId: String(need.id), service, packet })),
    ),
  ),
)

/** Coupons of services for daily life. Users take them on the page of the service. */
export const lifeCoupons = endpoints({
  'life_coupon/cateList': ({ siteUrl }) =>
    ok(
      lifeTopics.map(({ id, name, needs }) => ({
        cid: id,
        name,
        childCate: needs.map((need) => ({
          cid: need.id,
          name: need.name,
          logo: absolute(siteUrl, iconAddress(need.picture)),
        })),
      })),
    ),

  'life_coupon/index'({ siteUrl, fields }) {
    const isOfNeed = (id: string) => !Number(fields.secondId) || id === fields.secondId
    const coupons = all.filter(({ firstId, secondId }) => firstId === fields.firstId && isOfNeed(secondId))
    return page(coupons, fields, 20, ({ service, packet }) => ({
      logo: absolute(siteUrl, iconAddress(service.picture)),
      name: service.title,
      title: `满${yuan(packet.from)}减${yuan(packet.cents)}`,
      coupon_desc: `${packet.name} · ${service.slogan}`,
      coupon_url: `${siteUrl}partners/services/${service.id}`,
    }))
  },
})
