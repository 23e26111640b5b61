/*
 * Asks the server for the upgrade first and lets its status decide what follows: payment, success
 * or a message. Both a free upgrade and a paid one end in `finish`, which closes the window.
 */
import { reading, refreshUser, send } from '@/core'
import { H } from '@/engine/page'
import { toast, usePayment, useSubmit } from '@/kit'
import type { LevelParams } from './level'
import type { LevelPeriod } from './periods'

/**
 * The keys are the ways to pay that `pay` reports back as `result.way`.
 */
const calls = { 1: 'leve_up/alipayOrderPayment', 2: 'leve_up/wxOrderPayment' }

/** Raises the user to a level. If they have met its conditions, that is free. Otherwise they pay for a period. */
export function useUpgrade({ list: { id }, ismall }: Pick<LevelParams, 'list' | 'ismall'>) {
  const { pay } = usePayment()

  async function finish(message: string) {
    toast.success(message, 1000)
    // The stored user is updated before the window closes, so that other pages find the new level.
    await refreshUser()
    await reading(1500)
    H.closeWin()
  }

  async function buy(period?: LevelPeriod) {
    if (!period) return H.toast('请选择购买权益')
    const result = await pay({ calls, amount: period.price, fields: { id, type: period.key } })
    if (result?.outcome === 'paid') return finish('支付成功')
    if (result?.outcome === 'cancelled' && result.way === 2) toast.fail('取消支付', 1000)
  }

  // The period only matters for status 1, so users who get the level for free needn't choose one.
  const { submit: upgrade, isBusy } = useSubmit(async (period?: LevelPeriod) => {
    const reply = await send<{ status?: number | string }>('leve_up/upgrade', { id, ismall }, 'GET')
    if (!reply) return
    const status = Number(reply.data.status)
    if (status === 1) return buy(period)
    if (status === 2) return finish('升级成功')
    toast.fail(status === 4 ? '审核中无法升级' : '条件未达成', 1000)
  })

  return { upgrade, isBusy }
}
