import manifest from '../../config/manifest.json' with { type: 'json' }
import { absolute, avatarAddress, inviteAddress } from '../core/addresses.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { findGoods, goodsNamed, type Goods } from '../goods/catalogue.ts'
import { goodsCode, sharedLink } from '../goods/links.ts'
import { notFound } from '../goods/records.ts'
import { posterAddress } from '../goods/share.ts'
import { withCode } from './copywriting.ts'
import { findPost } from './posts.ts'

/**
 * The code or the link through which others buy the goods, so that the user earns: a code for Taobao, a link for other
 * platforms.
 */
const purchaseCode = (call: Call, goods: Goods) =>
  goods.type === 'tb' ? goodsCode(call.office, goods, call.user) : sharedLink(call, goods, call.user)

export const coded = (call: Call, goods: Goods | undefined) =>
  goods ? ok(withCode(call.fields.copywriting ?? '', purchaseCode(call, goods))) : notFound()

/** Recommends the app itself, with the user's invitation code. */
const appCard = ({ siteUrl, user }: Call) => ({
  title: `${manifest.name}：先领券，再购物，还有返利`,
  description: '淘宝、京东、拼多多的隐藏优惠券，复制标题就能查到',
  url: inviteAddress(siteUrl, user?.inviteCode),
  image: absolute(siteUrl, avatarAddress('deer', 22)),
})

export const shareCodes = endpoints({
  'common/urlShare': (call) => ok(appCard(call)),

  'friend_circle_new/taoKeys': (call) => coded(call, findGoods('tb', call.fields.id)),

  'friend_circle_new/taoKeysNew': (call) => {
    const post = findPost(call.office, call.fields.id)
    return post ? coded(call, post.goods[0]) : refuse('该素材已下架')
  },

  /** The link through which others buy the goods, so that the user earns. */
  'friend_circle_new/downLink': (call) => {
    const goods = goodsNamed(call.fields)
    return goods ? ok(sharedLink(call, goods, call.user)) : notFound()
  },

  'friend_circle_new/getImage': (call) => {
    const goods = goodsNamed(call.fields)
    return goods ? ok([posterAddress(call, goods, call.user)]) : notFound()
  },
})
