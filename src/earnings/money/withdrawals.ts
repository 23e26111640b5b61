import { openPage, type Value } from '@/core'

/** A request to have money paid out. */
export interface WithdrawalRecord {
  /** 1: to Alipay, 2: to WeChat. */
  extract_way: Value
  /** Below zero: it goes out. */
  money: Value
  status: Value
  /** Unix seconds. */
  create_time: Value
  order_pay: string
  bo_text: string
}

const asked = { inWallet: '已申请', inList: '审核中', inFull: '审核中', isOpen: true }

/** How a request stands, in the words of each screen. */
const states = [
  asked,
  { inWallet: '已到账', inList: '已到账', inFull: '提现成功', isOpen: false },
  asked,
  { inWallet: '已驳回', inList: '已拒绝', inFull: '已返余额', isOpen: false },
]

export const stateOf = ({ status }: Pick<WithdrawalRecord, 'status'>) => states[Number(status)] ?? states[3]

/** It was refused, and the money is back. */
export const isReturned = ({ status }: Pick<WithdrawalRecord, 'status'>) => Number(status) === 3

export const openRecord = (record: WithdrawalRecord) => openPage('user/withdraw-details', { ...record })
