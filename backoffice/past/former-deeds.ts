import { userByUid } from '../accounts/users.ts'
import { findGoods } from '../goods/catalogue.ts'
import { platforms, type Letter } from '../goods/platforms.ts'
import type { Office } from '../office.ts'
import { bookOrder } from '../trade/affiliate.ts'
import { book } from '../trade/books.ts'
import type { Bill } from '../trade/state.ts'
import type { Deed } from '../trade/stories.ts'

/* Older servers kept orders and purses apart. */

interface FormerOrder {
  order: string
  uid: number
  letter: Letter
  goodsId: string
  time: number
}

const kept = <T extends object>(office: Office, name: string, nothing: T): T =>
  office.keeper?.read<T>(name, { version: 1, start: () => nothing }) ?? nothing

/** The orders that members placed and the points that they earned while an older server kept their books. */
export function formerDeeds(office: Office): Deed[] {
  const { orders } = kept(office, 'affiliate', { orders: [] as FormerOrder[] })
  const { bills } = kept(office, 'wallets', { bills: [] as Bill[] })
  const placed = orders.map(({ order, uid, letter, goodsId, time }): Deed => {
    const goods = findGoods(platforms[letter].type, goodsId)
    return {
      time,
      act(office) {
        const user = userByUid(office, uid)
        if (user && goods) bookOrder(office, user, goods, order)
      },
    }
  })
  const earned = bills
    .filter(({ about }) => 'task' in about)
    .map(({ uid, purse, amount, name, about, time }): Deed => {
      return { time, act: (office) => void book(office, { uid }, { purse, amount, name, about }) }
    })
  return [...placed, ...earned]
}
