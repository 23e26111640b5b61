import { engine, H, storage } from '@/engine/page'
import { askQuietly } from './ask'
import { pelDoupdateOrderVux } from './layers'
import { openForUser, pelDohasAccreditVux } from './session'
import { setting } from './settings'
import { wait } from './wait'

const orderPlaced = 999

/**
 * Stores that the user is logged in at Taobao: `baichuanShowLogin` until the app ends, `isShowLogin` for the account
 * settings.
 */
function remember() {
  storage.set('isShowLogin', '1')
  storage.set('baichuanShowLogin', '1')
}

async function isLoggedIn(): Promise<boolean> {
  const { taobao } = engine.partners
  if (await taobao.showLogin()) return true
  if (engine.device.facts.systemType !== 'ios') return false
  // On iOS the SDK returns nothing for a first login, and knows the user half a second later.
  await wait(500)
  return Boolean(await taobao.getUserInfo())
}

/** Everything that pages do with Taobao's SDK. */
export const CiteBaichuan = {
  /** Opens goods at Taobao to buy them. */
  async showDetail(goodsid: string) {
    const fields = { goodsid, apitype: 'tb' }
    const url = await askQuietly<string>('goods_details/getBuyLink', fields)
    if (!url) return H.toast('获取转链失败', 'bottom')

    // While the store reviews the app, goods open as a web page: the SDK would switch to another app.
    const isReviewed = engine.device.facts.appVersion === String(setting().base?.ios_version)
    if (engine.device.facts.systemType === 'ios' && isReviewed) {
      const pageParam = { url, urlType: 'default', type: 'tb', title: '商品详情' }
      return openForUser('index/url', pageParam, { name: 'index-url' })
    }
    if (await CiteBaichuan.showLogin()) await CiteBaichuan.showDetailByURL(url)
  },

  /** Opens a page of Taobao. An order that the user places there is reported to the server. */
  async showDetailByURL(url: string) {
    if (!(await pelDohasAccreditVux())) return
    const answer = await engine.partners.taobao.showTaokeItemByUrl({ url, isvcode: 'app', opentype: 'auto' })
    H.closeFrame('layer-gotaobao')
    if (answer.code === orderPlaced && answer.ordercode) await pelDoupdateOrderVux(answer.ordercode)
  },

  /** Asks the user to log in at Taobao, once until the app ends. With `force` always. */
  async showLogin({ force = false } = {}): Promise<boolean> {
    if (!force && storage.get('baichuanShowLogin')) return true
    const isIn = await isLoggedIn()
    if (isIn) remember()
    return isIn
  },

  async getUserInfo() {
    const user = await engine.partners.taobao.getUserInfo()
    if (!user) H.toast('获取用户信息失败，请重试', 'middle', 3000)
    return user
  },

  async logout(): Promise<boolean> {
    const isDone = await engine.partners.taobao.logout()
    if (isDone) ['isShowLogin', 'baichuanShowLogin'].forEach(storage.remove)
    H.toast(isDone ? '退出授权成功' : '退出授权失败，请重试', 'middle', 3000)
    return isDone
  },
}
