import { ref } from 'vue'
import { openPage, pelDoisNullVux, stored, useResource, type ResourceOptions, type UserInfo } from '@/core'
import { on } from '@/engine/page'

/** The user's own record as the server has it, also after a setting was saved. */
export function useRecord(options: ResourceOptions<UserInfo> = {}) {
  const record = useResource<UserInfo>('user/getUserInfo', {}, { method: 'POST', ...options })
  on('siteSuccess', record.load)
  return record
}

export const openBinding = () =>
  openPage('user/bind-phone', { title: '绑定手机号' }, { name: 'bind-phone', swipeBack: false })

interface OwnNumber {
  /** Somebody who has no number is led to where they bind one, and finds it here when they return. */
  isNeeded?: boolean
  /** Gets the whole record too. */
  take?: (record: UserInfo) => void
}

const whole = (mobile: unknown) => (String(mobile ?? '').length === 11 ? String(mobile) : '')

/** The phone number to which the account belongs: as the phone knows it, and soon as the server does. */
export function useOwnNumber({ isNeeded, take }: OwnNumber = {}) {
  const mobile = ref(whole(stored('mobile')))
  useRecord({
    once: true,
    isTold: true,
    onLook(record) {
      mobile.value = whole(record.mobile)
      // They see first where they are.
      if (isNeeded && pelDoisNullVux(record.mobile)) return void setTimeout(openBinding, 500)
      take?.(record)
    },
  })
  return mobile
}
