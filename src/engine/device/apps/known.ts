import type { AppName } from '../types'

export interface KnownApp {
  name: string
  /** The letter on the app's icon. */
  mark: string
  /** The colour of the icon. */
  color: string
  /** Links with these schemes open the app. */
  schemes: string[]
  packageName?: string
}

export const knownApps: Record<AppName, KnownApp> = {
  wechat: { name: '微信', mark: '微', color: '#2aae3f', schemes: ['weixin', 'wechat'], packageName: 'com.tencent.mm' },
  qq: {
    name: 'QQ',
    mark: 'Q',
    color: '#2f9be9',
    schemes: ['mqq', 'mqqapi', 'mqqwpa'],
    packageName: 'com.tencent.mobileqq',
  },
  qzone: { name: 'QQ空间', mark: '空', color: '#e5a823', schemes: ['mqzone'], packageName: 'com.qzone' },
  weibo: {
    name: '微博',
    mark: '博',
    color: '#e8803a',
    schemes: ['sinaweibo', 'weibosdk'],
    packageName: 'com.sina.weibo',
  },
  alipay: {
    name: '支付宝',
    mark: '支',
    color: '#2b7ff2',
    schemes: ['alipays', 'alipay'],
    packageName: 'com.eg.android.AlipayGphone',
  },
  taobao: {
    name: '淘宝',
    mark: '淘',
    color: '#ff5f1f',
    schemes: ['taobao', 'tbopen', 'tmall'],
    packageName: 'com.taobao.taobao',
  },
  jd: {
    name: '京东',
    mark: '京',
    color: '#e1251b',
    schemes: ['openapp.jdmobile', 'openjd', 'jdmobile'],
    packageName: 'com.jingdong.app.mall',
  },
  pdd: { name: '拼多多', mark: '拼', color: '#d8352c', schemes: ['pinduoduo'], packageName: 'com.xunmeng.pinduoduo' },
  vip: {
    name: '唯品会',
    mark: '唯',
    color: '#d6338a',
    schemes: ['vipshop', 'vipshopvipclient'],
    packageName: 'com.achievo.vipshop',
  },
  baidumap: {
    name: '百度地图',
    mark: '百',
    color: '#3a6df0',
    schemes: ['bdapp', 'baidumap'],
    packageName: 'com.baidu.BaiduMap',
  },
  amap: {
    name: '高德地图',
    mark: '高',
    color: '#1f8df5',
    schemes: ['amapuri', 'androidamap', 'iosamap'],
    packageName: 'com.autonavi.minimap',
  },
  tencentmap: { name: '腾讯地图', mark: '腾', color: '#14a56b', schemes: ['qqmap'], packageName: 'com.tencent.map' },
}

const browser: KnownApp = { name: '浏览器', mark: '网', color: '#5b6b8c', schemes: ['http', 'https'] }

/** The app that opens a link. The browser has no `name`, as it is always installed. */
export function appFor(link: string): { name?: AppName; app: KnownApp } | undefined {
  const scheme = link.split(':')[0].toLowerCase()
  if (browser.schemes.includes(scheme)) return { app: browser }
  const found = Object.entries(knownApps).find(([, app]) => app.schemes.includes(scheme))
  return found && { name: found[0] as AppName, app: found[1] }
}

/** The `AppName` of a package, or `undefined` if the app isn't in the table. */
export const nameOfPackage = (packageName: string) =>
  Object.entries(knownApps).find(([, app]) => app.packageName === packageName)?.[0] as AppName | undefined

/** The name and the look of any app. If it isn't in the table, its name is the second part of the package name. */
export function appOfPackage(packageName: string): KnownApp {
  const name = nameOfPackage(packageName)
  if (name) return knownApps[name]
  const [, word = packageName] = packageName.split('.')
  return { name: word, mark: word[0].toUpperCase(), color: '#5b6b8c', schemes: [], packageName }
}
