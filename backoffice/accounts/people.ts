import { day, hour } from '../core/calendar.ts'
import { dice } from '../core/random.ts'
import { hashNow, matches } from '../core/secrets.ts'
import { md5 } from '../core/signature.ts'
import type { Office } from '../office.ts'
import { newUser } from './new-user.ts'
import type { Anchor, StoreRules, User } from './users.ts'

/** The passwords of the test accounts: those in the table below with a phone number. */
export const password = 'xiaolu123'
export const payPassword = '123456'

/** Hashing is slow on purpose, so it is done once for all offices of a process. */
let hashes: Pick<User, 'password' | 'payPassword'> | undefined
const firstPasswords = () => (hashes ??= { password: hashNow(password), payPassword: hashNow(md5(payPassword)) })

/** Whether a hash is that of the first password, for each hash that was compared. */
const comparisons = new Map<string, Promise<boolean>>()

/** Whether a user still has the password with which the account was made. */
export function hasFirstPassword({ password: hash }: User) {
  const known = comparisons.get(hash) ?? matches(password, hash)
  comparisons.set(hash, known)
  return known
}

/** The default rules of a store. */
export const standardRules: StoreRules = {
  balance: 1,
  integral: 1,
  bai: 50,
  jifen: 20,
  coupon_fee: 60,
  coupon_manage_power: 1,
  fixed_commission: 2,
  goods_lv: 5,
}

/** The accounts that exist from the start. The first one is the operator's. */
const members: (Partial<User> & { days: number })[] = [
  { username: '小鹿返利', days: 900, grade: 3, inviteCode: 'XIAOLU', wchat: 'xiaolu_fanli' },
  {
    username: '林一舟',
    mobile: '13800000001',
    days: 720,
    grade: 3,
    inviteCode: 'YIZHOU',
    inviter: 10001,
    sex: 2,
    wchat: 'linyizhou88',
    realName: '林一舟',
    alipay: '13800000001',
    relationId: '2617590284',
    specialId: '2801374455',
    bound: { wechat: 'wx-union-linyizhou', taobao: 'tb-linyizhou' },
    hasCard: true,
  },
  {
    username: '苏晚晴',
    mobile: '13800000002',
    days: 430,
    grade: 2,
    inviteCode: 'WANQNG',
    inviter: 10002,
    sex: 1,
    wchat: 'wanqing_su',
    bound: { wechat: 'wx-union-suwanqing' },
  },
  {
    username: '周可可',
    mobile: '13800000003',
    days: 260,
    grade: 1,
    inviteCode: 'KEKE88',
    inviter: 10003,
    sex: 1,
    push: '1,2',
    anchor: { type: 1, id: '8010', roomId: '80100' },
  },
  { username: '许知远', mobile: '13800000004', days: 45, grade: 0, inviteCode: 'ZHYUAN', inviter: 10004, sex: 2 },
  { username: '用户10006', mobile: '13800000005', days: 0, inviteCode: 'NEW2DY', inviter: 10004, payPassword: '' },
  {
    username: '何记茶铺',
    mobile: '13800000006',
    days: 380,
    grade: 1,
    inviteCode: 'HETEA6',
    inviter: 10002,
    sex: 2,
    realName: '何守成',
    push: '1,2,3,4,5',
    merchant: {
      status: 1,
      shopId: '501',
      mallStoreId: '601',
      o2oStoreId: '701',
      maySell: true,
      rules: {
        mall: { ...standardRules, coupon_manage_power: 2 },
        o2o: { ...standardRules, fixed_commission: 1, goods_lv: 8 },
      },
    },
  },
]

/** The fans of these accounts. They have no phone number, so nobody can log in as one of them. */
const fans: Record<number, string> = {
  10002: '江澄 沈佳宜 老陈爱钓鱼 梁小满 顾北 山里的风 宋雨桐 阿杰',
  10003: '秦朗 温妮 杜一鸣 橙子汽水 罗小七 唐果',
  10004: '小鱼干 韩梅 大树 麦子 星星点灯 白露 阿宁 胖达 晓晓 四月',
  10007: '方小瓷 茶客老周 一叶知秋 何田田 钟叔 慢半拍 陆小满',
}

/** The grades of the fans. All others have 0. */
const grades: Partial<Record<string, number>> = { 江澄: 3, 沈佳宜: 1, 秦朗: 2, 唐果: 1, 小鱼干: 1, 白露: 1 }

/** The fans who are anchors. */
const anchors: Partial<Record<string, Anchor>> = {
  温妮: { type: 1, id: '8001', roomId: '80010' },
  秦朗: { type: 1, id: '8002', roomId: '80020' },
  宋雨桐: { type: 1, id: '8003', roomId: '80030' },
  梁小满: { type: 1, id: '8004', roomId: '80040' },
  白露: { type: 1, id: '8005', roomId: '80050' },
  唐果: { type: 1, id: '8006', roomId: '80060' },
  罗小七: { type: 1, id: '8007', roomId: '80070' },
  何田田: { type: 1, id: '8008', roomId: '80080' },
  韩梅: { type: 1, id: '8009', roomId: '80090' },
}

/** All accounts of the first day. */
export function people(office: Office): User[] {
  const now = office.seconds()
  /** When a user joined: some days ago, at an hour that depends on the uid. */
  const joined = (uid: number, days: number) =>
    now - days * day - (days && dice(`joining of ${uid}`).between(0, 12 * hour))
  const known = members.map(({ days, ...person }, index): User => {
    const uid = 10001 + index
    const login = person.mobile ? firstPasswords() : {}
    return { ...newUser(office, uid), ...login, joined: joined(uid, days), ...structuredClone(person) }
  })
  const invited = Object.entries(fans).flatMap(([inviter, names]) =>
    names.split(' ').map((username, index) => ({ username, inviter: Number(inviter), days: 3 + index * index * 3 })),
  )
  const others = invited.map(({ days, ...person }, index): User => {
    const uid = 10101 + index
    const inviteCode = `F${uid}`
    const since = joined(uid, days)
    return {
      ...newUser(office, uid),
      ...person,
      inviteCode,
      grade: grades[person.username] ?? 0,
      anchor: anchors[person.username],
      joined: since,
      seen: index % 3 === 2 ? Math.max(now - (index % 9) * 8 * day, since) : now,
    }
  })
  return [...known, ...others]
}
