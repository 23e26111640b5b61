import { avatarAddress } from '../core/addresses.ts'
import { dice } from '../core/random.ts'
import { slice, type Office } from '../office.ts'
import type { RobotAccount } from './accounts.ts'

/* The groups, friends and group members of a WeChat account, and what the robot has posted there. */

export interface Person {
  id: string
  name: string
  avatar: string
}

export interface WechatGroup extends Person {
  isLeader: boolean
}

const groupNames =
  '相亲相爱一家人 好物捡漏一群 好物捡漏二群 福利内购群 小区团购接龙 宝妈育儿交流 周末羽毛球 高中同学会 楼下水果店会员 晨跑打卡群 读书分享会 猫咪互助群 新房装修讨论 美食探店小分队 办公室下午茶 自驾游约起来 广场舞姐妹团 业主维权群 二手闲置转让 钓鱼佬永不空军 瑜伽课学员群 幼儿园大班家长 老乡在杭州 摄影爱好者'.split(
    ' ',
  )

const people =
  '阿水 小桃 周周 明哥 南瓜粥 李想 可乐加冰 王姐 大橘 青禾 Kevin 一颗柚子 陈老师 云淡风轻 小满妈妈 老吴 豆包 芒果 林深见鹿 阿芳 七月 木子 团子 大熊 冬冬 雪梨 张师傅 悠悠 小北 阿布 星野 橙子 苏苏 老何 嘟嘟 半夏 阿城 麦麦 花卷 小鱼'.split(
    ' ',
  )

const faces = 'fox panda koala otter owl hamster penguin hedgehog cat-face dog-face tiger-face bear'.split(' ')

const persons = (seed: string, names: string[]): Person[] => {
  const roll = dice(seed)
  return names.map((name, index) => ({
    id: `${seed}-${index + 1}`,
    name,
    avatar: avatarAddress(roll.pick(faces), roll.between(0, 359)),
  }))
}

export const groupsOf = ({ wxId }: RobotAccount): WechatGroup[] => {
  const roll = dice(`groups of ${wxId}`)
  return persons(`g-${wxId}`, groupNames).map((group) => ({ ...group, isLeader: roll.chance(0.3) }))
}

export const friendsOf = ({ wxId }: RobotAccount) => persons(`f-${wxId}`, people)

export const membersOf = ({ id }: WechatGroup) => {
  const roll = dice(`members of ${id}`)
  return persons(`m-${id}`, roll.some(people, roll.between(9, people.length)))
}

/** A post of the robot in a group or, without `group`, in the account's Moments. */
interface RobotPost {
  wxId: string
  group?: string
  text: string
  pictures: string[]
  /** The code or the link by which the goods are bought. */
  link: string
  /** The ids of friends who don't see it in Moments. */
  hiddenFrom?: string[]
  /** Seconds. */
  time: number
}

const posts = slice('robotPosts', () => ({ all: [] as RobotPost[] }))

const mostKept = 2000

export function post(office: Office, { wxId }: RobotAccount, what: Omit<RobotPost, 'wxId' | 'time'>) {
  const known = posts(office)
  // Codes and links come as the share pages have them, with markup at the ends of their lines.
  const link = what.link.replaceAll('<br>', '\n').trim()
  known.all = [...known.all, { ...what, link, wxId, time: office.seconds() }].slice(-mostKept)
}

export const postsOf = (office: Office, { wxId }: RobotAccount) => posts(office).all.filter((one) => one.wxId === wxId)
