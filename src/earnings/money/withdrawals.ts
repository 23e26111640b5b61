import { openPage, type Value } from '@/core'

/** A withdrawal that the user has requested. */
export interface WithdrawalRecord {
  /** 1: to Alipay, 2: to WeChat. */
  extract_way: Value
  /** Negative, because the money leaves the wallet. */
  money: Value
  status: Value
  /** Unix seconds. */
  create_time: Value
  order_pay: string
  bo_text: string
}

const requested = { inWallet: '已申请', inList: '审核中', inDetails: '审核中', isPending: true }

/** The texts for each `status`: in the wallet, in the list of withdrawals and on the details page. */
const states = [
  requested,
  { inWallet: '已到账', inList: '已到账', inDetails: '提现成功', isPending: false },
  requested,
  { inWallet: '已驳回', inList: '已拒绝', inDetails: '已返余额', isPending: false },
]

export const stateOf = ({ status }: Pick<WithdrawalRecord, 'status'>) => states[Number(status)] ?? states[3]

/** Whether the operator has refused the withdrawal. Then the money is in the wallet again. */
export const isReturned = ({ status }: Pick<WithdrawalRecord, 'status'>) => Number(status) === 3

export const openRecord = (record: WithdrawalRecord) => openPage('user/withdraw-details', { ...record })
