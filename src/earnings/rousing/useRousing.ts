import { computed, reactive, ref } from 'vue'
import { askFully, callServer, confirm, toCents, useResource, type ParamOf, type Value } from '@/core'
import { H } from '@/engine/page'
import { toast, useSubmit } from '@/kit'
import { codeOf, costOf, payableWith, type TextAccount } from './account'
import type { Member } from './members'

/** How far the messages have come. It outlives a failure, so that a new try goes on where the last one ended. */
interface Walk {
  members: Member[]
  page: number
  /** Who has got the message. */
  reached: Set<Value>
}

const buttons: [string, string] = ['取消', '确认']

/** Writes to all members of a kind, one page of them after the other. */
export function useRousing({ list, parames, screening, count }: ParamOf<'activity/rouse-send-message'>) {
  const account = useResource<TextAccount>('sms_recall/index')
  /** The place of the template in view. */
  const slide = ref(0)
  const isRecharging = ref(false)

  const start = (): Walk => ({ members: list, page: parames.page, reached: new Set() })
  const walk = ref(start())

  const left = computed(() => Math.max(0, count - walk.value.reached.size))
  const cost = computed(() => costOf(left.value, account.data?.price ?? 0))

  async function write(members: Member[]): Promise<boolean> {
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

  /** Tells whether everybody has been written to. */
  async function goOn(): Promise<boolean> {
    const { reached } = walk.value
    while (walk.value.members.length) {
      // Pages shift when somebody joins meanwhile; nobody gets the message twice.
      const members = walk.value.members.filter(({ id }) => !reached.has(id))
      if (members.length && !(await write(members))) return false
      for (const { id } of members) reached.add(id)

      const next = await askFully<Member[]>('sms_recall/screening', { ...parames, page: walk.value.page })
      if (!next) return false
      walk.value.members = next.code === 1 && Array.isArray(next.data) ? next.data : []
      walk.value.page++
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

    // A word on the payment just before would keep this one away.
    toast.hide()
    const loading = toast.loading('发送中...')
    const isDone = await goOn()
    loading.close()
    if (isDone) {
      toast.success('发送成功', 2000)
      walk.value = start()
    }
    await account.load()
  }

  const { isBusy, submit } = useSubmit(request)

  return reactive({ account, slide, isRecharging, left, cost, isBusy, submit })
}
