import { computed, reactive, ref } from 'vue'
import {
  callServer,
  choose,
  isOn,
  pelDoisNullVux,
  reading,
  refreshUser,
  stored,
  toCents,
  uid,
  useResource,
  type Value,
} from '@/core'
import { H } from '@/engine/page'
import { toast, usePayPassword, useSubmit } from '@/kit'

interface Rules {
  user: { money: Value; realname?: string; alipay?: string; avatar?: string }
  /** Whether the server accepts withdrawals now. If not, `isApplyWithdrawMsg` says why. */
  isApplyWithdraw: boolean
  isApplyWithdrawMsg?: string
  minWithdrawMoeny?: Value
  /** The service charge in per cent. */
  costRate?: Value
  withdrawNotice?: string
  rule?: string
}

/** Whether the user's ID number is missing. Some operators need it before they pay out. */
const lacksIdCard = () => isOn(stored('apiIdcardOpen')) && !stored('idCard')

/** Withdraws money from the user's wallet (`type` 0) or from the wallet of their shop (1). */
export function useWithdrawal(type: Value) {
  const resource = useResource<Rules>('user_extract/info', { type })
  const rules = computed(() => resource.data)
  const amount = ref('')

  const { keypad, askPassword } = usePayPassword()

  const least = computed(() => Number(rules.value?.minWithdrawMoeny) || 0)
  const isBound = computed(() => Boolean(rules.value?.user.realname && rules.value.user.alipay))
  const canWithdraw = computed(() => {
    const money = toCents(rules.value?.user.money)
    return money > 0 && money >= toCents(least.value) && isBound.value && !pelDoisNullVux(amount.value)
  })

  async function bindAlipay() {
    const window = { name: 'bindAlipayAccount', swipeBack: false }
    if (!(await choose('user/zfb-bind-win', { callbackName: 'withdrawal' }, window))) return
    await Promise.all([resource.load(), refreshUser()])
  }

  async function bindIdCard() {
    H.toast('请先绑定身份证')
    await reading(500)
    void bindAlipay()
  }

  async function request() {
    if (lacksIdCard()) return bindIdCard()
    const { isApplyWithdraw, isApplyWithdrawMsg, costRate } = rules.value!
    if (!canWithdraw.value) return
    if (!isApplyWithdraw) return toast.fail(isApplyWithdrawMsg ?? '')
    // Removes a decimal point without decimals.
    const money = amount.value.replace(/\.$/, '')
    const verifyToken = await askPassword({ title: '申请提现', money, chargeRate: costRate })
    if (verifyToken) await send(money, verifyToken)
  }

  async function send(money: string, verifyToken: string) {
    const loading = toast.loading('提交中...')
    const reply = await callServer('user_extract/index', { verifyName: 'withdraw', type, money, verifyToken })
    loading.close()
    // Shows the new balance. Without a reply only the balance says whether the server has accepted the withdrawal.
    void resource.load()
    if (!reply) return
    if (reply.code !== 1) return toast.fail(reply.msg)
    amount.value = '0'
    toast.success('申请成功', 1000)
  }

  const { isBusy, submit } = useSubmit(request)

  if (!uid()) toast.fail('非法请求')
  if (lacksIdCard()) void bindIdCard()

  return reactive({ resource, rules, amount, least, isBound, canWithdraw, isBusy, keypad, bindAlipay, submit })
}
