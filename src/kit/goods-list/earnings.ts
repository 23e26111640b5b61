import { isInReview, isOn, setting, type GoodsRecord } from '@/core'

type Earning = Pick<GoodsRecord, 'commission' | 'commission_sub'>

/**
 * Whether and how goods tell what one earns with them. Ask once for a screen or a list, not for each card.
 *
 *     const { earns, label } = earnings()
 */
export function earnings() {
  const base = setting().base
  const areShown = isOn(base?.goodsRebate ?? 1) && !isInReview()
  return {
    /** Whether any earnings are told here at all. */
    areShown,
    label: String(base?.estimated_economize ?? '预估赚'),
    upgradeLabel: String(base?.upgrade_economize ?? '升级赚'),
    earns: (goods: Earning) => areShown && Number(goods.commission) > 0,
    /** Whether one would earn with them a level higher. */
    earnsMore: (goods: Earning) => areShown && Number(goods.commission_sub?.[0]) > 0,
  }
}

export type Earnings = ReturnType<typeof earnings>
