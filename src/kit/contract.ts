import type { PayWay } from './payment'
import type { DateAnswer } from './wheel/dates'

declare module '@/engine/page' {
  interface Answers {
    'layer/select-date': DateAnswer
    'layer/edit-goods-num': { num: number }
    'layer/chose-pay': PayWay
    /** A platform. */
    'layer/statement': { type: string }
    'layer/upload-video': { videopath: string; imgpath: string; duration: number; size: string }
  }
  interface Events {
    /** All bills that are open turn to this month. */
    userBill: DateAnswer
  }
}
