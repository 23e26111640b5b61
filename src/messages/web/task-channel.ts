import { md5 } from 'js-md5'
import { choose, reading, serverSeconds, setting, stored, withQuery } from '@/core'
import { H } from '@/engine/page'

/** The partner pays for tasks to a phone number, and knows by the signature that the number comes from this app. */
export async function taskChannelLink(address: string): Promise<string | undefined> {
  const { name, key } = setting().renwuqiang ?? {}
  if (!name || !key) {
    H.toast('渠道未申请')
    return void reading(500).then(() => H.closeWin())
  }
  const mobile = stored('mobile') || (await bindNumber())
  if (!mobile) return void H.toast('绑定手机号后才能做任务')
  const time = serverSeconds()
  return withQuery(address, `phone=${mobile}&channel=${name}&time=${time}&signature=${md5(mobile + name + key)}`)
}

/** The number that the account has once the user is back. */
async function bindNumber(): Promise<string> {
  await choose('user/bind-phone', { title: '绑定手机号' }, { swipeBack: false })
  return stored('mobile')
}
