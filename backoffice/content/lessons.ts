/*
 * Supplies the business school with its texts as plain data: a table of categories and a list of
 * lessons that point into it. A place in either list doubles as an identity, because `school.ts`
 * adds 1 to the index to get the id that the app sends back. Lessons come in two forms: those to
 * read have paragraphs, and those with a film have scenes and an empty `paragraphs`. Dates aren't
 * stored here. `school.ts` counts them back from the opening day by a lesson's place among those
 * for the same readers, so the order of the list is also its timetable.
 */
import type { Picture } from '../goods/catalogue.ts'

/**
 * New lessons belong at the end of the list. One put in the middle would move the ids of all later
 * ones, and with them the stored view counts and the film addresses, which both go by id. Even at
 * the end, a new lesson moves the earlier ones for its readers back by a week. For example, the
 * last of the twelve lessons for members is dated one week before the opening day and the first
 * twelve weeks; with a thirteenth, these become two and thirteen. The lessons for anchors keep
 * their dates then, as they are counted apart.
 */
export interface Lesson {
  /**
   * For a lesson with a film, the part before the first full-width colon is also the short title
   * of the film, so it must make sense alone. `lessonFilm` cuts “看视频学找券：复制标题，十秒找到优惠券” down to
   * “看视频学找券”. A title without that colon is used whole, and an ASCII colon doesn't split it. The
   * title must not be empty, because `lessonFilm` takes an empty one for a missing lesson and
   * returns `undefined`. The word on the lesson's picture doesn't come from here but from
   * `picture`.
   */
  title: string
  /** The index of its category in `categories`. */
  category: number
  /** Its picture: a word, an illustration and the colour. */
  picture?: [word: string, emoji: string, hue: number]
  /** In HTML. */
  paragraphs: string[]
  /** For lessons with a film: the picture and the text of each scene. */
  scenes?: { picture: Picture; line: string }[]
}

/** The categories of lessons. Those with `isForAnchors` are only shown to anchors. */
export const categories: { name: string; emoji: string; hue: number; isForAnchors?: true }[] = [
  { name: '新手入门', emoji: 'seedling', hue: 130 },
  { name: '发圈技巧', emoji: 'sparkles', hue: 330 },
  { name: '好友答疑', emoji: 'speech-balloon', hue: 205 },
  { name: '新人教程', emoji: 'clapper-board', hue: 350, isForAnchors: true },
  { name: '平台规范及标准', emoji: 'balance-scale', hue: 205, isForAnchors: true },
]

