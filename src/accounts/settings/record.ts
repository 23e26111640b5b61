import { ref } from 'vue'
import { ask, openPage, pelDoisNullVux, type UserInfo } from '@/core'
import { on } from '@/engine/page'

/** Hands over the user's own record as the server has it, and again when a setting was saved or somebody has logged in. */
export function useRecord(take: (record: UserInfo) => void) {
  async function load() {
    const record = await ask<UserInfo>('user/getUserInfo', {}, 'POST')
    if (record) take(record)
  }
  on('siteSuccess', load)
  on('loginSuccessEvent', load)
  void load()
}

export const openBinding = () =>
  openPage('user/bind-phone', { title: '绑定手机号' }, { name: 'bind-phone', swipeBack: false })

interface OwnNumber {
  /** Somebody who has no number is led to where they bind one, and finds it here when they return. */
  isNeeded?: boolean
  /** Gets the whole record too. */
  take?: (record: UserInfo) => void
}

/** The phone number to which the account belongs; empty while it isn't known. */
export function useOwnNumber({ isNeeded, take }: OwnNumber = {}) {
  const mobile = ref('')
  useRecord((record) => {
    const number = String(record.mobile ?? '')
    mobile.value = number.length === 11 ? number : ''
    // They see first where they are.
    if (isNeeded && pelDoisNullVux(record.mobile)) return void setTimeout(openBinding, 500)
    take?.(record)
  })
  return mobile
}
