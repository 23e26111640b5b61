import { allUsers, officialUid, register } from '../accounts/users.ts'
import { dice, type Dice } from '../core/random.ts'
import type { Office } from '../office.ts'
import type { Habit } from './days.ts'

const beginnings =
  '南风 阿梨 小雨 橘子 青禾 老赵 木子 七喜 云朵 半夏 晚星 阿布 团子 北北 花卷 大鹏 豆包 知夏 阿远 糯米 石头 小野 阿茶 月牙 麦芽 西米'.split(
    ' ',
  )
const endings =
  '不熬夜 在路上 爱吃鱼 的日常 要早睡 去看海 省钱记 慢慢来 爱生活 有点甜 和猫 小屋 同学 妈妈 呀 今天也在 一个人 爱买菜 不加糖 想放假'.split(
    ' ',
  )

/** A random name that no user has; `undefined` if all are taken. */
function freeName(office: Office, roll: Dice): string | undefined {
  const taken = new Set(allUsers(office).map(({ username }) => username))
  const free = beginnings.flatMap((one) => endings.map((other) => one + other)).filter((name) => !taken.has(name))
  return free.length ? roll.pick(free) : undefined
}

/** On some days a new fan joins, invited by a random member. */
export const joining: Habit = ({ number, at }) => {
  const roll = dice(`joining ${number}`)
  const act = (office: Office) => {
    const inviters = allUsers(office).filter(
      ({ uid, mobile, state }) => mobile && uid !== officialUid && state === 'active',
    )
    const username = freeName(office, roll)
    register(office, { ...(username && { username }), inviter: roll.pick(inviters).uid })
  }
  return roll.chance(0.6) ? [{ time: at(9 + 13 * roll.next()), act }] : []
}
