/** Something that a local shop sells. Prices are in yuan. */
export interface Offer {
  /**
   * The first cell of an offer's row. It may contain spaces, since only "|" ends a cell.
   */
  title: string
  icon: string
  /**
   * The price before the reduction; `sellingPrice` is the lower one, as in "18 9.9".
   */
  price: number
  sellingPrice: number
  info: string
  /** The buyer's choices: names of the groups, each followed by its values. */
  choices: string[][]
}

/** A kind of local shop. */
export interface Trade {
  /**
   * Made by `group` from the group's id and the trade's position, so it isn't written in the
   * tables.
   */
  id: number
  name: string
  /** Chains that have a branch in every city. */
  chains: string[]
  /**
   * Opening and closing time as text. The closing time may lie after midnight, as in
   * "17:00-02:00".
   */
  hours: string
  /** When the shop delivers; empty when it doesn't. */
  delivery: string
  offers: Offer[]
}

export interface TradeGroup {
  id: number
  name: string
  trades: Trade[]
}

/**
 * Reads one row: title, illustration, prices, info, then any number of choices. The cells are
 * trimmed, so the tables may be indented. A row that ends after the info gets an empty `choices`.
 */
function offer(row: string): Offer {
  const [title, icon, prices, info, ...choices] = row.split('|').map((cell) => cell.trim())
  // Exactly one space may separate the prices: with two, the second part would be an empty string
  // and `sellingPrice` 0.
  const [price, sellingPrice] = prices.split(' ').map(Number)
  // "甜度 全糖 七分糖 无糖" becomes a group's name and three values, so neither names nor values may
  // contain a space.
  return { title, icon, price, sellingPrice, info, choices: choices.map((cell) => cell.split(' ')) }
}

/**
 * Trimming the table removes the line breaks at its ends. Otherwise the first row would be blank
 * and `offer` would throw for want of a price cell; a blank line between rows still does that.
 * Names of chains are split at spaces, so they can't contain any. The id is left out because it
 * depends on the place in a group.
 */
const trade = (name: string, chains: string, hours: string, delivery: string, offers: string): Omit<Trade, 'id'> => ({
  name,
  chains: chains.split(' '),
  hours,
  delivery,
  offers: offers.trim().split('\n').map(offer),
})

/**
 * Numbers the trades from 1 within the group: the second trade of group 21 gets 21 * 100 + 1 + 1 =
 * 2102. A trade inserted before others shifts their ids, while one added at the end leaves them
 * alone. The scheme has room for a hundred trades, as the next one in group 21 would get 2201, the
 * first id of group 22.
 */
const group = (id: number, name: string, ...trades: Omit<Trade, 'id'>[]): TradeGroup => ({
  id,
  name,
  trades: trades.map((one, index) => ({ id: id * 100 + index + 1, ...one })),
})

/**
 * Each trade gives its name, chains, opening hours, delivery hours and a table of offers. The
 * order of trades within a group decides their ids, whereas the groups carry their own, so these
 * can be moved freely without changing an id. Texts in the tables use "，" and "、" for lists,
 * because "|" would begin another cell.
 */
