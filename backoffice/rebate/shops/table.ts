/* Online shops of other firms that pay a commission, and their goods. */

/** Goods: title, illustration, and price in yuan. */
type Told = [title: string, picture: string, yuan: number]

/** Goods with the same commission: the kind of orders, and the commission in per cent of the price. */
interface ToldShelf {
  /**
   * A label in the shop's own words, such as 休闲零食. The kinds within one shop differ, so a label
   * tells its shelves apart.
   */
  kind: string
  /**
   * In per cent, not as a fraction: 9 on a price of 89 yuan makes 8.01 yuan. Fractions of a per
   * cent occur (1.5 on 3999 yuan makes 59.985), so amounts can have more than two decimals until
   * they are rounded. 0 is a real rate, used for gift cards, and must not be taken for a missing
   * one.
   */
  rate: number
  /**
   * Each shelf below has one or two goods. The type would also accept an empty list, so code that
   * reads the first one depends on the table for it.
   */
  wares: Told[]
}

/**
 * A shop as it is written down in this table. It has no id: pages that link to a shop, such as the
 * travel page, take the id from the list in `index.ts`.
 */
export interface ToldShop {
  /**
   * The travel page finds its shops by this exact text, so a name has to be unique, and a renamed
   * shop must be renamed there too.
   */
  name: string
  /**
   * A short line without a closing full stop, unlike the notes, which are whole sentences.
   */
  slogan: string
  /**
   * A year as text of four digits. It sorts correctly as text, but has to be converted before any
   * arithmetic.
   */
  since: string
  /**
   * The values lie between 4 and 338. Two shops share 206, so a hue can't identify a shop. The
   * slides of the travel page bring their own: 鲸落度假 has 190 here and 196 there.
   */
  hue: number
  /**
   * The commission belongs to the shelf, so a shop has no single rate: 好市集 ranges from 0 to 9.
   * Whoever shows one figure for a shop has to derive it from these.
   */
  shelves: ToldShelf[]
  /** Notes for buyers, a sentence each. */
  notes: string[]
}

/**
 * Collects the goods from the remaining arguments, which keeps a shelf on one line. The compiler
 * notices a price in the wrong place, but not a title swapped with a picture, as both are strings.
 */
const shelf = (kind: string, rate: number, ...wares: Told[]): ToldShelf => ({ kind, rate, wares })

/**
 * The first argument bundles the four plain facts in a fixed order: name, slogan, year, hue. Three
 * of them are strings, so a mix-up among these goes unnoticed by the compiler. The notes come
 * before the shelves because a rest parameter has to be the last one.
 */
const shop = (
  [name, slogan, since, hue]: [string, string, string, number],
  notes: string[],
  ...shelves: ToldShelf[]
): ToldShop => ({ name, slogan, since, hue, notes, shelves })

/**
 * Shared by shops in several categories, so that the same condition reads the same everywhere. A
 * condition of a single shop is written directly in its list of notes.
 */
const coupons = '使用非本站提供的优惠券或礼品卡下单，可能没有返利。'
/**
 * For shops that send parcels; the travel shops don't use it. If goods for 89 and 58 yuan travel
 * separately and the buyer accepts just the first parcel, the rebate is reckoned on 89.
 */
const parcels = '订单拆成几个包裹时，返利按实际签收的商品计算。'
/**
 * Both shops under 海淘直邮 carry this note. The commission is reckoned on the price of the goods
 * alone: 14 per cent of a candle for 219 yuan is 30.66 yuan, whatever tax and postage add.
 */
const customs = '海外直邮商品的税费和运费没有返利。'
/** The note of shops that sell journeys and stays. */
export const travel = '返利在出行或入住之后结算，改签和退订的部分没有返利。'

/**
 * Each shop stands in one category, though pages may mix them: the travel page also shows 枫叶直邮
 * from 海淘直邮. The table is built once, when the module is loaded, and its importers share the same
 * objects, so a change made by one of them would be seen by the others.
 */
