import { reactive } from 'vue'
import { pelDoqqLoginVux, pelDotaobaoLoginVux, pelDowxLoginVux } from '@/accounts'
import {
  isInReview,
  isOn,
  isShownToday,
  offer,
  oncePerDay,
  openForUser,
  openPage,
  pelDoajaxRequestVux,
  pelDocopyVux,
  pelDoisNullVux,
  pelDologinOutVux,
  pelDorouteVux,
  refreshUser,
  serverSeconds,
  setting,
  stored,
  type PageModule,
  type UserInfo,
  type UserRecord,
  type Value,
} from '@/core'
import { storage } from '@/engine/page'

/** The values that the personal centre shows to guests. */
export const userDefault = {
  username: '游客',
  avatar: '/image/icon/user.png',
  code: '',
  money: '0',
  moneyToday: '--',
  moneyMonth: '--',
  moneyLastMonth: '--',
  moneyAll: '--',
  upgrade_switch: '0',
  agentNowName: '0',
  agentNowImg: '0',
  agent_next: '0',
}

export type ShownUser = typeof userDefault & Partial<UserRecord>

const hasUser = () => !pelDoisNullVux(storage.get('uid')) && !pelDoisNullVux(storage.get('USER'))

const powers = () => ({
  uid: storage.get('uid') ?? '',
  agentType: storage.get('agentType') ?? '',
  agentLevel: storage.get('agentLevel') ?? '',
})

const shownUser = (): ShownUser => ({ ...userDefault, ...(hasUser() ? storage.get('USER') : {}) })

const askForEstimates = () => pelDoajaxRequestVux<UserInfo>('user/userEstimate', 'POST')

/** The state of the personal centre: the user, and the reminders for them. */
export function pelDoloaduserVux(design: PageModule[]) {
  const tab = reactive({
    uid: hasUser() ? String(storage.get('uid')) : '',
    user: shownUser(),
    /** The invitation code. */
    get code(): Value {
      return tab.user.code
    },
    modelcommon: design,
    isIosShen: !isOn(storage.get('isIosShen')),
    isAndroidShen: !isOn(storage.get('isAndroidShen')),
    goodsgroom: {} as Record<number, unknown>,
    pushnum: 0,
    powerobj: powers(),
    showCode: true,
    messageShow: false,
  })

  /** Takes over the user who is logged in now. No data of a former user remains. */
  function changePower() {
    const uid = hasUser() ? String(storage.get('uid')) : ''
    if (uid !== tab.uid) tab.user = shownUser()
    tab.uid = uid
    tab.powerobj = powers()
  }

  /**
   * Loads the user again. With `isSuo` it doesn't call the triggers, and doesn't remind the user to bind an account.
   */
  async function pelDogetUserInfoVux(isSuo?: unknown) {
    if (pelDoisNullVux(storage.get('uid')) || pelDoisNullVux(storage.get('token'))) {
      tab.messageShow = false
      pelDologinOutVux(false)
      return changePower()
    }
    // Both calls run at the same time.
    const estimates = askForEstimates()
    const fresh = await refreshUser()
    if (!fresh) return changePower()
    const { user, info } = fresh
    changePower()
    Object.assign(tab.user, user)
    const wasClosedToday = isShownToday(Number(storage.get(`messageShow${tab.uid}`)?.time ?? 0) * 1000)
    tab.messageShow = !wasClosedToday && lacksPush(user.ajpushSwitch, user.ismerchant)
    // Loaded each time, as the user may have earned something since then.
    if (!pelDoisNullVux(isSuo)) return void showEstimates(estimates)
    void pelDouserTriggerVux(estimates)
    // The user sees the page before the popup opens.
    setTimeout(() => remindOfBinding(info), 500)
  }

  /** Shows the estimated earnings. A 0 also replaces the old value, which may be from yesterday. */
  async function showEstimates(asked: ReturnType<typeof askForEstimates>) {
    const uid = storage.get('uid')
    const reply = await asked
    if (!reply || storage.get('uid') !== uid) return false
    const { today, month, lastMonth, all } = reply.data ?? {}
    const estimates = { moneyToday: today, moneyMonth: month, moneyLastMonth: lastMonth, moneyAll: all }
    for (const [field, value] of Object.entries(estimates)) {
      if (value !== null && value !== undefined && value !== '') Object.assign(tab.user, { [field]: String(value) })
    }
    return true
  }

  async function pelDouserTriggerVux(estimates: ReturnType<typeof askForEstimates>) {
    if (await showEstimates(estimates)) void pelDoajaxRequestVux('user/userTrigger', 'POST')
  }

  return Object.assign(tab, {
    changePower,
    pelDogetUserInfoVux,
    changeCode: () => (tab.showCode = !tab.showCode),
    copyCode: () => pelDocopyVux(String(tab.code), '邀请码'),
    jumpToUsersite: () =>
      pelDorouteVux({ url: 'user/site', name: 'usersite', openType: 'win', islogin: 1, pageParam: {} }),
    openwechat: () =>
      openPage('user/common-site-win', {
        title: '微信号',
        url: 'user/modifyUserInfo',
        type: 'wchat',
        import: 'input',
        value: storage.get('wchat') ?? '',
      }),
    closeMessage() {
      tab.messageShow = false
      storage.set(`messageShow${tab.uid}`, { messageShow: false, time: serverSeconds() })
    },
    goOpenPush: () =>
      openForUser('user/push', { title: '推送提醒', ajpush: stored('ajpushSwitch') }, { name: 'ruso-push' }),
    pullPeople: () => openForUser('marketing/share-banner', {}, { name: 'sharebanner' }),
  })
}

