/** Members who write articles about goods. Each of them has a category. */
export const talents: { name: string; category: string; emoji: string; hue: number }[] = [
  { name: '小满的厨房', category: '美食', emoji: 'cooking', hue: 38 },
  { name: '阿芙爱护肤', category: '美妆', emoji: 'lotion-bottle', hue: 330 },
  { name: '老周玩数码', category: '数码', emoji: 'headphone', hue: 205 },
  { name: '住进小日子', category: '居家', emoji: 'basket', hue: 130 },
]

/**
 * An article's id is its place in `themes` plus 1, and its date is counted back from the end, so
 * new ones go last; each moves the earlier ones back by three days. Names in `kinds` must be
 * separated by exactly one space and equal the catalogue's names, as `talents.ts` splits at the
 * space and compares whole names. A name that matches nothing adds no goods and raises no error.
 */
interface Theme {
  /** The index of its author in `talents`. */
  talent: number
  /**
   * The title on the article's pictures, so it should stay brief; also sent as `shorttitle`.
   */
  short: string
  /**
   * The full headline, sent as `name`. On `article_banner` it appears as the subtitle to `short`.
   */
  title: string
  /** The kinds of goods that it mentions, separated by spaces. */
  kinds: string
  /**
   * Goes into the HTML as it stands, in a paragraph of its own before the goods, so HTML
   * characters in it would act as markup.
   */
  opening: string
  /**
   * Follows the last of the goods in the same way, so it can refer back to them.
   */
  closing: string
}

/** The articles, the latest last. They appeared every three days until the office opened. */
export const themes: Theme[] = [
  {
    talent: 3,
    short: '囤货清单',
    title: '每月都要买的东西，这样囤最省',
    kinds: '垃圾袋 抽纸 扫把簸箕套装',
    opening: '家里用得最快的不是零食，是纸和垃圾袋。',
    closing: '一次买够两个月就好，囤太多反而占地方。',
  },
  {
    talent: 2,
    short: '手机三件套',
    title: '换新手机以后，先买这三样',
    kinds: '充电宝 快充充电器 手机壳',
    opening: '手机很贵，配件不用贵，但要买对。',
    closing: '充电器看功率，充电宝看能不能带上飞机，手机壳看四个角。',
  },
  {
    talent: 1,
    short: '新手化妆',
    title: '第一次化妆，先从这几样开始',
    kinds: '口红 化妆镜 美妆蛋',
    opening: '工具少一点，手法就会熟一点。',
    closing: '先在白天的自然光下练，出门就不会吓到自己。',
  },
  {
    talent: 0,
    short: '当季水果',
    title: '网上买水果，怎么挑才不踩雷？',
    kinds: '红富士苹果 车厘子 阳光玫瑰葡萄',
    opening: '看产地、看冷链、看坏果怎么赔，三样都清楚再下单。',
    closing: '收到先开箱拍照，有坏果当天就找卖家。',
  },
  {
    talent: 3,
    short: '睡个好觉',
    title: '床上换两样，睡得更踏实',
    kinds: '四件套 记忆棉枕头',
    opening: '人有三分之一的时间在床上，这笔钱花得值。',
    closing: '枕头先试一周，脖子会告诉您高低合不合适。',
  },
  {
    talent: 2,
    short: '办公桌面',
    title: '每天用八小时的桌面，值得认真挑',
    kinds: '机械键盘 无线鼠标 移动固态硬盘',
    opening: '键盘和鼠标用得顺手，下班都早一点。',
    closing: '办公室请选静音轴，同事会感谢您。',
  },
  {
    talent: 1,
    short: '基础护肤',
    title: '护肤做好三步就够了',
    kinds: '防晒霜 补水面霜 氨基酸洗面奶',
    opening: '洗干净、保好湿、防好晒，其他的都是锦上添花。',
    closing: '换新产品先在耳后试两天，敏感肌尤其要慢慢来。',
  },
  {
    talent: 0,
    short: '办公室续命',
    title: '下午三点，来一杯不排队的',
    kinds: '挂耳咖啡 龙井茶 纯牛奶',
    opening: '楼下咖啡二十八一杯，抽屉里的只要三块。',
    closing: '下午四点以后换成茶或牛奶，晚上才睡得着。',
  },
  {
    talent: 3,
    short: '小家布置',
    title: '租来的房子，也可以住得好看',
    kinds: '藤编收纳筐 餐具套装 功夫茶具',
    opening: '不动墙、不打孔，几件小东西就能让家变样。',
    closing: '颜色别超过三种，看起来就不乱。',
  },
  {
    talent: 2,
    short: '通勤装备',
    title: '地铁上的一小时，可以很安静',
    kinds: '蓝牙耳机 蓝牙音箱 智能手表',
    opening: '降噪耳机戴上的那一刻，早高峰好像停了。',
    closing: '过马路记得打开通透模式。',
  },
  {
    talent: 1,
    short: '送礼不出错',
    title: '送女友的礼物，照着这张单子买',
    kinds: '精华液 香水 电动牙刷',
    opening: '贵的不一定喜欢，天天用得上的才会记得您。',
    closing: '下单前看一眼她梳妆台上的牌子，比问我更准。',
  },
  {
    talent: 0,
    short: '下厨第一课',
    title: '一口锅、一把刀，学会做三道菜',
    kinds: '不粘炒锅 刀具套装 五常大米',
    opening: '刚开始做饭，别急着买一整套厨具。',
    closing: '锅热了再放油，菜就不容易粘。',
  },
  {
    talent: 0,
    short: '追剧零食',
    title: '周末追剧，这几样吃不腻',
    kinds: '每日坚果 曲奇饼干 黑巧克力 风干牛肉干',
    opening: '一部剧二十四集，零食要有甜有咸，还要不脏手。',
    closing: '倒进小碗里再吃，不知不觉就少吃一半。',
  },
]
