import type { Value } from '@/core'

/** One change of the user's points. */
export interface ScoreChangeRecord {
  /** The reason for the change. */
  name: string
  /** How many points, without a sign. */
  score: Value
  /** Unix seconds. */
  create_time: Value
}

const spending = ['兑换', '商品抵扣', 'o2o商品抵扣', '线下商品抵扣']

export const signed = ({ name, score }: ScoreChangeRecord) => `${spending.includes(name) ? '-' : '+'}${score}`

/** The pictures beside the changes, each with the reasons for which it is shown. */
const pictures: Record<string, string[]> = {
  day: [
    ...[
      '首次购物',
      '首次使用粘贴板',
      '绑定微信号',
      '绑定手机号',
      '浏览商品赚积分',
      '晒单',
      '查看消息推送',
      '剪贴板搜索',
    ],
    ...['邀请好友', '看视频', '分享商品', '每日签到', '连续签到', '登陆', '注册', '吃饭赚钱'],
    ...['绑定微信', '浏览商品', '看商品详情', '用一次剪贴板', '观看视频', '分享APP', '签到翻倍', '签到视频奖励'],
    ...['早饭补贴', '午饭补贴', '晚饭补贴', '夜宵补贴', '大转盘'],
  ],
  share: ['分享赚'],
  browse: ['每日任务'],
  buy: [
    ...[
      '兑换',
      '晒单',
      '商品抵扣',
      '商品抵扣返还',
      '兑换余额',
      'o2o商品抵扣',
      'o2o商品抵扣返还',
      '线下商品抵扣',
      '积分退还',
    ],
  ],
  order: ['邀请访问', '邀请注册'],
}

export const picturesFor = (reason: string) =>
  Object.keys(pictures)
    .filter((picture) => pictures[picture].includes(reason))
    .map((picture) => `/image/icon/icon-signin-${picture}.png`)
