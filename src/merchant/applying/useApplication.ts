import { computed, reactive } from 'vue'
import { useResource, type Method, type ServerReply } from '@/core'
import type { Plain } from '@/engine/page'
import { toast, useSubmit } from '@/kit'
import { isComplete, mistakeIn, stands, type Application, type Papers } from './application'

const blank: Papers = {
  id: '',
  type: 0,
  name: '',
  mobile: '',
  cardid: '',
  company_name: '',
  positive_card_img: '',
  back_card_img: '',
  hoid_card_img: '',
  license_img: '',
}

export const steps = { papers: 0, contract: 1, outcome: 2 }

/** The calls by which one applies for something. */
interface Server<Data> {
  /** Where the application is. */
  url: string
  fields?: Plain
  method?: Method
  /**
   * Finds it in the reply. Without a `status` it is none yet; there may be papers from elsewhere to begin with. The
   * contract comes in any case: a refusal without one says nothing of applications.
   */
  read: (reply: ServerReply<Data>) => Partial<Application>
  send: (papers: Papers) => Promise<ServerReply | undefined>
  /** What follows once the server has taken one. */
  onSent?: () => void
}

/** The user's wish to become something: a new one in three steps, or one that waits, is through or can be corrected. */
export function useApplication<Data>({ url, fields, method, read, send, onSent }: Server<Data>) {
  const page = reactive({
    papers: blank,
    /** Nothing as long as there is no application. */
    status: undefined as number | undefined,
    contract: '',
    step: steps.papers,
    /** Why it was turned down at once; empty when it wasn't. */
    problem: '',
  })

  function show({ contract = '', status, type = 0, ...papers }: Partial<Application>) {
    page.contract = contract
    page.papers = { ...blank, ...papers, type: Number(type) }
    page.status = status === undefined ? undefined : Number(status)
  }
  const known = useResource(url, fields, {
    method,
    once: true,
    onLook: show,
    read(reply: ServerReply<Data>) {
      const found = read(reply)
      return reply.code === 1 || found.contract !== undefined ? found : undefined
    },
  })

  const isNew = computed(() => page.status === undefined)
  /** Only the first and a refused one are still in the user's hands. */
  const isLocked = computed(() => !isNew.value && page.status !== stands.refused)

  const { isBusy, submit } = useSubmit(async () => {
    const reply = await send(page.papers)
    if (!reply) return
    const isGood = reply.code === 1
    if (isNew.value) Object.assign(page, { step: steps.outcome, problem: isGood ? '' : reply.msg || '提交失败' })
    else if (!isGood) toast.fail(reply.msg || '修改失败')
    else toast.success('修改成功')
    if (!isGood) return
    onSent?.()
    // A corrected one is being reviewed again.
    if (!isNew.value) await known.load()
  })

  /** The papers are filled in: a new application goes on to the contract, a corrected one is sent. */
  function proceed() {
    const mistake = mistakeIn(page.papers)
    if (mistake) return toast.fail(mistake)
    if (!isNew.value) return submit()
    page.step = steps.contract
    scrollTo(0, 0)
  }

  return reactive({
    page,
    known,
    isNew,
    isLocked,
    isReady: computed(() => isComplete(page.papers)),
    isBusy,
    proceed,
    submit,
  })
}

export type Applying = ReturnType<typeof useApplication>
