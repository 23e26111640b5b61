import { addressOf, fullAddress } from '../accounts/address-book.ts'
import type { User } from '../accounts/users.ts'
import { dice, digits } from '../core/random.ts'
import type { Office } from '../office.ts'
import type { Receiver } from './state.ts'

const streets = [
  '浙江省杭州市拱墅区莫干山路',
  '江苏省南京市鼓楼区中山北路',
  '上海市徐汇区漕溪北路',
  '浙江省宁波市海曙区中山西路',
  '湖北省武汉市洪山区珞喻路',
  '广东省深圳市南山区科苑路',
  '北京市海淀区中关村东路',
]

/** An invented address for members who have entered none. */
function houseOf({ username }: User): string {
  const roll = dice(`house ${username}`)
  return `${roll.pick(streets)}${roll.between(8, 900)}号${roll.between(1, 12)}幢${roll.between(1, 18)}0${roll.between(1, 6)}室`
}

/** Where a user's orders go: their address, or an invented one. */
export function receiverOrInvented(office: Office, user: User): Receiver {
  const home = addressOf(office, user)
  return home
    ? { name: home.name, mobile: home.mobile, address: fullAddress(home) }
    : { name: user.username, mobile: `139${digits(user.username, 8)}`, address: houseOf(user) }
}
