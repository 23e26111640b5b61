import { shopSetting, type StoreKind } from '../store'

/** What the operator allows the merchant to do with coupons. */
export function couponRights(kind: StoreKind) {
  const power = Number(shopSetting(kind, 'CouponManagePower')) || 0
  return {
    mayEdit: power === 1 || power === 2,
    mayToggle: power > 1,
    hint: [
      '新增/编辑/启用/禁用 优惠券 的权限被禁止',
      '新增/编辑 优惠券 需经过站长审核并由站长 启用/禁用',
      '新增/编辑/启用/禁用 优惠券 可正常操作',
    ][Math.min(power, 2)],
  }
}
