import { openPage, pelDogologinVux, pelDogoodsdetailsVux, pelDoopenqVux } from '@/core'
import { engine, H, parseJson, type Plain } from '@/engine/page'
import type { WebFunctions } from '../bridge'
import { isWeb } from '../address'
import { text } from './fields'

/** Functions that open and close pages of the app. */
export const pages: WebFunctions = {
  openNewWin({ name, url, color, title }) {
    const param = { name: text(name), url: text(url), color: text(color), title: text(title) }
    openPage('Common/win-outTopic', param, { name: `openNewWin-${param.name}`, background: '#f4f4f4' })
  },
  backTo: () => H.closeToWin('win-url'),
  goodsDetails: ({ type, goodsId, obj }) =>
    pelDogoodsdetailsVux(text(type), parseJson<Plain>(text(obj)), text(goodsId)),
  openLogin: pelDogologinVux,
  openAboutUs: () => openPage('user/about-us', { title: '关于我们' }, { name: 'ruso-aboutus' }),
  openSectionGoods: () => openPage('special/hotsale2', { title: '实时热销榜' }),
  openAdcustom: () => openPage('index/custom'),
  openNews: () => openPage('user/push-log-win', {}, { name: 'pushlog' }),
  saoyisao: pelDoopenqVux,
  /** Opens a page of Taobao. An order that the user places there isn't reported, as the link is the web page's own. */
  webOpenBaichuanUrl({ url }) {
    const address = text(url)
    if (isWeb(address))
      return engine.partners.taobao.showTaokeItemByUrl({ url: address, isvcode: 'app', opentype: 'auto' })
  },
}
