/* The offers of the partners for fuel, coupons and fast food. Prices are in cents. */

export interface Choice {
  text: string
  price: number
  /** The price elsewhere. */
  usual: number
}

export interface Offer {
  name: string
  note: string
  picture: string
  choices: Choice[]
  /** Whether the page has a button for directions. */
  isPlace?: boolean
}

export interface Service {
  title: string
  slogan: string
  picture: string
  colors: string
  /** The function of the app that pays. */
  pay: 'wxpay' | 'zhipay'
  offers: Offer[]
}

const choice = (text: string, price: number, usual: number): Choice => ({ text, price, usual })

/** A petrol station that sells at `percent` of the usual price. */
const station = (name: string, note: string, percent: number): Offer => ({
  name,
  note,
  picture: 'fuel-pump',
  isPlace: true,
  choices: [200, 300, 500].map((yuan) => choice(`加${yuan}元`, yuan * percent, yuan * 100)),
})

const card = (name: string, note: string, picture: string, month: number): Offer => ({
  name,
  note,
  picture,
  choices: [
    choice('月卡', month, Math.round(month * 1.5)),
    choice('季卡', Math.round(month * 2.8), Math.round(month * 4.4)),
    choice('年卡', Math.round(month * 9.6), month * 17),
  ],
})

const meal = (name: string, note: string, picture: string, price: number): Offer => ({
  name,
  note,
  picture,
  choices: [
    choice('单人份', price, Math.round(price * 1.4)),
    choice('双人份', Math.round(price * 1.8), Math.round(price * 2.8)),
  ],
})

export const services: Record<string, Service> = {
  fuel: {
    title: '顺路加油',
    slogan: '附近油站 最高省15%',
    picture: 'fuel-pump',
    colors: '#1d9d6c, #12b886',
    pay: 'zhipay',
    offers: [
      station('顺路·文三路加油站', '1.2km · 92# ￥6.62/升', 88),
      station('城北能源 石祥路站', '2.6km · 92# ￥6.75/升', 90),
      station('江南油品 滨康路站', '4.1km · 92# ￥6.39/升', 85),
      station('顺路·绕城西服务区', '7.8km · 92# ￥6.98/升', 93),
    ],
  },
  coupons: {
    title: '卡券生活',
    slogan: '会员卡券 低至5折',
    picture: 'admission-tickets',
    colors: '#7b5cf0, #a56bff',
    pay: 'wxpay',
    offers: [
      card('看看视频会员', '手机、平板、电脑通用', 'clapper-board', 1280),
      card('听听音乐会员', '无损音质，免费下载', 'headphone', 880),
      card('晨光咖啡', '每天一杯，全国门店可用', 'hot-beverage', 1990),
      card('云上阅读', '十万本好书随便看', 'open-book', 690),
      card('光影影城', '每月两张2D影票', 'popcorn', 3900),
    ],
  },
  food: {
    title: '趁热快餐',
    slogan: '到店免排队 套餐7折起',
    picture: 'hamburger',
    colors: '#f0492e, #ff7a3d',
    pay: 'wxpay',
    offers: [
      meal('香辣鸡腿堡套餐', '汉堡+薯条+可乐', 'hamburger', 2290),
      meal('黄金鸡块桶', '八块，配三种酱', 'poultry-leg', 2990),
      meal('番茄牛肉面', '现熬汤底，小菜任选', 'steaming-bowl', 1980),
      meal('芝士培根披萨', '9寸，现烤', 'pizza', 3600),
    ],
  },
}
