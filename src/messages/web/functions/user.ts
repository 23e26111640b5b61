/*
 * Turns a web page's questions about login, profile and place into toasts. The login is judged by
 * `uid`, the profile comes from the stored `USER` record, and the place takes several steps, each
 * of which needs the one before.
 */
import { pelDopermissionReloadVux, uid } from '@/core'
import { engine, H, storage } from '@/engine/page'
import type { WebFunctions } from '../bridge'
import { showToast } from './fields'

/** Functions that show what the app knows about the user. Only the user sees it; the page gets no answer. */
export const userState: WebFunctions = {
  loginState: () => (uid() ? showToast('登录成功', 1500) : showToast('未登录')),
  loginUserinfo() {
    if (!uid()) return showToast('未登录')
    // The defaults keep the word "undefined" out of the toast when the record or a field is
    // missing.
    const { username = '', code = '', agent_now_name: level = '' } = storage.get('USER') ?? {}
    showToast(`用户名称：${username},用户邀请码：${code},用户当前等级：${level}`)
  },
  getUserInfo: () => H.sendEvent('getUserInfo', { key1: 'value1', key2: 'value2' }),
  async location() {
    const { location } = engine.device
    if (!location.enabled()) return refuse('未开启定位功能！')
    const place = await location.locate()
    // The address can only be looked up from coordinates, so a failed fix ends here.
    if (!place.status) return refuse('获取当前位置失败')
    const found = await location.addressOf(place.lon, place.lat)
    if (!found.status) return
    const { country, province, city, district, street, streetNumber } = found
    showToast(`当前位置：${country}${province}${city}${district}${street}${streetNumber}`, 2000)
  },
}

function refuse(why: string) {
  // This isn't awaited, so the toast appears without waiting for it.
  void pelDopermissionReloadVux('location')
  showToast(why, 1500)
}
