import { ref } from 'vue'
import { openPage, pelDoisNullVux, stored, useResource, type ResourceOptions, type UserInfo } from '@/core'
import { on } from '@/engine/page'

/** Loads the user's record, and loads it again after a setting was saved. */
export function useRecord(options: ResourceOptions<UserInfo> = {}) {
  const record = useResource<UserInfo>('user/getUserInfo', {}, { method: 'POST', ...options })
  on('siteSuccess', record.load)
  return record
}

export const openBinding = () =>
  openPage('user/bind-phone', { title: '绑定手机号' }, { name: 'bind-phone', swipeBack: false })

interface OwnNumber {
  /** If the user has no phone number, opens the page on which they can bind one. After that the number is shown here. */
  isNeeded?: boolean
  /** Called with the user's record. */
  onRecord?: (record: UserInfo) => void
}

const completeNumber = (mobile: unknown) => (String(mobile ?? '').length === 11 ? String(mobile) : '')

/** The user's phone number. At first it is the one that is stored on the phone, and then the server's. */
export function useOwnNumber({ isNeeded, onRecord }: OwnNumber = {}) {
  const mobile = ref(completeNumber(stored('mobile')))
  useRecord({
    once: true,
    isTold: true,
    onData(record) {
      mobile.value = completeNumber(record.mobile)
      // The user should see this page before the other one opens.
      if (isNeeded && pelDoisNullVux(record.mobile)) return void setTimeout(openBinding, 500)
      onRecord?.(record)
    },
  })
  return mobile
}
