import { callServer, toast } from '@/core'
import { engine, storage } from '@/engine/page'
import { enter, openPhonePage, type VerifiedNumber } from './flow'

/** One-tap login with the number of the SIM card. The carrier opens a page of its own, and confirms the number. */
export const phoneNumber = {
  /** Whether the carrier has prepared the login since the app was started. */
  isReady: () => storage.get('shanYanPreLogin') === 'true',

  /**
   * Opens the carrier's page. If the carrier can't confirm the number, the user continues with an SMS code. `mobile` is
   * then filled in.
   */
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
    const reply = await callServer<VerifiedNumber>('shanyan/index', { system: engine.device.facts.systemType, token })
    if (!reply) return
    const mobile = reply.data?.mobile ?? ''
    if (reply.code === 1) storage.set('shanYanPhoneNumber', mobile)
    await enter({ type: 'loginKey', mobile, code: '', inviteCode: '' }, reply)
  },
}