export type UserTab = ReturnType<typeof pelDoloaduserVux>

/** Whether the user has switched off some notices. Only merchants have the fifth switch. */
function lacksPush(ajpush: unknown, ismerchant: unknown): boolean {
  const wanted = isOn(ismerchant) ? ['1', '2', '3', '4', '5'] : ['1', '2', '3', '4']
  return wanted.some((code) => !String(ajpush ?? '').includes(code))
}

const prompts = {
  bindMobile: {
    title: '绑定手机',
    content: '您尚未绑定手机号,是否立即绑定',
    bind: () => openPage('user/bind-phone', {}, { name: 'pelDobind-phoneVux', swipeBack: false }),
  },
  bindWx: { title: '绑定微信', content: '您尚未绑定微信号,是否立即绑定', bind: pelDowxLoginVux },
  bindQQ: { title: '绑定QQ', content: '您尚未绑定QQ号,是否立即绑定', bind: pelDoqqLoginVux },
  bindTb: { title: '绑定淘宝', content: '您尚未绑定淘宝号,是否立即绑定', bind: pelDotaobaoLoginVux },
}

/**
 * The accounts that the operator can ask users to bind. `id` is the user's field that is set if the account is bound.
 */
const accounts: Record<string, { id: string; prompt: keyof typeof prompts }> = {
  0: { id: 'bind_wxid', prompt: 'bindWx' },
  1: { id: 'bind_qqid', prompt: 'bindQQ' },
  2: { id: 'bind_tbid', prompt: 'bindTb' },
}

function remindOfBinding(info: UserInfo) {
  const { phone_wx, phone_third } = setting().base ?? {}
  if (pelDoisNullVux(phone_wx) || isInReview() || !hasUser()) return
  if (pelDoisNullVux(info.mobile)) return void pelDoloadWxBindVux('bindMobile')
  const account = accounts[pelDoisNullVux(phone_third) ? '0' : String(phone_third)]
  if (account && pelDoisNullVux(info[account.id])) void pelDoloadWxBindVux(account.prompt)
}

/** Asks to bind an account, at most once a day for each user and kind. */
export async function pelDoloadWxBindVux(kind: keyof typeof prompts) {
  if (!oncePerDay(`lastAdlayerTime${storage.get('uid')}${kind}`)) return
  const { bind, ...question } = prompts[kind]
  if (await offer({ ...question, btn: ['我再想想', '立即绑定'] }, { name: 'layer-bind' })) await bind()
}
