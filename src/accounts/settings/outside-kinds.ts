import { pelDoisNullVux, setting } from '@/core'
import { engine } from '@/engine/page'
import { pelDoqqLoginVux, pelDotaobaoLoginVux, pelDowxLoginVux } from '../login/outside'

const kinds = [
  { name: 'wechat', text: '微信授权绑定', question: '您还没有绑定微信', id: 'bind_wxid', bind: pelDowxLoginVux },
  { name: 'taobao', text: '淘宝授权绑定', question: '您还没有绑定淘宝', id: 'bind_tbid', bind: pelDotaobaoLoginVux },
  { name: 'qq', text: 'qq授权绑定', question: '您还没有绑定QQ', id: 'bind_qqid', bind: pelDoqqLoginVux },
] as const

export type OutsideKind = (typeof kinds)[number]

/** The kinds of outside accounts with which users can log in. The operator chooses them for each system. */
export function outsideKinds(): readonly OutsideKind[] {
  const { register = {} } = setting()
  const prefix = engine.device.facts.systemType === 'ios' ? 'ios_third_party_' : 'third_party_'
  return kinds.filter(({ name }) => !pelDoisNullVux(register[prefix + name]))
}