export const tradeGroups = [
  group(
    21,
    '美食',
    trade(
      '茶饮',
      '何记茶铺 山间有茶 柚见',
      '09:30-22:30',
      '10:00 - 22:00',
      `
      手作珍珠奶茶大杯 | bubble-tea | 18 9.9 | 现煮珍珠，甜度可选 | 温度 少冰 去冰 温热 | 甜度 全糖 七分糖 无糖
      满杯百香柠檬茶 | tropical-drink | 22 13.9 | 当天鲜果，可做少冰 | 温度 正常冰 少冰 去冰
      龙井冷泡茶两杯 | teacup-without-handle | 36 19.9 | 明前龙井，八小时冷泡
      鲜果茶双杯券 | cup-with-straw | 44 26.8 | 全部门店通用，不限饮品
      `,
    ),
    trade(
      '火锅',
      '蜀巷老火锅 牛小灶潮汕火锅 渝见山城火锅',
      '11:00-23:30',
      '',
      `
      经典牛油锅双人餐 | pot-of-food | 268 158 | 锅底、鲜切吊龙、毛肚、虾滑、蔬菜拼盘
      番茄鸳鸯锅四人餐 | pot-of-food | 498 298 | 八荤六素，酸梅汤一扎，周末通用
      现炸小酥肉一份 | bacon | 38 19.9 | 外酥里嫩，到店现炸，限堂食
      100元代金券 | ticket | 100 78 | 每桌限用三张，锅底酒水通用
      `,
    ),
    trade(
      '烧烤',
      '炭小二烧烤 老街坊串吧 黔味烙锅',
      '17:00-02:00',
      '17:30 - 01:00',
      `
      招牌羊肉串20串 | meat-on-bone | 100 59 | 宁夏滩羊，炭火现烤
      夜宵双人撸串套餐 | poultry-leg | 188 108 | 羊肉串、鸡翅、烤韭菜、烤茄子、两扎啤酒
      炭烤生蚝一打 | oyster | 88 49.9 | 乳山生蚝，蒜蓉现烤
      四人畅饮套餐 | clinking-beer-mugs | 398 238 | 三十串混搭，啤酒两小时畅饮
      `,
    ),
    trade(
      '面馆小吃',
      '二毛重庆小面 谷雨手工水饺 小笼记',
      '07:00-21:30',
      '9:00 - 21:00',
      `
      红烧牛肉面单人餐 | steaming-bowl | 39 23.8 | 大块牛腩，送卤蛋一个
      三鲜手工水饺20只 | dumpling | 32 19.9 | 现包现煮，虾仁韭菜鸡蛋
      蟹粉小笼一屉 | fish-cake-with-swirl | 36 25 | 皮薄汤多，早市供应
      家常双人套餐 | takeout-box | 78 49.9 | 两碗面、一份小食、两杯豆浆
      `,
    ),
    trade(
      '日料西餐',
      '山葵寿司 木屋牛排 那不勒斯披萨',
      '10:30-22:00',
      '10:30 - 21:30',
      `
      三文鱼刺身拼盘 | sushi | 168 99 | 挪威三文鱼、北极贝、甜虾
      澳洲菲力牛排单人餐 | cut-of-meat | 178 108 | 150g菲力、例汤、沙拉、饮料
      玛格丽特披萨12寸 | pizza | 98 59 | 窑炉现烤，可加培根
      周末双人下午茶 | croissant | 188 98 | 三层点心架、两杯热饮
      `,
    ),
  ),
  group(
    22,
    '咖啡甜品',
    trade(
      '咖啡',
      '晨读咖啡 街角烘焙所 白日梦咖啡',
      '08:00-21:00',
      '8:30 - 20:30',
      `
      拿铁任选一杯 | hot-beverage | 28 14.9 | 热饮冷饮同价，可换燕麦奶
      早餐咖啡套餐 | bagel | 42 25.8 | 美式一杯、贝果一个，11点前可用
      手冲单品体验 | teapot | 58 32 | 咖啡师现场手冲，两支豆子任选
      50元储值券 | coin | 50 39.9 | 可分次使用，长期有效
      `,
    ),
    trade(
      '蛋糕面包',
      '麦田烘焙 糖纸蛋糕 小熊面包房',
      '08:00-21:30',
      '9:00 - 20:00',
      `
      6寸动物奶油蛋糕 | birthday-cake | 198 118 | 当日现做，可写祝福语
      北海道吐司两条 | bread | 36 21.8 | 每天三炉，松软拉丝
      可颂蛋挞组合 | croissant | 39 22.9 | 两只可颂、四只蛋挞
      杯子蛋糕6只礼盒 | cupcake | 88 52 | 六种口味，适合分享
      `,
    ),
  ),
  group(
    23,
    '休闲娱乐',
    trade(
      '电影演出',
      '星河影城 金幕国际影城',
      '09:30-24:00',
      '',
      `
      2D电影票一张 | ticket | 60 35.9 | 全天场次通用，提前一天可选座
      双人观影爆米花套餐 | popcorn | 158 88 | 两张票、大桶爆米花、两杯可乐
      小剧场脱口秀票 | microphone | 120 68 | 每周五六日，先到先坐
      巨幕厅升级券 | film-projector | 30 15 | 任意2D票升级巨幕厅
      `,
    ),
    trade(
      '运动健身',
      '力场健身 拍拍羽毛球馆 蓝鲸游泳馆',
      '06:30-22:30',
      '',
      `
      健身周卡 | flexed-biceps | 199 49.9 | 器械、操房不限次，仅限新客
      羽毛球场两小时 | badminton | 120 68 | 工作日白天可用，球拍免费借
      单次游泳票 | goggles | 58 32 | 恒温泳池，含淋浴
      私教体验课 | boxing-glove | 300 69 | 体测一次、一对一课程一节
      `,
    ),
    trade(
      '采摘亲子',
      '云上草莓园 小农夫乐园',
      '08:30-18:00',
      '',
      `
      草莓采摘一大一小 | strawberry | 128 69.9 | 入园畅吃，可带走一斤
      亲子陶艺体验 | amphora | 168 98 | 拉坯一件，含烧制和邮寄
      小动物喂养门票 | rabbit-face | 78 39.9 | 含两份饲料，三岁以下免票
      家庭烧烤场地半天 | national-park | 268 158 | 炉具、木炭、遮阳棚齐全
      `,
    ),
  ),
  group(
    24,
    '丽人',
    trade(
      '美发',
      '剪刀手造型 木子发舍',
      '10:00-21:30',
      '',
      `
      精剪设计单人 | scissors | 98 38 | 洗剪吹一次，发型师任选
      烫染二选一 | mirror | 588 268 | 不限发长，含护理
      头皮养护一次 | lotion-bottle | 198 88 | 清洁、按摩、精华导入
      `,
    ),
    trade(
      '美甲美睫',
      '指尖小姐 眨眼美睫',
      '10:30-21:00',
      '',
      `
      纯色美甲含卸甲 | nail-polish | 128 59 | 两百色任选，持久一个月
      款式美甲任选 | sparkles | 238 118 | 到店选款，猫眼、渐变、手绘
      自然款嫁接睫毛 | eye | 198 99 | 单根嫁接，三天内免费补
      `,
    ),
  ),
  group(
    25,
    '生活服务',
    trade(
      '洗车养车',
      '车小白洗车 驰安养车',
      '08:00-20:00',
      '',
      `
      标准洗车一次 | automobile | 40 19.9 | 五座轿车，含内饰吸尘
      小保养套餐 | oil-drum | 399 238 | 全合成机油4L、机滤、工时
      空调清洗除味 | snowflake | 168 79 | 蒸发箱可视清洗
      `,
    ),
    trade(
      '鲜花',
      '拾花小院 一束',
      '08:30-20:30',
      '9:00 - 20:00',
      `
      11朵红玫瑰花束 | rose | 168 89 | 昆明空运，当天现包
      每周一束鲜花 | bouquet | 49 29.9 | 当季混搭，养护卡一张
      向日葵开业花篮 | sunflower | 268 168 | 双层花篮，免费写条幅
      `,
    ),
    trade(
      '宠物服务',
      '肉垫宠物 汪星人洗护',
      '10:00-21:00',
      '',
      `
      小型犬洗澡一次 | dog | 88 45 | 洗澡、吹干、剪指甲、清耳
      猫咪洗护一次 | cat | 138 79 | 单独房间，不打镇静剂
      宠物寄养一天 | paw-prints | 98 58 | 每天两次视频，独立笼舍
      `,
    ),
  ),
]