/** The lessons, the latest last. Until the office opened, members got a new one each week, and so did anchors. */
export const lessons: Lesson[] = [
  {
    title: '返利是怎么来的？三分钟看懂订单的一生',
    category: 0,
    picture: ['返利', 'money-bag', 38],
    paragraphs: [
      '商家为每一笔成交付推广费，小鹿把其中的大部分还给下单的人，这就是返利。',
      '<b>第一步</b>：从小鹿打开商品，领券后下单。付款约10分钟后，订单会出现在“我的订单”里。',
      '<b>第二步</b>：收到商品并确认收货。平台从这一天起结算，退货的订单没有返利。',
      '<b>第三步</b>：结算后返利自动存入余额，随时可以提现到支付宝。',
    ],
  },
  {
    title: '看视频学找券：复制标题，十秒找到优惠券',
    category: 0,
    picture: ['找券', 'ticket', 350],
    paragraphs: [],
    scenes: [
      { picture: { icon: 'shopping-bags', hue: 20 }, line: '复制宝贝标题' },
      { picture: { icon: 'magnifying-glass-tilted-left', hue: 205 }, line: '打开小鹿查券' },
      { picture: { icon: 'ticket', hue: 350 }, line: '领券再购买' },
    ],
  },
  {
    title: '三步发好第一条朋友圈',
    category: 1,
    picture: ['第一条', 'sparkles', 330],
    paragraphs: [
      '<b>一、挑素材。</b>打开“发圈”，选一件您自己也愿意买的商品。真心喜欢，文字才有说服力。',
      '<b>二、存图片。</b>点“保存图片”，文案会同时复制好，图片和海报一起存进相册。',
      '<b>三、发出去。</b>在朋友圈选好图片、粘贴文案，再把“复制评论”得到的口令发在评论区，好友复制后打开淘宝就能领券。',
    ],
  },
  {
    title: '什么时间发圈最有人看？',
    category: 1,
    picture: ['好时间', 'alarm-clock', 205],
    paragraphs: [
      '早上七点半到九点，大家在路上，适合早餐、零食和通勤好物。',
      '中午十二点到一点，午休时翻手机的人最多，适合限时好价。',
      '晚上八点到十点，有时间慢慢挑，适合穿搭、美妆和家居。',
      '一天三到五条就够了。发得太密，好友反而会划走。',
    ],
  },
  {
    title: '看视频学发圈：一条素材的三个动作',
    category: 1,
    picture: ['发圈', 'camera', 265],
    paragraphs: [],
    scenes: [
      { picture: { icon: 'camera', hue: 265 }, line: '保存图片' },
      { picture: { icon: 'memo', hue: 44 }, line: '粘贴文案' },
      { picture: { icon: 'speech-balloon', hue: 190 }, line: '评论区放口令' },
    ],
  },
  {
    title: '文案这样写，好友才想点开',
    category: 1,
    picture: ['写文案', 'memo', 265],
    paragraphs: [
      '先说场景，再说商品：“周末露营带上它”比“便携水壶特价”更容易让人停下来。',
      '价格写清楚：原价、券额、到手价各一句，好友不用再算。',
      '说一句自己的感受。用过的话，哪怕一个小缺点，也比满屏好评可信。',
    ],
  },
  {
    title: '线报怎么用？看到好价先做这几件事',
    category: 1,
    picture: ['线报', 'high-voltage', 44],
    paragraphs: [
      '线报里的券数量有限，先点“去购买”确认价格还在，再转发给好友。',
      '“复制文案”会把每件商品的口令或链接一起带上，粘贴到微信群就能用。',
      '券过期了也别急着删，留言告诉大家下一次补券的时间，往往会有人专门等。',
    ],
  },
  {
    title: '种草有什么用？建一个自己的素材库',
    category: 1,
    picture: ['种草', 'seedling', 130],
    paragraphs: [
      '看到适合以后再发的素材，点一下“种草”，它就会留在“我的种草”里。',
      '节日前一周翻一翻，礼物、零食、穿搭的素材都在，不用临时找。',
      '发过的素材记得取消种草，列表清爽，也不会重复发。',
    ],
  },
  {
    title: '看视频学提现：返利怎么到支付宝',
    category: 0,
    picture: ['提现', 'money-bag', 38],
    paragraphs: [],
    scenes: [
      { picture: { icon: 'package', hue: 28 }, line: '确认收货' },
      { picture: { icon: 'money-bag', hue: 38 }, line: '返利进余额' },
      { picture: { icon: 'credit-card', hue: 210 }, line: '提现到支付宝' },
    ],
  },
  {
    title: '微信群里推荐商品，这三件事别做',
    category: 2,
    picture: ['群礼仪', 'speech-balloon', 190],
    paragraphs: [
      '别一进群就发链接。先聊几天，知道大家需要什么再推荐。',
      '别夸大效果。说不准的事情，就请好友看商品评论。',
      '别在深夜群发。好友屏蔽了群消息，再好的价格也看不到。',
    ],
  },
  {
    title: '图片还是视频？一句话告诉您',
    category: 1,
    paragraphs: [
      '看得懂的用图片，要动起来才明白的用视频。',
      '锅铲、拖把、收纳架，十秒的视频胜过九张图；衣服和零食，清楚的图片就够了。',
    ],
  },
  {
    title: '好友问“为什么没有券了”，怎么回答？',
    category: 2,
    picture: ['答疑', 'ticket', 20],
    paragraphs: [
      '优惠券有数量，也有时间。领完或过期后，页面会按原价显示。',
      '请好友复制商品标题，打开小鹿再查一次，常常能找到另一张。',
      '实在没有，可以帮好友找同款：在搜索里按价格排序，很快就能挑到。',
    ],
  },
  {
    title: '第一次开播前，先做好这五件事',
    category: 3,
    picture: ['开播', 'studio-microphone', 350],
    paragraphs: [
      '<b>一、选好商品。</b>商品详情页里点“采集直播商品”，开播时就能在“待播商品”里找到。',
      '<b>二、排好顺序。</b>先放人人用得上的，再放单价高的。排在第一位的会先讲解。',
      '<b>三、换一张封面。</b>一件商品、一句话，大字比小字好认。',
      '<b>四、看一看画面。</b>窗户在面前，不在背后；手机固定好，比拿在手里稳。',
      '<b>五、想好开场的一分钟。</b>说清今天卖什么、为什么值得等。',
    ],
  },
  {
    title: '看视频学发布：一条短视频怎么带货',
    category: 3,
    picture: ['短视频', 'clapper-board', 265],
    paragraphs: [],
    scenes: [
      { picture: { icon: 'movie-camera', hue: 265 }, line: '拍好一件商品' },
      { picture: { icon: 'shopping-bags', hue: 20 }, line: '添加同款宝贝' },
      { picture: { icon: 'label', hue: 130 }, line: '选标签再发布' },
    ],
  },
  {
    title: '直播间没人说话？三句话把气氛带起来',
    category: 3,
    picture: ['互动', 'speech-balloon', 190],
    paragraphs: [
      '有人进来就叫出名字：“欢迎小满，今天在讲厨房收纳。”',
      '多问能用一个字回答的问题：“家里有猫的，扣个1。”',
      '有人下单就说一声谢谢，别人会知道这里真的有人在买。',
    ],
  },
  {
    title: '直播间行为规范',
    category: 4,
    picture: ['规范', 'balance-scale', 205],
    paragraphs: [
      '商品的材质、尺寸、产地，以详情页为准，不说详情页上没有的功效。',
      '不使用“最好”“第一”“根治”这类词，也不拿别家的商品来贬低。',
      '不引导观众到平台以外付款，不索要身份证、银行卡和验证码。',
      '违规的直播间会被封禁，进行中的直播会立即结束。',
    ],
  },
  {
    title: '短视频审核标准：这些情况不会通过',
    category: 4,
    picture: ['审核', 'clipboard', 44],
    paragraphs: [
      '标题或简介里有广告法不允许的词。',
      '画面里是别人的视频，或带有其他平台的水印。',
      '添加的商品已经下架，或与视频内容无关。',
      '没有通过也不要紧，改好以后可以重新发布。',
    ],
  },
]
