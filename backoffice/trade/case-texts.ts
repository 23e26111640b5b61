import type { Office } from '../office.ts'
import { trade, type Case, type CaseKind, type CaseState, type Order } from './state.ts'

/** The text for each state of a case. The app compares these texts. */
const texts: Record<CaseKind, Partial<Record<CaseState, string>>> = {
  refund: {
    asked: '申请退款中',
    agreed: '同意退款,待退款',
    refused: '拒绝退款',
    withdrawn: '取消退款',
    done: '退款成功',
  },
  return: {
    asked: '申请退货退款中',
    agreed: '同意退货,等待买家发货',
    sent: '买家已发货,待商家收货',
    returned: '商家确认收货,待退款',
    refused: '拒绝退货',
    withdrawn: '取消退货',
    done: '退款成功',
  },
  exchange: {
    asked: '申请换货中',
    agreed: '同意换货,等待买家发货',
    sent: '同意换货,等待买家发货',
    returned: '商家确认收货,等待重新发货',
    resent: '已成功发货,等待买家收货',
    refused: '拒绝换货',
    withdrawn: '取消换货',
    done: '买家成功收货,换货完成',
  },
}

export const caseText = ({ kind, state }: Case) => texts[kind][state] ?? ''

export const kindWords: Record<CaseKind, string> = { refund: '退款', return: '退货', exchange: '换货' }

/** The case in a word, for the order: "退款中", "换货成功" and the like. Empty if there was none. */
export function caseSummary(office: Office, { id }: Order): string {
  const latest = trade(office).cases.findLast(({ order }) => order === id)
  if (!latest) return ''
  if (latest.state === 'withdrawn') return '取消退款'
  const end = latest.state === 'done' ? '成功' : latest.state === 'refused' ? '失败' : '中'
  return kindWords[latest.kind] + end
}
