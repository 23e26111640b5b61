import { reactive } from 'vue'
import { openPage, stored, type Value } from '@/core'

/** The payment that the keypad shows. `chargeRate` is the service charge in per cent. */
export interface PasswordQuestion {
  title?: string
  money: Value
  chargeRate?: Value
}

/** Whether the user has a pay password. If not, the page on which they can set one is opened. */
export function requirePayPassword(): boolean {
  if (stored('pay_password')) return true
  openPage('user/pay-password-win', { title: '设置支付密码' }, { swipeBack: false })
  return false
}

/**
 * Asks for the pay password before money or points of the user are spent. `askPassword` returns a token for the server.
 * It returns `undefined` if the user goes back, or has no pay password yet and is sent to the page that sets one.
 *
 *     const { keypad, askPassword } = usePayPassword()
 *     const verifyToken = await askPassword({ money: 100 })
 *
 *     <PayPassword v-bind="keypad" />
 */
export function usePayPassword() {
  let proof: string | undefined
  let settle: (proof?: string) => void = () => undefined

  const keypad = reactive({
    isshow: false,
    verifyname: 'withdraw',
    info: { title: '', money: '' as Value, chargeRate: 0 as Value },
    onToken: (token: string) => void (proof = token),
    onAlert() {
      keypad.isshow = false
      settle(proof)
    },
  })

  async function askPassword(question: PasswordQuestion): Promise<string | undefined> {
    if (!requirePayPassword()) return
    proof = undefined
    const info = { title: '', chargeRate: 0, ...question }
    Object.assign(keypad, { info, isshow: true })
    return new Promise((resolve) => (settle = resolve))
  }

  return { keypad, askPassword }
}
