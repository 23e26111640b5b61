import { Hono } from 'hono'
import { readUpload } from '../core/uploads.ts'
import { lessonFilm } from '../content/school.ts'
import { inTurn } from '../drawing/turns.ts'
import { asOpened } from '../wares/shelves.ts'
import { mallPoster, sharedMallGoods } from '../wares/sharing.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { findPointsGoods } from '../orders/points-goods.ts'
import { sendFile } from '../send-file.ts'
import { forADay, show } from '../picture-routes.ts'
import { goodsPicture, poster } from '../pictures.ts'
import { finalPrice, findGoods, type Goods, type Picture } from './catalogue.ts'
import { film, firstFrame } from './film.ts'
import { guideFilm, guidePicture } from './guide.ts'
import { decoded, sharedLink } from './links.ts'
import { platformOf, platforms } from './platforms.ts'
import { pathOf } from './records.ts'
import { sheet, type Described } from './sheets.ts'

const webm = () => ({ 'content-type': 'video/webm', ...forADay() })

/** The picture for a poster. An address that isn't one of the goods' own pictures gives their main picture. */
function pictureIn(url: string, goods: Pick<Goods, 'pictures'>): Picture {
  const address = decoded(url.split('&image=')[1])
  return goods.pictures.find((picture) => address.includes(pathOf(picture))) ?? goods.pictures[0]
}

const drawn = async (office: Office, { icon, hue, upload }: Picture) =>
  (await readUpload(office, upload)) ?? goodsPicture(icon, hue, 750)

/** The content of a poster. Its QR code leads to the page on which the goods are bought. */
const goodsPoster = (goods: Goods, siteUrl: string, promoter: number) => ({
  title: goods.title,
  price: String(yuan(finalPrice(goods))),
  before: goods.coupon ? String(yuan(goods.price)) : undefined,
  coupon: goods.coupon ? String(yuan(goods.coupon)) : undefined,
  platform: platforms[goods.letter].name,
  link: sharedLink({ siteUrl }, goods, promoter ? { uid: promoter } : undefined),
})

/** Goods of the operator's mall as the sheets describe them. */
function mallGoods(id: string): Described | undefined {
  const { sort, pictures, store: shop } = asOpened({ letter: 'Z', id }) ?? {}
  return sort && shop && pictures && { ...sort, pictures, shop, shortTitle: `${sort.boasts[0]}${sort.kind.name}` }
}

/** The goods that the address of a sheet or a video names. */
const namedGoods = (type: string, id: string) =>
  type === 'points' ? findPointsGoods(id) : findGoods(platformOf(type), id)

/** The goods in a video. All goods with which the mall opened have one. */
function filmedGoods(type: string, id: string) {
  const goods = type === 'mall' ? mallGoods(id) : undefined
  return goods ? { ...goods, intro: goods.boasts.join('，'), hasVideo: true } : namedGoods(type, id)
}

/** The routes for posters, the seller's sheets and short videos. */
export const goodsMedia = (office: Office) =>
  new Hono()
    .get('/poster/:file', async (c) => {
      const [type, id] = c.req.param('file').replace('.jpg', '').split('-')
      const siteUrl = new URL('/', c.req.url).href
      const from = c.req.query('from')
      const goods = sharedMallGoods(office, type, id) ?? findGoods(platformOf(type), id)
      if (!goods) return c.notFound()

      const picture = await drawn(office, pictureIn(c.req.url, goods))
      const facts = 'store' in goods ? mallPoster(goods, siteUrl, from) : goodsPoster(goods, siteUrl, Number(from))
      return show(c, await inTurn(() => poster({ picture: picture!, ...facts })), 'image/jpeg')
    })
    .get('/sheet/:file', async (c) => {
      const [type, id, name = ''] = c.req.param('file').replace('.webp', '').split('-')
      const goods = type === 'mall' ? mallGoods(id) : namedGoods(type, id)
      return show(c, goods && (await sheet(goods, name)))
    })
    .get('/static/guide.webp', async (c) => show(c, await guidePicture()))
    .get('/static/guide.webm', async (c) => sendFile(c, await guideFilm(), webm()))
    .get('/video/school/:file', async (c) => {
      const lesson = lessonFilm(c.req.param('file').split('.')[0])
      return lesson ? sendFile(c, await film(lesson), webm()) : c.notFound()
    })
    .get('/video/:type/:file', async (c) => {
      const [id, ending] = c.req.param('file').split('.')
      const goods = filmedGoods(c.req.param('type'), id)
      if (ending === 'webp') return show(c, goods?.hasVideo ? await firstFrame(goods) : undefined)
      const video = goods?.hasVideo && (await film(goods))
      return video ? sendFile(c, video, webm()) : c.notFound()
    })
