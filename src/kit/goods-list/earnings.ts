import { isInReview, isOn, setting, type GoodsRecord } from '@/core'

type Earning = Pick<GoodsRecord, 'commission' | 'commission_sub'>

/**
 * Tells what is shown of the money that a user earns with goods. Call it once for a screen or a list, not for each
 * card.
 *
 *     const { earns, label } = earnings()
 */
export function earnings() {
  const base = setting().base
  const areShown = isOn(base?.goodsRebate ?? 1) && !isInReview()
  return {
    /** Whether the app shows earnings at all. */
    areShown,
    label: String(base?.estimated_economize ?? '预估赚'),
    upgradeLabel: String(base?.upgrade_economize ?? '升级赚'),
    earns: (goods: Earning) => areShown && Number(goods.commission) > 0,
    /** Whether the user would earn more at the next member level. */
    earnsMore: (goods: Earning) => areShown && Number(goods.commission_sub?.[0]) > 0,
  }
}

export type Earnings = ReturnType<typeof earnings>
