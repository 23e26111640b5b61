import { pagePath } from '@/core'
import { engine, H, storage, winName, type Plain } from '@/engine/page'

/** What an opener asks, and what the answer needs to reach it. */
export interface Question {
  /** Decides what the right button does. */
  type: string
  title?: string
  content: string
  /** Left and right. */
  btn: string[]
  /** The window or frame in which the answer runs. */
  name?: string
  /** The opener's own frame. */
  frameName?: string

  data?: unknown
  addressid?: unknown
  goodsId?: unknown
  id?: unknown
  index?: unknown
  status?: unknown

  /** What the small shop does with one of its goods. */
  url?: string
  parameterFrame?: Plain
  point?: string

  city?: string
  lng?: string | number
  lat?: string | number
}

type Answers = Record<string, (question: Question) => void | Promise<void>>

const inWindow = (name = '', run: string, ...args: unknown[]) => H.execScript(name, '', run, ...args)
const inFrame = (name = '', run: string, ...args: unknown[]) => H.execScript('', name, run, ...args)

const register = () => H.openWin('login-phone', pagePath('login/reg-phone'))

function toRobotLogin({ frameName }: Question) {
  if (winName !== 'robot-index')
    return H.openWin('robot-index', pagePath('robot/robot-index'), {}, '#f5f5f5', undefined, false, true)
  if (frameName === 'robot-circle-search') H.closeFrame(frameName)
  inWindow('robot-index', 'footbtn', 0)
}

const goodsActions = ['my_shop/shopGoodsStatus', 'my_shop/shopGoodsDelete']

const manageGoods =
  (source: 'mall' | 'o2o') =>
  ({ url = '', parameterFrame, point }: Question) => {
    if (goodsActions.includes(url))
      inFrame(`mystore-goods-manage-frame-${source}`, 'goodsmanage', parameterFrame, url, point)
  }

/** The right button of the confirm popup, by type. A type that isn't here answers with its own name. */
const confirmAnswers: Answers = {
  inviteCodeNull: ({ data }) => H.answer('inviteCodeNull', data),
  isAffirmDeleteAddress: ({ addressid }) => H.answer('yesAffirmDeleteAddress', addressid),
  isCancelOrder: () => H.answer('yesCancelOrder'),
  isConfirmLogout: () => H.answer('yesConfirmLogout'),
  isGetTaoLiJin: ({ goodsId }) => H.answer('yesGetTaoLiJin', goodsId),
  isMallOrderDele: ({ id }) => H.answer('yesMallOrderDele', id),
  isRefusedToRefund: () => H.answer('yesRefusedToRefund'),

  changeGoodsmall: manageGoods('mall'),
  changeGoodso2o: manageGoods('o2o'),
  'merchant-comment': ({ name, index, status, id }) => inFrame(name, 'pelDomodifyStateVux', index, status, id, ''),
  rouseBalance: ({ name }) => inWindow(name, 'topUpHandle'),
  rouseMessage: ({ name }) => inWindow(name, 'sendToMessage'),
  videoliveEnd: ({ name }) => inFrame(name, 'closeLive'),

  isRegister: register,
  robotloginwx: toRobotLogin,
  robotOpening: () => H.openWin('robot-chongzhi', pagePath('robot/robot-chongzhi')),
}

export function confirm(question: Question) {
  const { type } = question
  const answer = Object.hasOwn(confirmAnswers, type) ? confirmAnswers[type] : () => H.answer(type)
  return answer(question)
}

const bind = (login: 'wx' | 'qq' | 'tb') => () => H.answer('goAuthilgin', { login })

function moveTo({ city, lng, lat }: Question) {
  if (lng && lat) {
    storage.set('lng', lng)
    storage.set('lat', lat)
  }
  storage.set('cityName', city)
  H.sendEvent('city', city)
}

async function openWechat() {
  const { ok } = await engine.device.apps.open('weixin://')
  if (!ok) engine.toast({ msg: '未安装微信客户端', duration: 3000, location: 'middle' })
}

/** The right button of the second confirm popup, by type. Any other type only closes it. */
const confirmTwoAnswers: Answers = {
  bindMobile: () =>
    engine.openWin({
      name: 'pelDobind-phoneVux',
      page: pagePath('user/bind-phone'),
      background: '#f7f7f7',
      swipeBack: false,
    }),
  bindQQ: bind('qq'),
  bindTb: bind('tb'),
  bindWx: bind('wx'),
  city: moveTo,
  isChangeAnchorType: () => H.answer('yesChangeAnchorType'),
  isRegister: register,
  'share-wx': openWechat,
}

export function confirmTwo(question: Question) {
  if (Object.hasOwn(confirmTwoAnswers, question.type)) return confirmTwoAnswers[question.type](question)
}

/** The left button of the second confirm popup: one question has an answer for "no" too. */
export function refuseTwo({ type }: Question) {
  if (type === 'isChangeAnchorType') H.answer('noChangeAnchorType')
}
