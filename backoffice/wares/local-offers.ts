import { dice } from '../core/random.ts'
import type { MallGoods } from './goods.ts'
import { freeDelivery } from './postage.ts'
import { combinations } from './variants.ts'
import { localShops, type LocalShop } from './stores.ts'

const offersOf = (shop: LocalShop): MallGoods[] =>
  shop.trade.offers.map((offer, index) => {
    const id = `${shop.id}${index + 1}`
    const roll = dice(`local ${id}`)
    const stock = roll.between(20, 500)
    const price = Math.round((offer.sellingPrice * roll.between(92, 112)) / 10) * 10
    const variants = combinations(offer.choices).map((attr) => ({ attr, price, stock }))
    return {
      letter: 'O',
      id,
      store: shop,
      categories: [shop.group.id, shop.trade.id],
      shelf: `${shop.group.name} ${shop.trade.name}`,
      title: `${shop.chain} ${offer.title}`,
      info: offer.info,
      pictures: [0, 1, 2].map((turn) => ({ icon: offer.icon, hue: (shop.logo.hue + index * 60 + turn * 110) % 360 })),
      listPrice: offer.price * 100,
      price,
      groups: offer.choices,
      variants,
      stock,
      quota: 0,
      level: 0,
      postage: shop.delivery ? { per: 'order', fee: roll.pick([0, 300, 500]), freeFrom: 0 } : freeDelivery,
      rate: roll.between(3, 12) / 100,
      volume: roll.skewed(20, 8000),
      score: Math.min(shop.score + roll.between(-3, 3) / 10, 5),
    }
  })

export const localGoods: readonly MallGoods[] = localShops.flatMap(offersOf)
