import { allUsers } from '../accounts/users.ts'
import { periods } from '../core/periods.ts'
import type { Dice } from '../core/random.ts'
import type { ShopLetter } from '../wares/goods.ts'
import type { Office } from '../office.ts'
import type { OrderRequest } from '../trade/place.ts'
import { complaint, merchantStories, ordered, received, shipped, type Story } from '../trade/stories.ts'

/** An order at a merchant's shop, with everything that happens to it. */
export interface Purchase extends Pick<OrderRequest, 'note' | 'pickUp' | 'live'> {
  /** How many hours ago it was placed. */
  ago: number
  letter: ShopLetter
  story: Story
}

/** Orders that wait for the merchant when the office opens. */
const waiting: [ago: number, letter: ShopLetter, story: Story][] = [
  [0.4, 'Z', []],
  [1.3, 'Z', ordered],
  [2.7, 'Z', ordered],
  [5.2, 'Z', ordered],
  [6.1, 'Z', [...ordered, [2, complaint('refund', '地址填错，重新下单')]]],
  [28, 'Z', shipped],
  [101, 'Z', [...received, [98, complaint('return', '包装破损')]]],
  [124, 'Z', [...received, [105, complaint('exchange', '规格拍错')]]],
  [0.6, 'O', []],
  [1.8, 'O', ordered],
  [4.4, 'O', ordered],
  [22, 'O', ordered],
  [7.5, 'O', [...ordered, [3, complaint('refund', '临时有事，去不了')]]],
]

const notes = ['送人的，请用礼盒装', '麻烦发顺丰', '请附一张手写贺卡', '周末再送货，谢谢']

/** Possible numbers of orders on one day. */
const crowds = [0, 1, 1, 2, 2, 3]
const days = 62

/** The orders at both shops of a merchant in the last two months. */
export function purchasesAt(office: Office, roll: Dice): Purchase[] {
  const anchors = allUsers(office).flatMap(({ anchor }) => anchor?.id ?? [])
  const { today } = periods(office)

  const details = (letter: ShopLetter) => ({
    note: roll.chance(0.2) && letter === 'Z' ? roll.pick(notes) : undefined,
    pickUp: letter === 'O' && roll.chance(0.7),
    live: letter === 'Z' && roll.chance(0.15) ? { anchor: roll.pick(anchors), record: '', video: '' } : undefined,
  })

  const daily = (['Z', 'O'] as const).flatMap((letter) =>
    Array.from({ length: days }, (_, day) =>
      Array.from({ length: roll.pick(crowds) }, (): Purchase => {
        const time = today.from + (8.5 + 13 * roll.next() - 24 * day) * 3600
        const ago = (office.seconds() - time) / 3600
        return { ago, letter, story: roll.pick(merchantStories[letter]), ...details(letter) }
      }),
    ).flat(),
  )
  return [...daily, ...waiting.map(([ago, letter, story]) => ({ ago, letter, story, ...details(letter) }))]
}
