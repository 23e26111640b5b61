import type { MallOrderRecord } from '@/mall'

/** How what one paid for at a local shop stands there. What was handed over can't expire any more. */
export function voucherState({ isend, verify_num }: MallOrderRecord) {
  if (Number(verify_num) > 0) return '已使用'
  return Number(isend) === 1 ? '待使用' : '已过期'
}

/**
 * The picture of the code that the shop scans: which site it belongs to, who bought it, and the figures. The server draws
 * it from the address as it stands.
 */
export function voucherPicture(site: string, buyer: string, code = '') {
  const host = site.replace(/^\w+:\/\//, '').replace('/', '')
  return `${site}index.php?s=/index/common/createQrcode&url=o2o${host},${buyer},${code}`
}
