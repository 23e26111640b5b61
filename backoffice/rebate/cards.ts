import { addressOf, addressRecord, fullAddress } from '../accounts/address-book.ts'
import { allUsers, type User } from '../accounts/users.ts'
import { isLocked, lockedOut, noteTry } from '../core/attempts.ts'
import { digest } from '../core/secrets.ts'
import { confidential, endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { digits } from '../core/random.ts'
import { notify } from '../messages/inbox.ts'
import { yuan } from '../money.ts'
import { slice, unsavedSlice, type Office } from '../office.ts'
import { randomDigits } from '../partners/random-digits.ts'
import { findOrder } from '../trade/orders.ts'
import { service, type Purchase } from '../trade/services.ts'
import type { Receiver } from '../trade/state.ts'
import { till } from '../trade/till.ts'

/** 1: a card that is active as soon as it is paid. 2: a card that is sent by post, and is activated by the secret on it. */
type CardKind = 1 | 2

/** The kind of card that is on sale. With 3 everybody has the privileges without a card. Money is in cents. */
export const cardOffer = unsavedSlice('privilegeCard', () => ({
  kind: 1 as CardKind | 3,
  price: 9_900,
  formerPrice: 19_900,
}))

interface Card {
  kind: CardKind
  number: string
  /** The order by which the card was bought. Cards that the operator has given away have none. */
  order?: number
  /** The uid of the buyer. */
  buyer?: number
  /** The uid of the user who has activated it. */
  holder?: number
  /** The digest of the secret that is printed on it. */
  secret?: string
}

const cards = slice('privilegeCards', (office) => ({
  all: allUsers(office)
    .filter(({ hasCard }) => hasCard)
    .map(({ uid }): Card => ({ kind: 2, number: digits(`card ${uid}`, 16), holder: uid })),
}))

/** Whether a user has the privileges. */
export const hasPrivileges = (office: Office, user: User) => cardOffer(office).kind === 3 || user.hasCard

/** Whether a user has a card, or has bought one that isn't activated yet. */
const isProvided = (office: Office, { uid, hasCard }: User) =>
  hasCard || cards(office).all.some(({ buyer, holder }) => buyer === uid && !holder)

function activate(office: Office, user: User, card: Card) {
  card.holder = user.uid
  user.hasCard = true
  const content = `卡号${card.number}，会员充值和卡券现在都是特权价。`
  notify(office, user, { kind: 4, type: 'privilegeCard', title: '特权卡已开通', content })
}

interface CardRequest {
  kind: CardKind
  receiver?: Receiver
}

const sale = service('privilegeCard', 'N', (office, user, { kind, receiver }: CardRequest, { id }) => {
  // Since the order was placed, the user may have got another card.
  if (isProvided(office, user)) {
    const content = '您已申请办理特权卡，重复支付的款项已原路退回。'
    notify(office, user, { kind: 4, type: 'privilegeCard', title: '款项已退回', content })
    return false
  }
  const card: Card = { kind, number: `88${randomDigits(14)}`, order: id, buyer: user.uid }
  cards(office).all.push(card)
  if (!receiver) return activate(office, user, card)
  // No real card is sent, so a text message tells the secret that would be printed on it.
  const secret = randomDigits(12)
  card.secret = digest(secret)
  const text = `您的特权卡已寄出，卡密${secret}，激活后即可享受特权。卡号${card.number}，寄往${receiver.address}。`
  office.phones.text({ mobile: receiver.mobile, text, code: secret, time: office.now() })
})

/** The purchase of the card on sale, or the text of a refusal. */
function purchaseFor({ office, user, fields }: UserCall): Purchase<CardRequest> | string {
  const { kind, price } = cardOffer(office)
  if (isProvided(office, user)) return '您已申请办理特权卡'
  if (kind === 3 || Number(fields.type) !== kind) return '该特权卡已停止办理'
  if (kind === 1) return { title: '特权卡', price, data: { kind } }
  const address = fields.address_id ? addressOf(office, user, fields.address_id) : undefined
  if (!address) return '请选择收货地址'
  const receiver = { name: address.name, mobile: address.mobile, address: fullAddress(address) }
  return { title: '特权卡（实体）', price, data: { kind, receiver } }
}

const { alipay, wechat } = till(sale, purchaseFor)

export const privilegeCards = endpoints({
  'privilege_card/index'({ office, user }) {
    const { kind, price, formerPrice } = cardOffer(office)
    const home = kind === 2 && user && addressOf(office, user)
    return ok({
      cardtype: kind,
      paytype: { wx: 1, zfb: 1 },
      price: yuan(price),
      old_price: yuan(formerPrice),
      address: home ? addressRecord(home) : '',
    })
  },

  'privilege_card/getOrderInfo': alipay,
  'privilege_card/wxgetOrderInfo': wechat,

  'privilege_card/activation': confidential(
    forUser(({ office, user, fields: { password = '' } }) => {
      const guess = `privilege-card:${user.uid}`
      const secret = digest(password.trim())
      const card = cards(office).all.find((each) => each.secret === secret)
      // Calls with a secret have no mark by which a repeated one is known. The holder of the card tells it here.
      if (card?.holder === user.uid) return ok('', '激活成功')
      if (user.hasCard) return refuse('您的特权卡已激活')
      if (isLocked(office, guess)) return lockedOut('卡密')
      if (!noteTry(office, guess, card !== undefined && !card.holder)) return refuse('卡密错误')
      activate(office, user, card!)
      return ok('', '激活成功')
    }),
  ),

  'privilege_card/user': forUser(({ office, user }) => {
    const card = cards(office).all.find(({ holder }) => holder === user.uid)
    if (!card) return refuse('您还没有特权卡')
    const order = findOrder(office, card.order)
    return ok({
      type: card.kind,
      card_number: card.number,
      order: order?.number ?? '',
      price: order ? yuan(order.sum.price) : '',
    })
  }),
})
