/*
 * Sells memberships and coupons to users with a privilege card, from the lists of goods to the
 * list of paid orders. `purchaseFor` checks a call and fixes title, price and data of the
 * purchase, `till` makes the two payment calls of it, and the function given to `service`
 * delivers. The data of type `Bought` ties these steps together: delivery adds the codes to it,
 * and `orderRecord` reads them from there.
 */
import { randomInt } from 'node:crypto'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { notify } from '../messages/inbox.ts'
import { cents, yuan } from '../money.ts'
import { ordersOf } from '../trade/orders.ts'
import { service, type Purchase } from '../trade/services.ts'
import type { Order } from '../trade/state.ts'
import { till } from '../trade/till.ts'
import { hasPrivileges } from './cards.ts'
import { goodsRecord, notesOn, privilegeGoods, sections, type Option } from './offers.ts'

/** A coupon code: an account number, if the coupon has one, and its password. */
interface Code {
  CardNumber: string
  CardPass: string
}

interface Bought {
  goods: string
  count: number
  /** The account that is recharged. */
  account?: string
  /**
   * Set on delivery, one code for each coupon bought.
   */
  codes?: Code[]
}

const mostCoupons = 10

/** The accounts of other services are phone numbers, mail addresses or QQ numbers. */
const isAccount = (text: string) => /^(\d{5,11}|[\w.+-]+@[\w-]+(\.[\w-]+)+)$/.test(text)

/**
 * Makes three groups of four digits, such as 0042-9310-0007. `randomInt` excludes its upper bound,
 * so 9999 is the highest group, and the padding keeps small numbers at four digits.
 */
const newCode = (): Code => ({
  CardNumber: '',
  CardPass: Array.from({ length: 3 }, () => String(randomInt(10_000)).padStart(4, '0')).join('-'),
})

/**
 * Delivers a purchase after the payment. The result false means that delivery failed, and the
 * payment is then refunded.
 */
const sale = service('privilegeGoods', 'N', (office, user, bought: Bought, { title }) => {
  const { account, count } = bought
  if (account === undefined) {
    bought.codes = Array.from({ length: count }, newCode)
    return
  }
  // The form of the account is checked here and not in `purchaseFor`, which only asks that there
  // is one. A text such as "nobody" is therefore paid for first and then refunded.
  if (isAccount(account)) return
  const content = `${title}：账号无法充值，款项已原路退回。`
  notify(office, user, { kind: 4, type: 'privilegeCard', title: '充值失败', content })
  return false
})

/**
 * Finds an option with the goods and the kind that it belongs to, or gives undefined. The id
 * '110010' leads to goods '1100', their second kind (row 1) and its first term (column 0).
 */
function optionOf(id: string | undefined) {
  for (const goods of privilegeGoods)
    for (const kind of goods.kinds) {
      const option = kind.options.find((each) => each.id === id)
      if (option) return { goods, kind, option }
    }
}

/** The purchase that a call asks for, or the text of a refusal. The price has to be the one that the app showed. */
function purchaseFor({ office, user, fields }: UserCall): Purchase<Bought> | string {
  const found = optionOf(fields.goodsid)
  if (!found) return '商品已下架'
  if (!hasPrivileges(office, user)) return '请先办理特权卡'
  const { goods, kind, option } = found
  const account = fields.account?.trim()
  const count = Number(fields.num)
  if (goods.isRecharge && !account) return '请填写充值账号'
  // A missing count becomes NaN, which is no integer and is refused like a fraction.
  if (!Number.isInteger(count) || count < 1) return '数量有误'
  if (count > (goods.isRecharge ? 1 : mostCoupons)) return `一次最多购买${mostCoupons}份`
  const price = option.price * count
  // The app sends the sum for all pieces in yuan. A coupon of 2900 cents costs 2465 with a card,
  // so two of them need 49.30.
  if (cents(fields.money) !== price) return '商品价格已更新，请重新下单'
  const title = goods.name + kind.name + option.name + (count > 1 ? ` ×${count}` : '')
  // An account that is sent along with a coupon is dropped, because `sale` takes any purchase with
  // an account for a recharge and would make no codes.
  return { title, price, data: { goods: goods.id, count, account: goods.isRecharge ? account : undefined } }
}

const { alipay, wechat } = till(sale, purchaseFor)

/**
 * States that are missing here go out as 0.
 */
const states: Partial<Record<Order['state'], number>> = { received: 1, done: 1, refunded: 3 }

function orderRecord({ number, title, sum, state, since, service }: Order) {
  const { goods: id, codes } = service!.data as Bought
  // If the goods are no longer on offer, the order is still shown, without logo and notes.
  const goods = privilegeGoods.find((each) => each.id === id)
  return {
    orderid: number,
    title,
    price: yuan(sum.goods),
    status: states[state] ?? 0,
    create_time: since.paid,
    card_number: codes ?? '',
    img: goods?.logo ?? '',
    count: goods ? notesOn(goods) : '',
  }
}

/**
 * `price` is the price without a card, `exposed_price` the one that `purchaseFor` charges.
 */
const optionRecord = ({ id, name, official, price }: Option) => ({
  id,
  product_name: name,
  price: yuan(official),
  exposed_price: yuan(price),
  type_num: 1,
})

/** Memberships of other services, and coupons. They are cheaper with a privilege card. */
export const privileges = endpoints({
  'privilege_goods/goodsCate': ({ fields }) => {
    const section = sections.find(({ id }) => id === fields.id)
    return section ? ok(section.categories) : refuse('暂无分类')
  },

  /** The goods of a category, or of a whole section. */
  'privilege_goods/goodsList': ({ fields }) => {
    const section = sections.find(({ id }) => id === fields.id)
    // One field carries both sorts of id: '1' is a section and stands for the categories 11, 12
    // and 13, while '11' is no section and is taken as a category.
    const ids = section?.categories.map(({ id }) => id) ?? [fields.id]
    const listed = privilegeGoods.filter(({ category }) => ids.includes(category))
    return page(listed, fields, 20, goodsRecord)
  },

  'privilege_goods/goodsDetail': ({ fields }) => {
    // Coupons have no details here. Their single option has the same id as the goods, so they can
    // be bought straight from the list.
    const goods = privilegeGoods.find(({ id, isRecharge }) => isRecharge && id === fields.id)
    if (!goods) return refuse('商品已下架')
    return ok({
      cate: goods.kinds.map(({ name }) => name),
      attr: goods.kinds.map(({ options }) => options.map(optionRecord)),
    })
  },

  'privilege_goods/alipay': alipay,
  'privilege_goods/wxpay': wechat,

  'privilege_goods/orderList': forUser(({ office, user, fields }) => {
    const bought = ordersOf(office, user).filter(
      ({ service, since }) => service?.name === 'privilegeGoods' && since.paid,
    )
    return page(bought, fields, 20, orderRecord)
  }),
})
