import type { MallOrderRecord } from '@/mall'

/** The state of a local order's voucher. A used one stays "已使用" after its last day. */
export function voucherState({ isend, verify_num }: MallOrderRecord) {
  if (Number(verify_num) > 0) return '已使用'
  return Number(isend) === 1 ? '待使用' : '已过期'
}

/**
 * The address of the picture with the code that the shop scans. The code contains the site, the buyer and the digits. They
 * aren't encoded in the address, as the server reads them as they are.
 */
export function voucherPicture(site: string, buyer: string, code = '') {
  const host = site.replace(/^\w+:\/\//, '').replace('/', '')
  return `${site}index.php?s=/index/common/createQrcode&url=o2o${host},${buyer},${code}`
}
