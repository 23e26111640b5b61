import { Hono } from 'hono'
import { userByUid, type User } from '../accounts/users.ts'
import { inviteAddress } from '../core/addresses.ts'
import { readUpload } from '../core/uploads.ts'
import { inTurn } from '../drawing/turns.ts'
import { endpoints, ok } from '../endpoints.ts'
import { price } from '../money.ts'
import type { Office } from '../office.ts'
import { show } from '../picture-routes.ts'
import { avatar, goodsPicture, shopPoster } from '../pictures.ts'
import { forShopkeeper, goodsOnSale, priceIn, shopOf } from './small-shops.ts'
import type { MallGoods } from '../wares/goods.ts'

const mostPosters = 3
const hues = [350, 24, 262]

/** The goods on each poster. A shop with fewer than four has one poster with one or two of them. */
function onPosters(goods: MallGoods[]): MallGoods[][] {
  if (goods.length < 4) return [goods.slice(0, goods.length === 3 ? 2 : goods.length)]
  const count = Math.min(Math.floor(goods.length / 4), mostPosters)
  return Array.from({ length: count }, (_, index) => goods.slice(index * 4, index * 4 + 4))
}

export const shopPosters = endpoints({
  'my_shop/dianSharePosterel': forShopkeeper(({ office, user, siteUrl }) =>
    ok({
      // The goods of a shop change, so each call has new addresses, which no cache knows.
      custom: onPosters(goodsOnSale(office, user)).map(
        (_, index) => `${siteUrl}pic/small-shop/poster/${user.uid}-${index}.jpg?at=${office.seconds()}`,
      ),
    }),
  ),
})

/** The shop's picture: uploaded, or else the owner's avatar. */
async function pictureOf(office: Office, user: User) {
  const { picture } = shopOf(office, user)
  const [, name = '', hue] = /avatar\/([\w-]+)\/(\d+)/.exec(picture) ?? []
  return (await readUpload(office, picture)) ?? avatar(name, Number(hue))
}

export const shopPosterPictures = (office: Office) =>
  new Hono().get('/poster/:file', async (c) => {
    const [, uid, index] = /^(\d+)-(\d)\.jpg$/.exec(c.req.param('file')) ?? []
    const user = userByUid(office, Number(uid))
    const chosen = user && onPosters(goodsOnSale(office, user))[Number(index)]
    if (!chosen) return c.notFound()

    const { name, notice } = shopOf(office, user)
    const goods = chosen.map(async (one) => {
      const [{ icon, hue }] = one.pictures
      return {
        picture: (await goodsPicture(icon, hue, 750))!,
        title: one.title,
        price: price(priceIn(office, user, one)),
      }
    })
    const facts = {
      name,
      notice,
      hue: hues[Number(index)],
      avatar: (await pictureOf(office, user)) ?? (await avatar('convenience-store', 30))!,
      goods: await Promise.all(goods),
      link: inviteAddress(new URL('/', c.req.url).href, user.inviteCode),
    }
    return show(c, await inTurn(() => shopPoster(facts)), 'image/jpeg')
  })
