import { engine, H, storage } from '@/engine/page'
import { askQuietly } from './ask'
import { pelDoupdateOrderVux } from './layers'
import { openForUser, pelDohasAccreditVux } from './session'
import { setting } from './settings'
import { wait } from './wait'

const orderPlaced = 999

/** Remembers the login: `baichuanShowLogin` for this run of the app, `isShowLogin` for the account settings. */
function remember() {
  storage.set('isShowLogin', '1')
  storage.set('baichuanShowLogin', '1')
}

async function isLoggedIn(): Promise<boolean> {
  const { taobao } = engine.partners
  if (await taobao.showLogin()) return true
  if (engine.device.facts.systemType !== 'ios') return false
  // There the SDK answers a first login with nothing and knows the user a moment later.
  await wait(500)
  return Boolean(await taobao.getUserInfo())
}

/** The way of all screens to the pages and the login of Taobao. */
export const CiteBaichuan = {
  /** Buys goods by their id. */
  async showDetail(goodsid: string) {
    const fields = { goodsid, apitype: 'tb' }
    const url = await askQuietly<string>('goods_details/getBuyLink', fields)
    if (!url) return H.toast('获取转链失败', 'bottom')

    // The store's reviewers get the web page: the SDK would send them to another app.
    const isReviewed = engine.device.facts.appVersion === String(setting().base?.ios_version)
    if (engine.device.facts.systemType === 'ios' && isReviewed) {
      const pageParam = { url, urlType: 'default', type: 'tb', title: '商品详情' }
      return openForUser('index/url', pageParam, { name: 'index-url' })
    }
    if (await CiteBaichuan.showLogin()) await CiteBaichuan.showDetailByURL(url)
  },

  /** Opens an item, coupon or promotion page, and reports an order that is placed there. */
  async showDetailByURL(url: string) {
    if (!(await pelDohasAccreditVux())) return
    const answer = await engine.partners.taobao.showTaokeItemByUrl({ url, isvcode: 'app', opentype: 'auto' })
    H.closeFrame('layer-gotaobao')
    if (answer.code === orderPlaced && answer.ordercode) await pelDoupdateOrderVux(answer.ordercode)
  },

  /** Asks for a login once in each run of the app, with `force` always. */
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
