import { md5 } from 'js-md5'
import { choose, reading, serverSeconds, setting, stored, withQuery } from '@/core'
import { H } from '@/engine/page'

/** The link to the task channel. The partner credits tasks to the phone number in it, which the signature confirms. */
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

/** Lets the user bind a phone number, and returns it. Empty if the user hasn't bound one. */
async function bindNumber(): Promise<string> {
  await choose('user/bind-phone', { title: '绑定手机号' }, { swipeBack: false })
  return stored('mobile')
}
