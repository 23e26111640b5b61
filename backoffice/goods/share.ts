import type { User } from '../accounts/users.ts'
import { absolute } from '../core/addresses.ts'
import { base } from '../core/settings.ts'
import { endpoints, forUser, ok, type Call, type UserCall } from '../endpoints.ts'
import { yuan } from '../money.ts'
import { finalPrice, findGoods, type Goods } from './catalogue.ts'
import { commissionFor } from './commission.ts'
import { goodsCode, sharedLink } from './links.ts'
import { notFound, pictureAddress } from './records.ts'

/** The words before and after a text with a Taobao code. */
export const codeFrame = ({ fields }: Call) => ({
  koulingsign: fields.isios === '1' ? '【复制整段】' : '【长按复制】',
  strend: ' 打开手机淘宝查看',
})

export const noFrame = { koulingsign: '', strend: '' }

/** A poster for goods. The app adds "&image=" and the address of the picture that it is to show. */
export const posterAddress = ({ siteUrl }: Call, { type, id }: Goods, promoter?: User) =>
  `${siteUrl}pic/goods/poster/${type}-${id}.jpg?from=${promoter?.uid ?? ''}`

export function sharePictures(call: UserCall, goods: Goods) {
  const [banner, ...lunbo] = goods.pictures.map((picture) => pictureAddress(call, picture))
  const imgurl = posterAddress(call, goods, call.user)
  return { images: `${imgurl}&image=${banner}`, banner, lunbo, imgurl }
}

/**
 * The texts from which a user puts a share text together, in the order that the app expects: facts, invitation, order
 * link, Taobao code, earnings and two comments for Moments. They are markup; a line ends in <br>.
 */
export function shareTexts({ office, user, siteUrl }: UserCall, goods: Goods): string[] {
  const price = yuan(finalPrice(goods))
  // The text is for friends, so it tells what a new member gets back. The user's own level may get more.
  const { own } = commissionFor(undefined, { paid: finalPrice(goods), rate: goods.rate })
  const link = sharedLink({ siteUrl }, goods, user)
  const code = goods.type === 'tb' ? goodsCode(office, goods, user) : ''
  const way = code ? `淘口令：${code}` : `下单链接：${link}`
  return [
    `${goods.title}<br>${goods.coupon ? `【原价】${yuan(goods.price)}元<br>【券后价】` : '【到手价】'}${price}元<br>`,
    `【邀请码】${user.inviteCode}，下载${base(office).name}，自购省钱，分享赚钱<br>`,
    `【下单链接】${link}<br>`,
    code && `【复制打开手机淘宝】：${code}<br>`,
    own ? `【下单返】${yuan(own)}元<br>` : '',
    way,
    `${goods.shortTitle}只要${price}元！${way}`,
  ]
}

export const sharing = endpoints({
  'goods_share/taoBaoPoster': forUser((call) => {
    const goods = findGoods('tb', call.fields.goodsid)
    return goods ? ok(sharePictures(call, goods)) : notFound()
  }),

  /** The first four texts, from which a popup makes the share text. */
  'goods_details/goodsAmbush': forUser((call) => {
    const goods = findGoods('tb', call.fields.goodsid)
    return goods ? ok({ ...shareTexts(call, goods).slice(0, 4), ...codeFrame(call) }) : notFound()
  }),

  'goods_details/getTaokouling'(call) {
    const goods = findGoods('tb', call.fields.goodsid)
    return goods ? ok({ taokouling: goodsCode(call.office, goods, call.user), ...codeFrame(call) }) : notFound()
  },

  /** The poster and the code of the goods that a page design promotes with two buttons. */
  'goods_details/mouth'(call) {
    const { id, backgroundImg } = promoted(call.fields.data)
    const goods = findGoods('tb', id)
    if (!goods) return notFound()
    const picture = backgroundImg ? absolute(call.siteUrl, backgroundImg) : pictureAddress(call, goods.pictures[0])
    const url = `${posterAddress(call, goods, call.user)}&image=${picture}`
    return ok({ url, taokouling: goodsCode(call.office, goods, call.user), ...codeFrame(call) })
  },
})

function promoted(text = ''): { id?: string; backgroundImg?: string } {
  try {
    const { id, backgroundImg } = JSON.parse(text)
    return { id: String(id), backgroundImg: backgroundImg && String(backgroundImg) }
  } catch {
    return {}
  }
}
