import { reactive, ref } from 'vue'
import { expose, H, on, storage } from '@/engine/page'
import { askQuietly, noReply, openPage, pelDohasAccreditVux, reading, wait } from '@/core'
import { toast, useOnce } from '@/kit'
import { isGone, isOffline, requireRobot, onlineCode, pelDogetRobotUserVux, useSubscription } from '../gate'
import { account, isSwitchedOn, markOffline, switchTo, type RobotSetting } from '../records'
import { features, type Feature } from './features'
import {
  accountIn,
  askForLogin,
  changeLogin,
  forgetAccount,
  keepAccount,
  resumePosts,
  type ServiceAccount,
} from './service'
import { useLogin } from './useLogin'

const offlineText = '机器人已掉线，请重新登录'

/** The user's WeChat account at the robot: adds it, logs it in and out, and shows whether it is online. */
export function useAccount() {
  const user = useSubscription()
  const stored = () => ({
    wxUser: account(),
    isOnline: isSwitchedOn('__robotLoginStatus__'),
    features: features.map(({ flag }) => flag && isSwitchedOn(flag)),
  })
  const state = reactive({ img: '', ...stored() })
  /** The progress bar while the account's data is fetched, from 0 to 10. `undefined` hides the bar. */
  const synced = ref<number>()
  const { busy, once } = useOnce<'add' | 'logout' | 'cxlogin' | 'sync' | 'feature'>()

  /** Reads the state again, as other pages may have found the account offline or removed. */
  const showStored = () => void Object.assign(state, stored())

  /** Loads the key that identifies the user to the robot's service. Each user has another key. */
  async function loadKey() {
    const setting = await askQuietly<RobotSetting>('billing_robot/index')
    if (!setting) return
    state.img = setting.img ?? ''
    storage.set('robotappKeys', setting.appKey)
  }

  function setOnline(isOnline: boolean) {
    if (isOnline) {
      switchTo('__robotLoginStatus__', true)
      resumePosts()
    } else markOffline()
    showStored()
  }

  function notarize() {
    forgetAccount()
    showStored()
  }

  function onAccount(record: ServiceAccount) {
    state.wxUser = keepAccount(record)
    // The account may have been working for the robot while this phone didn't know of it. So its settings are loaded.
    void pelDogetRobotUserVux('quietly')
  }

  const loginPopup = useLogin({ user: () => user.value, onAccount, onEntered: setOnline })

  /** Looks for an account that was added with another phone and is online. */
  async function findAccount() {
    if (!(await pelDogetRobotUserVux('quietly')) || !user.value) return
    const record = accountIn(await askForLogin(user.value))
    if (!record || account()) return
    onAccount(record)
    setOnline(true)
  }

  /** Asks the service whether the account is still online, and shows the result. */
  async function check(quietly?: 'quietly'): Promise<boolean> {
    const code = await onlineCode()
    if (code === undefined && !quietly) H.toast(noReply)
    if (isOffline(code)) {
      if (state.isOnline) H.toast(offlineText)
      else if (!quietly) H.toast('请先登录')
    }
    if (code === 3) {
      H.toast(offlineText)
      forgetAccount()
    }
    showStored()
    return code !== undefined && !isOffline(code) && code !== 3
  }

  async function showLoginWrap() {
    if (!(await pelDohasAccreditVux(true)) || !(await requireRobot('subscription'))) return
    await loadKey()
    void loginPopup.getQrcode()
  }

  /**
   * Asks the service for the current state, and then for the change. The second call is left out when the state makes
   * it pointless.
   */
  async function requestChange(status: '2' | '3', text: string) {
    const loading = toast.loading(text)
    const code = await onlineCode()
    const isNeeded = code !== undefined && !isGone(code) && !(status === '2' && code === 0)
    const reply = isNeeded ? await changeLogin(status) : undefined
    loading.close()
    return { code, reply }
  }

  async function logout() {
    const { code, reply } = await requestChange('2', '退出中...')
    if (isGone(code)) {
      H.toast(offlineText)
      return notarize()
    }
    if (code !== 0 && Number(reply?.status) !== 1) return H.toast(reply?.msg || noReply)
    markOffline()
    showStored()
  }

  async function cxlogin() {
    const { code, reply } = await requestChange('3', '登陆中...')
    const status = isGone(code) ? 3 : Number(reply?.status)
    showStored()
    if (!reply && !isGone(code)) return H.toast(noReply)
    if (status === 1) return void loginPopup.enter(true)
    if (status === 2) return void loginPopup.confirm(reply?.msg)
    if (status === 3) return void loginPopup.getQrcode()
    H.toast('登录失败')
  }

  /** Fetches the account's name and picture again, as the user may have changed them in WeChat. */
  async function syncWXInfo() {
    if (!(await check())) return
    synced.value = 0
    const fetched = askForLogin(user.value)
    // The bar takes a second to fill, even if the answer comes at once.
    while (synced.value < 10) {
      await wait(100)
      synced.value++
    }
    const reply = await fetched
    const record = accountIn(reply)
    if (record) state.wxUser = keepAccount(record)
    H.toast(reply ? '同步成功' : noReply, 'bottom')
    await reading()
    synced.value = undefined
  }

  async function jumpPage({ page }: Feature) {
    if (!(await requireRobot('subscription'))) return
    if (!state.wxUser || !state.isOnline) return H.toast('请先登录')
    if (!(await check())) return
    const { avatar, nickname: name } = state.wxUser
    openPage(`robot/${page}`, { avatar, name, end_time: user.value?.end_time })
  }

  async function appear() {
    showStored()
    await loadKey()
    await (state.wxUser ? check('quietly') : findAccount())
  }

  on('robotWxlogoutUser', notarize)
  on('robotWork', showStored)
  expose({ pelDoviewappearEventListenerVux: appear })
  void appear()

  return {
    user,
    state,
    synced,
    busy,
    loginPopup,
    showLoginWrap: () => once('add', showLoginWrap),
    logout: () => once('logout', logout),
    cxlogin: () => once('cxlogin', cxlogin),
    syncWXInfo: () => once('sync', syncWXInfo),
    jumpPage: (feature: Feature) => once('feature', () => jumpPage(feature)),
  }
}
