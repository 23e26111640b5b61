import { computed, reactive, ref } from 'vue'
import { askFully, callServer, confirm, toCents, useResource, type ParamOf, type Value } from '@/core'
import { H } from '@/engine/page'
import { toast, useSubmit } from '@/kit'
import { codeOf, costOf, payableWith, type TextAccount } from './account'
import type { Member } from './members'

/**
 * The members who still have to get the message, and those who have got it. After a failure it is kept, so that the
 * next try continues there.
 */
interface Progress {
  members: Member[]
  page: number
  /** The ids of the members who have got the message. */
  reached: Set<Value>
}

const buttons: [string, string] = ['取消', '确认']

/** Sends a text message to all members of a kind, one page of members after the other. */
export function useRousing({ list, parames, screening, count }: ParamOf<'activity/rouse-send-message'>) {
  const account = useResource<TextAccount>('sms_recall/index')
  /** The index of the template on the screen. */
  const slide = ref(0)
  const isRecharging = ref(false)

  const start = (): Progress => ({ members: list, page: parames.page, reached: new Set() })
  const progress = ref(start())

  const left = computed(() => Math.max(0, count - progress.value.reached.size))
  const cost = computed(() => costOf(left.value, account.data?.price ?? 0))

  async function sendTo(members: Member[]): Promise<boolean> {
    const { price, template } = account.data!
    const chosen = template[slide.value]
    const reply = await callServer('sms_recall/SendShortMessages', {
      user: members.map(({ id }) => id).join(),
      smscode: codeOf(chosen),
      money: price,
      steid: chosen.id,
      screening,
      count,
    })
    if (reply && reply.code !== 1) H.toast(reply.msg, 'bottom', 2000)
    return reply?.code === 1
  }

  /** Sends the message to the members who are left. Resolves to whether all of them have got it. */
  async function sendToAll(): Promise<boolean> {
    const { reached } = progress.value
    while (progress.value.members.length) {
      // If new members join meanwhile, a member can be on two pages. They still get the message only once.
      const members = progress.value.members.filter(({ id }) => !reached.has(id))
      if (members.length && !(await sendTo(members))) return false
      for (const { id } of members) reached.add(id)

      const next = await askFully<Member[]>('sms_recall/screening', { ...parames, page: progress.value.page })
      if (!next) return false
      progress.value.members = next.code === 1 && Array.isArray(next.data) ? next.data : []
      progress.value.page++
    }
    return true
  }

  async function request() {
    if (!account.data?.template[slide.value]) return toast.fail('请选择模板', 1000)
    const content = `点击【确定】将给${left.value}位会员发送短信，消耗短信费用为${cost.value}元。`
    if (!(await confirm({ title: '提示', content, btn: buttons, type: 'rouseMessage' }))) return

    const { money, price } = account.data
    if (toCents(money) < toCents(cost.value)) {
      const content = `您当前余额只可发送${payableWith(money, price)}条短信,请充值后进行发送`
      isRecharging.value = await confirm({ title: '提示', content, btn: buttons, type: 'rouseBalance' })
      return
    }

    // A message about a payment may still be on the screen. It would keep the next one from appearing.
    toast.hide()
    const loading = toast.loading('发送中...')
    const isDone = await sendToAll()
    loading.close()
    if (isDone) {
      toast.success('发送成功', 2000)
      progress.value = start()
    }
    await account.load()
  }

  const { isBusy, submit } = useSubmit(request)

  return reactive({ account, slide, isRecharging, left, cost, isBusy, submit })
}
