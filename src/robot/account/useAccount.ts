import { reactive, ref } from 'vue'
import { expose, H, on, storage } from '@/engine/page'
import { askQuietly, noReply, openPage, pelDohasAccreditVux, reading, wait } from '@/core'
import { toast, useOnce } from '@/kit'
import { isGone, isOffline, isReady, onlineCode, pelDogetRobotUserVux, useSubscription } from '../gate'
import { account, isSwitchedOn, markOffline, switchTo, type RobotSetting } from '../records'
import { features, type Feature } from './features'
import { accountIn, askForLogin, changeLogin, forgetAccount, keepAccount, type ServiceAccount } from './service'
import { useLogin } from './useLogin'

const hasDropped = '机器人已掉线，请重新登录'

/** The user's WeChat account at the robot: how it gets there, whether it is online, and how it leaves. */
export function useAccount() {
  const user = useSubscription()
  const stored = () => ({
    wxUser: account(),
    isOnline: isSwitchedOn('__robotLoginStatus__'),
    features: features.map(({ flag }) => flag && isSwitchedOn(flag)),
  })
  const state = reactive({ img: '', ...stored() })
  /** How full the bar is while the account's data is fetched, from 0 to 10; none shows without a number. */
  const synced = ref<number>()
  const { busy, once } = useOnce<'add' | 'logout' | 'cxlogin' | 'sync' | 'feature'>()

  /** Other pages may have found out that the account is offline or gone. */
  const read = () => void Object.assign(state, stored())

  /** The key by which the service knows the user; whoever logs in next has another. */
  async function learnKey() {
    const setting = await askQuietly<RobotSetting>('billing_robot/index')
    if (!setting) return
    state.img = setting.img ?? ''
    storage.set('robotappKeys', setting.appKey)
  }

  function show(isOnline: boolean) {
    switchTo('__robotLoginStatus__', isOnline)
    read()
  }

  function notarize() {
    forgetAccount()
    read()
  }

  function onAccount(record: ServiceAccount) {
    state.wxUser = keepAccount(record)
    // It may have been at work all along, while this phone had forgotten it.
    void pelDogetRobotUserVux('quietly')
  }

  const window = useLogin({ user: () => user.value, onAccount, onEntered: show })

  /** Another phone may have brought an account there, which is online. */
  async function find() {
    if (!(await pelDogetRobotUserVux('quietly')) || !user.value) return
    const record = accountIn(await askForLogin(user.value))
    if (!record || account()) return
    onAccount(record)
    show(true)
  }

  /** Asks the service whether the account is still there, and shows what it says. */
  async function check(quietly?: 'quietly'): Promise<boolean> {
    const code = await onlineCode()
    if (code === undefined && !quietly) H.toast(noReply)
    if (isOffline(code)) {
      if (state.isOnline) H.toast(hasDropped)
      else if (!quietly) H.toast('请先登录')
    }
    if (code === 3) {
      H.toast(hasDropped)
      forgetAccount()
    }
    read()
    return code !== undefined && !isOffline(code) && code !== 3
  }

  async function showLoginWrap() {
    if (!(await pelDohasAccreditVux(true)) || !(await isReady('subscription'))) return
    await learnKey()
    void window.getQrcode()
  }

  /** What the service says once it has been asked for the present state and then for a change. */
  async function change(status: '2' | '3', text: string) {
    const loading = toast.loading(text)
    const code = await onlineCode()
    const isNeeded = code !== undefined && !isGone(code) && !(status === '2' && code === 0)
    const reply = isNeeded ? await changeLogin(status) : undefined
    loading.close()
    return { code, reply }
  }

  async function logout() {
    const { code, reply } = await change('2', '退出中...')
    if (isGone(code)) {
      H.toast(hasDropped)
      return notarize()
    }
    if (code !== 0 && Number(reply?.status) !== 1) return H.toast(reply?.msg || noReply)
    markOffline()
    read()
  }

  async function cxlogin() {
    const { code, reply } = await change('3', '登陆中...')
    const status = isGone(code) ? 3 : Number(reply?.status)
    read()
    if (!reply && !isGone(code)) return H.toast(noReply)
    if (status === 1) return void window.enter(true)
    if (status === 2) return void window.confirm(reply?.msg)
    if (status === 3) return void window.getQrcode()
    H.toast('登录失败')
  }

  /** The name and the picture may have changed in WeChat. */
  async function syncWXInfo() {
    if (!(await check())) return
    synced.value = 0
    const fetched = askForLogin(user.value)
    // The figure is seen to rise, however quick the answer is.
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
    if (!(await isReady('subscription'))) return
    if (!state.wxUser || !state.isOnline) return H.toast('请先登录')
    if (!(await check())) return
    const { avatar, nickname: name } = state.wxUser
    openPage(`robot/${page}`, { avatar, name, end_time: user.value?.end_time })
  }

  async function appear() {
    read()
    await learnKey()
    await (state.wxUser ? check('quietly') : find())
  }

  on('robotWxlogoutUser', notarize)
  on('robotWork', read)
  expose({ pelDoviewappearEventListenerVux: appear })
  void appear()

  return {
    user,
    state,
    synced,
    busy,
    window,
    showLoginWrap: () => once('add', showLoginWrap),
    logout: () => once('logout', logout),
    cxlogin: () => once('cxlogin', cxlogin),
    syncWXInfo: () => once('sync', syncWXInfo),
    jumpPage: (feature: Feature) => once('feature', () => jumpPage(feature)),
  }
}
