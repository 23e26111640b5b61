import type { AppName } from '../types'

export interface KnownApp {
  name: string
  /** The mark on its icon, and the icon's colour. */
  mark: string
  color: string
  /** The schemes of the links that it opens. */
  schemes: string[]
}

export const knownApps: Record<AppName, KnownApp> = {
  wechat: { name: '微信', mark: '微', color: '#2aae3f', schemes: ['weixin', 'wechat'] },
  qq: { name: 'QQ', mark: 'Q', color: '#2f9be9', schemes: ['mqq', 'mqqapi', 'mqqwpa'] },
  qzone: { name: 'QQ空间', mark: '空', color: '#e5a823', schemes: ['mqzone'] },
  weibo: { name: '微博', mark: '博', color: '#e8803a', schemes: ['sinaweibo', 'weibosdk'] },
  alipay: { name: '支付宝', mark: '支', color: '#2b7ff2', schemes: ['alipays', 'alipay'] },
  taobao: { name: '淘宝', mark: '淘', color: '#ff5f1f', schemes: ['taobao', 'tbopen', 'tmall'] },
  jd: { name: '京东', mark: '京', color: '#e1251b', schemes: ['openapp.jdmobile', 'openjd', 'jdmobile'] },
  pdd: { name: '拼多多', mark: '拼', color: '#d8352c', schemes: ['pinduoduo'] },
  vip: { name: '唯品会', mark: '唯', color: '#d6338a', schemes: ['vipshop', 'vipshopvipclient'] },
  baidumap: { name: '百度地图', mark: '百', color: '#3a6df0', schemes: ['bdapp', 'baidumap'] },
  amap: { name: '高德地图', mark: '高', color: '#1f8df5', schemes: ['amapuri', 'androidamap', 'iosamap'] },
  tencentmap: { name: '腾讯地图', mark: '腾', color: '#14a56b', schemes: ['qqmap'] },
}

const browser: KnownApp = { name: '浏览器', mark: '网', color: '#5b6b8c', schemes: ['http', 'https'] }

/** The app that opens a link; its name is missing for the browser, which every phone has. */
export function appFor(link: string): { name?: AppName; app: KnownApp } | undefined {
  const scheme = link.split(':')[0].toLowerCase()
  if (browser.schemes.includes(scheme)) return { app: browser }
  const found = Object.entries(knownApps).find(([, app]) => app.schemes.includes(scheme))
  return found && { name: found[0] as AppName, app: found[1] }
}
