import { inviteAddress } from '../core/addresses.ts'
import { base } from '../core/settings.ts'
import { escaped } from '../drawing/svg.ts'
import type { Call, UserCall } from '../endpoints.ts'
import { pictureAddress } from '../goods/records.ts'
import { price, yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { own } from '../own.ts'
import { findMallGoods } from './shelves.ts'
import { type MallGoods, type ShopLetter } from './goods.ts'
import { mallCard } from './records.ts'

/** The letters of shops by the names that calls about sharing use. */
const letters: Record<string, ShopLetter> = { mall: 'Z', zy: 'Z', o2o: 'O' }

/** The goods that a call names, if they are from the mall or from a local shop. */
export function sharedMallGoods(
  office: Office,
  type: string | undefined,
  id: string | undefined,
): MallGoods | undefined {
  const letter = own(letters, type)
  return letter && findMallGoods(office, letter, id)
}

const names: Record<ShopLetter, string> = { Z: '自营商城', O: '本地生活' }

/** The texts of a poster for goods of the mall or of a local shop. Its QR code leads to the app, where they are sold. */
export const mallPoster = (goods: MallGoods, siteUrl: string, inviteCode?: string) => ({
  title: goods.title,
  price: String(yuan(goods.price)),
  before: goods.listPrice > goods.price ? String(yuan(goods.listPrice)) : undefined,
  platform: names[goods.letter],
  link: inviteAddress(siteUrl, inviteCode),
})

/** The texts and pictures with which a user shares goods of the mall or of a local shop. */
export function mallMaterial(call: UserCall, goods: MallGoods) {
  const { office, user, siteUrl } = call
  const [banner, ...lunbo] = goods.pictures.map((picture) => pictureAddress(call, picture))
  const imgurl = posterOf(call, goods)
  const prices = goods.listPrice > goods.price ? `【原价】${price(goods.listPrice)}元<br>` : ''
  const name = base(office).name
  return {
    goods: mallCard(call, goods),
    link: { title: goods.title },
    text: [
      `${escaped(goods.title)}<br>${prices}【到手价】${price(goods.price)}元<br>`,
      `【下载链接】${inviteAddress(siteUrl, user.inviteCode)}<br>【邀请码】${user.inviteCode}，打开${name}，在${names[goods.letter]}就能买到<br>`,
    ],
    images: `${imgurl}&image=${banner}`,
    banner,
    lunbo,
    imgurl,
  }
}

const posterOf = ({ siteUrl, user }: Pick<Call, 'siteUrl' | 'user'>, { letter, id }: MallGoods) =>
  `${siteUrl}pic/goods/poster/${letter === 'Z' ? 'mall' : 'o2o'}-${id}.jpg?from=${user?.inviteCode ?? ''}`
