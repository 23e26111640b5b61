import { callServer, toast } from '@/core'
import { engine, storage } from '@/engine/page'
import { enter, openPhonePage, type Proven } from './flow'

/** One-tap login with the number of the SIM card, which the carrier vouches for on a page of its own. */
export const phoneNumber = {
  /** Whether this run of the app could get a number ready. */
  isReady: () => storage.get('shanYanPreLogin') === 'true',

  /** Without the carrier's word the user goes on with an SMS code, for `mobile` when they have chosen it already. */
  async openActivity(mobile = '') {
    const { carrier } = engine.partners
    const busy = toast.loading('加载中...')
    const id = engine.device.facts.systemType === 'ios' ? 'customView_two' : 'customView_one'
    const answer = await carrier.open({ otherWays: [{ id, text: '使用其他号码登录' }] })
    if (answer.outcome === 'token') await phoneNumber.getPhoneNumber(answer.token)
    busy.close()
    if (answer.outcome === 'other') openPhonePage()
    if (answer.outcome === 'failed') openPhonePage({ mobile })
  },

  async getPhoneNumber(token: string) {
    const reply = await callServer<Proven>('shanyan/index', { system: engine.device.facts.systemType, token })
    if (!reply) return
    const mobile = reply.data?.mobile ?? ''
    if (reply.code === 1) storage.set('shanYanPhoneNumber', mobile)
    await enter({ type: 'loginKey', mobile, code: '', inviteCode: '' }, reply)
  },
}
