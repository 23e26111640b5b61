/* Everyday services with red packets, grouped by topic. */

/** A discount of `cents` on orders of at least `from` cents. */
interface Packet {
  name: string
  from: number
  cents: number
}

export interface LifeService {
  /** The last part of the page's address. */
  id: string
  title: string
  slogan: string
  picture: string
  /** The colours of the banner, from left to right. */
  colors: string
  packets: Packet[]
}

interface Need {
  id: number
  name: string
  picture: string
  services: LifeService[]
}

interface LifeTopic {
  id: number
  name: string
  needs: Need[]
}

/** A service in the table below. Packets are written as "name amount-discount", in yuan. */
type Told = [title: string, slogan: string, ...packets: string[]]

const topic = (
  id: number,
  name: string,
  colors: string,
  needs: [name: string, picture: string, ...services: Told[]][],
): LifeTopic => ({
  id,
  name,
  needs: needs.map(([name, picture, ...services], at) => {
    const need = id * 100 + at + 1
    return { id: need, name, picture, services: services.map((told, i) => service(`life-${need}-${i}`, told)) }

    function service(id: string, [title, slogan, ...packets]: Told): LifeService {
      return { id, title, slogan, picture, colors, packets: packets.map(packet) }
    }
  }),
})

function packet(told: string): Packet {
  const [, name, from, off] = /^(\S+) (\d+)-(\d+)$/.exec(told)!
  return { name, from: Number(from) * 100, cents: Number(off) * 100 }
}

export const lifeTopics = [
  topic(2, '美食', '#ff8a3d, #ff5a3d', [
    [
      '外卖',
      'takeout-box',
      ['小骑送餐', '三千家店，半小时到', '早餐红包 15-5', '午餐红包 25-8', '夜宵红包 40-12'],
      ['街角厨房', '家常菜现点现炒', '新客立减 20-10', '周末加餐 50-15'],
    ],
    [
      '咖啡奶茶',
      'bubble-tea',
      ['山茶日记', '现泡原叶茶，第二杯半价', '单杯券 12-4', '双杯券 28-10'],
      ['有风咖啡', '上班路上顺手带一杯', '美式尝鲜 9-3', '拿铁券 18-6', '下午茶券 35-12'],
    ],
    [
      '快餐',
      'hamburger',
      ['脆皮先生', '炸鸡现炸，超时免单', '单人餐 25-6', '全家桶 79-20'],
      ['麦田汉堡', '每周二会员日', '套餐券 30-9', '儿童餐 22-5'],
    ],
    [
      '火锅烧烤',
      'pot-of-food',
      ['滚滚火锅', '锅底免费，蘸料自助', '双人锅 100-20', '聚餐券 300-70'],
      ['老街烧烤', '营业到凌晨两点', '夜宵券 60-15', '畅饮券 120-30'],
    ],
    [
      '买菜',
      'leafy-green',
      ['早市到家', '清晨采摘，上午送到', '尝鲜券 29-10', '满额券 59-12', '水果券 39-8'],
      ['菜篮子', '不新鲜就退', '新人券 19-9', '周三会员日 69-15'],
    ],
  ]),
  topic(3, '出行', '#2a9df5, #2a6cf0', [
    [
      '打车',
      'taxi',
      ['顺路出行', '三公里内五分钟接驾', '通勤券 15-4', '夜归券 25-6', '机场接送 80-20'],
      ['小蓝专车', '新车，不抽烟', '首单立减 20-12', '周末出游 45-10'],
    ],
    ['加油', 'fuel-pump', ['加满油', '全国两万家加油站', '新客加油 200-20', '周五加油 300-18']],
    ['骑行', 'bicycle', ['小橙单车', '扫码就走', '七天骑行卡 10-5', '月卡 25-8']],
    ['代驾', 'automobile', ['安心代驾', '驾龄都在五年以上', '代驾券 39-10', '长途代驾 150-30']],
    ['停车洗车', 'soap', ['停易', '先看车位再出发', '停车券 10-5', '精洗券 45-15']],
  ]),
  topic(4, '娱乐', '#8b5cf6, #5b6cf0', [
    ['电影', 'clapper-board', ['今晚看片', '选座、改签都免费', '单人票 39-10', '双人票 78-22', '爆米花套餐 35-10']],
    ['视频会员', 'television', ['追剧盒子', '四家平台一张卡', '月卡 25-8', '季卡 68-20', '年卡 238-80']],
    ['演出', 'ticket', ['票小站', '话剧、音乐会、脱口秀', '小剧场 100-20', '音乐会 380-60']],
    ['唱歌', 'microphone', ['麦霸俱乐部', '下午场最划算', '欢唱三小时 88-30', '通宵场 168-50']],
    ['游戏', 'video-game', ['点点充', '三十秒到账', '点卡 50-3', '点卡 100-8']],
  ]),
  topic(5, '旅行', '#12b5a6, #1c8fe0', [
    ['机票', 'airplane', ['云上飞', '改签费用先告诉你', '国内机票 600-30', '往返机票 1200-80']],
    ['酒店', 'hotel', ['住下', '入住当天还能取消', '酒店首单 200-40', '周末连住 500-80', '民宿券 300-50']],
    ['火车票', 'high-speed-train', ['候鸟抢票', '不加价，抢到再付', '车票立减 50-5', '学生票 80-10']],
    ['门票', 'ferris-wheel', ['周末去哪', '景点、乐园、展览', '门票券 100-15', '亲子套票 260-50']],
  ]),
  topic(6, '生活', '#22b573, #12a05c', [
    ['洗衣', 't-shirt', ['洗呗', '上门取，四十八小时送回', '洗衣券 59-20', '洗鞋券 39-10', '羽绒服 99-30']],
    ['家政', 'broom', ['田螺到家', '阿姨都有健康证', '日常保洁 100-25', '深度保洁 300-60', '擦玻璃 80-15']],
    ['快递', 'package', ['小鸽寄件', '一小时上门', '寄件券 12-3', '大件券 60-12']],
    ['宠物', 'dog-face', ['毛球管家', '洗澡、寄养、看医生', '洗护券 80-20', '寄养券 200-40']],
    ['美发', 'barber-pole', ['剪得好', '不推销办卡', '剪发券 48-15', '烫染券 298-80']],
  ]),
  topic(7, '缴费', '#f5a623, #ff8a1f', [
    ['话费', 'mobile-phone', ['秒充', '三大运营商都能充', '话费券 50-2', '话费券 100-5']],
    ['水电', 'light-bulb', ['家家缴', '在家就能交', '电费券 100-3', '燃气券 200-6']],
  ]),
  topic(8, '学习', '#f5476a, #ff7a6b', [
    ['阅读', 'books', ['一页', '十万本书随便看', '月卡 18-9', '年卡 168-60']],
    ['健身', 'person-lifting-weights', ['动起来', '按次付费，不办年卡', '体验课 39-29', '私教课 200-60']],
  ]),
]

/** All services by id. */
export const lifeServices = Object.fromEntries(
  lifeTopics.flatMap(({ needs }) => needs.flatMap(({ services }) => services.map((one) => [one.id, one]))),
)