export const categories: { name: string; shops: ToldShop[] }[] = [
  {
    name: '百货超市',
    shops: [
      shop(
        ['好市集', '一日三餐和一屋子的日用', '2009', 12],
        [coupons, parcels, '烟酒、奶粉和生鲜预售没有返利。'],
        shelf('休闲零食', 9, ['每日坚果30袋', 'peanuts', 89], ['手工曲奇礼盒', 'cookie', 58]),
        shelf('粮油调味', 5, ['冷榨橄榄油1升', 'olive', 79], ['五常大米5公斤', 'cooked-rice', 69.9]),
        shelf('酒水饮料', 6, ['冷萃咖啡液24颗', 'hot-beverage', 99]),
        shelf('家庭清洁', 8, ['浓缩洗衣液3瓶装', 'lotion-bottle', 65.9]),
        shelf('纸品湿巾', 4, ['竹浆抽纸24包', 'roll-of-paper', 49.9]),
        shelf('生鲜水果', 3, ['云南蓝莓6盒', 'blueberries', 88]),
        shelf('充值礼品卡', 0, ['好市集礼品卡', 'wrapped-gift', 100]),
      ),
      shop(
        ['一屋好物', '把家收拾得舒服一点', '2014', 152],
        [coupons, parcels],
        shelf('床品布艺', 12, ['水洗棉四件套', 'bed', 269], ['天丝凉被', 'bed', 199]),
        shelf('厨房餐具', 10, ['日式餐具12件套', 'fork-and-knife-with-plate', 139], ['珐琅铸铁锅', 'pot-of-food', 399]),
        shelf('收纳用品', 11, ['藤编收纳篮2只', 'basket', 79]),
        shelf('家具', 6, ['布艺单人沙发', 'couch-and-lamp', 899]),
      ),
      shop(
        ['毛球生活', '猫猫狗狗的吃喝玩乐', '2017', 34],
        [parcels, '处方粮没有返利。'],
        shelf('主粮', 7, ['全价冻干猫粮2公斤', 'cat', 168], ['低敏鸭肉狗粮5公斤', 'dog', 218]),
        shelf('玩具用品', 13, ['剑麻猫抓柱', 'paw-prints', 89]),
      ),
    ],
  },
  {
    name: '服饰鞋包',
    shops: [
      shop(
        ['南枝衣橱', '每周二上新的通勤女装', '2012', 338],
        [coupons, '特卖专区的返利减半。'],
        shelf('连衣裙', 14, ['法式收腰连衣裙', 'dress', 329], ['亚麻衬衫裙', 'dress', 279]),
        shelf('上装', 12, ['羊毛圆领针织衫', 'womans-clothes', 239]),
        shelf('外套', 10, ['双面羊绒大衣', 'coat', 1099]),
        shelf('配饰', 15, ['真丝小方巾', 'scarf', 129]),
      ),
      shop(
        ['北岸跑步', '从第一公里到全程马拉松', '2010', 206],
        [coupons, '限量款跑鞋没有返利。'],
        shelf('跑鞋', 8, ['缓震训练跑鞋', 'running-shoe', 499], ['碳板竞速跑鞋', 'running-shoe', 899]),
        shelf('服装', 11, ['速干长袖上衣', 't-shirt', 159]),
        shelf('装备', 10, ['跑步腰包', 'clutch-bag', 69], ['运动耳机', 'headphone', 299]),
      ),
      shop(
        ['拾光箱包', '陪你走很远的路', '2008', 26],
        [parcels],
        shelf('旅行箱', 9, ['20寸登机箱', 'luggage', 399], ['28寸托运箱', 'luggage', 569]),
        shelf('双肩包', 12, ['防泼水通勤双肩包', 'backpack', 259]),
        shelf('手袋', 13, ['头层牛皮托特包', 'handbag', 699]),
      ),
    ],
  },
  {
    name: '美妆个护',
    shops: [
      shop(
        ['青柠美妆', '正品彩妆，满额包邮', '2011', 92],
        [coupons, '套装内赠品不计返利。'],
        shelf('彩妆', 16, ['丝绒哑光口红', 'lipstick', 139], ['十二色眼影盘', 'artist-palette', 189]),
        shelf('护肤', 13, ['玻尿酸精华30毫升', 'droplet', 229], ['修护面霜', 'lotion-bottle', 199]),
        shelf('美甲', 18, ['可剥指甲油6支', 'nail-polish', 59]),
      ),
      shop(
        ['素颜日记', '成分简单的护肤品', '2016', 188],
        [parcels],
        shelf('洁面', 15, ['氨基酸洁面乳', 'bubbles', 79]),
        shelf('防晒', 12, ['轻薄防晒乳', 'sun', 119]),
        shelf('洗护', 10, ['无硅油洗发水', 'lotion-bottle', 69]),
      ),
    ],
  },
  {
    name: '数码家电',
    shops: [
      shop(
        ['极光数码', '新品首发，七天无理由', '2007', 222],
        [coupons, '手机合约机没有返利。'],
        shelf('手机', 1.5, ['影像旗舰手机256G', 'mobile-phone', 3999]),
        shelf('电脑', 2, ['14寸轻薄笔记本', 'laptop', 4999], ['机械键盘', 'keyboard', 399]),
        shelf('影音', 5, ['头戴降噪耳机', 'headphone', 899]),
        shelf('摄影', 3, ['微单相机套机', 'camera', 5299]),
        shelf('配件', 8, ['氮化镓充电器', 'electric-plug', 129]),
        shelf('游戏', 4, ['无线游戏手柄', 'video-game', 269]),
      ),
      shop(
        ['小电工坊', '小家电的工厂直营店', '2015', 14],
        [parcels],
        shelf('厨房电器', 9, ['空气炸锅5升', 'air-fryer', 299], ['便携榨汁杯', 'juicer', 99]),
        shelf('生活电器', 8, ['护眼台灯', 'light-bulb', 159]),
      ),
    ],
  },
  {
    name: '海淘直邮',
    shops: [
      shop(
        ['漂洋过海', '保税仓发货，三天到家', '2013', 198],
        [customs, coupons],
        shelf('营养保健', 12, ['深海鱼油200粒', 'fish', 188], ['复合维生素', 'pill', 129]),
        shelf('母婴', 6, ['防胀气奶瓶', 'baby-bottle', 109]),
        shelf('食品', 8, ['麦卢卡蜂蜜500克', 'honey-pot', 299]),
      ),
      shop(
        ['枫叶直邮', '北美小众品牌买手店', '2015', 4],
        [customs],
        shelf('户外', 10, ['羊毛徒步袜3双', 'socks', 169], ['高帮徒步鞋', 'hiking-boot', 899]),
        shelf('家居香氛', 14, ['大豆蜡香薰', 'candle', 219]),
      ),
    ],
  },
  {
    name: '图书文具',
    shops: [
      shop(
        ['纸间书店', '每天推荐一本好书', '2006', 44],
        [parcels, '教材和电子书没有返利。'],
        shelf('图书', 6, ['城市漫步笔记', 'open-book', 59], ['家常菜三百道', 'green-book', 78]),
        shelf('童书', 8, ['自然科普绘本8册', 'books', 128]),
        shelf('文创', 15, ['节气日历', 'spiral-calendar', 88]),
      ),
      shop(
        ['墨小方', '好好写字的人都在这里', '2018', 262],
        [coupons],
        shelf('书写', 12, ['铱金钢笔礼盒', 'fountain-pen', 168]),
        shelf('本册', 14, ['方格手账本', 'notebook', 45]),
        shelf('画材', 11, ['固体水彩36色', 'artist-palette', 138]),
      ),
    ],
  },
  {
    name: '旅行出行',
    shops: [
      shop(
        ['远山民宿', '住进有风景的院子', '2014', 142],
        [travel],
        shelf('民宿', 7, ['莫干山竹海大床房', 'house-with-garden', 588], ['洱海观景双床房', 'sunrise', 468]),
        shelf('露营', 9, ['湖畔露营两日', 'camping', 359]),
      ),
      shop(
        ['慢行车票', '火车、大巴和轮渡一起比', '2011', 214],
        [travel, '手续费没有返利。'],
        shelf('火车票', 1, ['杭州到黄山高铁票', 'high-speed-train', 121]),
        shelf('船票', 4, ['舟山跳岛轮渡票', 'ferry', 98]),
        shelf('租车', 6, ['自驾两日租车', 'automobile', 316]),
      ),
      shop(
        ['鲸落度假', '海岛、温泉和主题乐园', '2012', 190],
        [travel, coupons],
        shelf('海岛', 5, ['三亚四日自由行', 'beach-with-umbrella', 1899]),
        shelf('乐园门票', 6, ['海洋乐园双人票', 'ferris-wheel', 398]),
        shelf('温泉', 8, ['山谷温泉一日票', 'hot-springs', 168]),
      ),
      shop(
        ['一宿酒店', '连住两晚，第三晚半价', '2010', 232],
        [travel, coupons],
        shelf('酒店', 6, ['西湖边双床房', 'hotel', 428], ['外滩江景大床房', 'cityscape-at-dusk', 988]),
        shelf('餐饮', 9, ['双人下午茶', 'teapot', 168]),
      ),
      shop(
        ['云上机票', '提前一周，常有好价', '2009', 206],
        [travel, '机场建设费和燃油费没有返利。'],
        shelf('国内机票', 1.5, ['上海到成都单程', 'airplane', 560]),
        shelf('国际机票', 2.5, ['杭州到大阪往返', 'airplane-departure', 1680]),
      ),
    ],
  },
]
