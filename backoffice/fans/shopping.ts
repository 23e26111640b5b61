import { allUsers, type User } from '../accounts/users.ts'
import { dice, digits, type Dice } from '../core/random.ts'
import type { MallGoods, ShopLetter } from '../wares/goods.ts'
import { goodsOf } from '../wares/shelves.ts'
import { restock, stockOfAll } from '../wares/stock.ts'
import type { Office } from '../office.ts'
import { bookOrder } from '../trade/affiliate.ts'
import { resaleOf } from '../mall/small-shops.ts'
import { merchantOf } from '../trade/orders.ts'
import { buy, cityOf, isAffordable, outsideGoods } from '../past/index.ts'
import { complaint, payOrder } from '../trade/stories.ts'
import type { Habit } from './days.ts'
import { activeFans } from './people.ts'

/** If a shop of the operator has fewer pieces than this of some goods, it gets new ones. */
const fewLeft = 10

function buyAt(office: Office, buyer: User, letter: ShopLetter, roll: Dice, isMeant: (goods: MallGoods) => boolean) {
  const offered = goodsOf(office, letter).filter((goods) => isAffordable(goods) && isMeant(goods))
  if (!offered.length) return
  const goods = roll.pick(offered)
  const order = buy(office, buyer, goods, roll, { pickUp: letter === 'O' && roll.chance(0.7) }, resaleOf)
  if (!order) return
  payOrder(office, order)
  if (roll.chance(0.06)) complaint('refund', '不想要了')(office, order)
  if (!merchantOf(office, order) && stockOfAll(office, goods) < fewLeft) restock(office, goods, goods.stock)
}

/** A fan buys something on an outside platform, in the mall, or in a local shop of their city. */
function stroll(office: Office, buyer: User, roll: Dice) {
  const letter = roll.pick([...'ZO-----']) as ShopLetter | '-'
  if (letter === '-') bookOrder(office, buyer, outsideGoods(roll), digits(`${buyer.uid} ${office.seconds()}`, 18))
  else {
    const city = cityOf(office, buyer)
    buyAt(office, buyer, letter, roll, ({ store }) => letter === 'Z' || store.city === city)
  }
}

/** A fan buys something at a shop of a random merchant. */
function visitMerchant(office: Office, buyer: User, roll: Dice) {
  const merchants = allUsers(office).filter(({ state, merchant }) => state === 'active' && merchant?.status === 1)
  if (!merchants.length) return
  const { mallStoreId, o2oStoreId } = roll.pick(merchants).merchant!
  const letter = roll.pick([...'ZO']) as ShopLetter
  buyAt(office, buyer, letter, roll, ({ store }) => store.id === (letter === 'Z' ? mallStoreId : o2oStoreId))
}

/** The lowest and the highest number of purchases on one day. */
const strolls = [4, 7] as const
const visits = [1, 4] as const

export const shopping: Habit = ({ number, at }) => {
  const roll = dice(`shopping ${number}`)
  const times = (count: number, go: typeof stroll) =>
    Array.from({ length: count }, (_, index) => ({
      time: at(8 + 15 * roll.next()),
      act(office: Office) {
        const choice = dice(`purchase ${number} ${go.name} ${index}`)
        const buyer = choice.pick(activeFans(office))
        buyer.seen = office.seconds()
        go(office, buyer, choice)
      },
    }))
  return [...times(roll.between(...strolls), stroll), ...times(roll.between(...visits), visitMerchant)]
}
