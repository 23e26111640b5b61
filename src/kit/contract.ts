import type { Question, Value } from '@/core'
import type { PayWay } from './payment'
import type { GoodsLine } from './stepper/quantity'
import type { DateAnswer, DateQuestion } from './wheel/dates'

interface Rules {
  title?: string
  /** May hold markup. */
  rule: string
}

/** A video file on the phone, the place to which it is uploaded, and its future entry in the video library. */
interface PickedFilm {
  path: string
  credentials: string
  bucket: string
  objectKey: string
  videopath: string
  imgpath: string
  size: string
  duration: number
}

declare module '@/engine/page' {
  interface PageParams {
    /** Where to go, in the coordinates of the map service. */
    'layer/bmap-comfirm': { lng: Value; lat: Value; address?: string }
    'layer/cate-nave': { cate?: { text: string; imgurl?: string }[] }
    /** `noPay` names the ways to pay that aren't offered. */
    'layer/chose-pay': { noPay?: string }
    'layer/comfirm': Question
    'layer/comfirmTwo': Question
    'layer/edit-code': None
    /** `curent` names the cart in which the line lies: 1 of the mall, 2 of shops nearby. */
    'layer/edit-goods-num': { goods: GoodsLine; curent?: 1 | 2 }
    'layer/goods-recommend': None
    'layer/hint': Rules & { type?: string }
    /** The type `saveImage` shows the progress while `length` pictures are saved. */
    'layer/loading': { type?: string; title?: string; length?: number }
    'layer/mentor': None
    'layer/openImage': { images: string[]; index?: number }
    'layer/phone-call': { mobile: Value }
    'layer/rule-alert': Rules
    'layer/select-date': DateQuestion & { callbackName: string }
    'layer/statement': None
    'layer/upload-video': PickedFilm
  }
  interface Answers {
    'layer/select-date': DateAnswer
    'layer/edit-goods-num': { num: number }
    'layer/chose-pay': PayWay
    /** `type` is the code of a platform. */
    'layer/statement': { type: string }
    'layer/upload-video': { videopath: string; imgpath: string; duration: number; size: string }
  }
  interface Events {
    /** A video with sound has started. A broadcast in the same window is muted. */
    videoPlays: undefined
    /** All open lists of bills show this month. */
    userBill: DateAnswer
  }
}
