import { computed, reactive } from 'vue'
import { useResource, type Method, type ServerReply } from '@/core'
import type { Plain } from '@/engine/page'
import { toast, useSubmit } from '@/kit'
import { isComplete, mistakeIn, reviewStates, type Application, type Papers } from './application'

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

/** The endpoints of an application. */
interface Endpoints<Data> {
  /** The endpoint for the present application. */
  url: string
  fields?: Plain
  method?: Method
  /**
   * Reads the application from the reply. Without a `status` there is none yet, but the reply may suggest values for
   * the form. Every reply about an application has a contract. A refusal without one is another error.
   */
  read: (reply: ServerReply<Data>) => Partial<Application>
  send: (papers: Papers) => Promise<ServerReply | undefined>
  /** Called when the server has accepted the application. */
  onSent?: () => void
}

/**
 * The user's application, for example as a merchant. A new one takes three steps. An earlier one can be read, and
 * corrected if it was refused.
 */
export function useApplication<Data>({ url, fields, method, read, send, onSent }: Endpoints<Data>) {
  const page = reactive({
    papers: blank,
    /** `undefined` if there is no application yet. */
    status: undefined as number | undefined,
    contract: '',
    step: steps.papers,
    /** The server's message if it didn't accept the application. Otherwise empty. */
    problem: '',
  })

  function show({ contract = '', status, type = 0, ...papers }: Partial<Application>) {
    page.contract = contract
    page.papers = { ...blank, ...papers, type: Number(type) }
    page.status = status === undefined ? undefined : Number(status)
  }
  const resource = useResource(url, fields, {
    method,
    once: true,
    onData: show,
    read(reply: ServerReply<Data>) {
      const found = read(reply)
      return reply.code === 1 || found.contract !== undefined ? found : undefined
    },
  })

  const isNew = computed(() => page.status === undefined)
  /** The user can only edit new and refused applications. */
  const isLocked = computed(() => !isNew.value && page.status !== reviewStates.refused)

  const { isBusy, submit } = useSubmit(async () => {
    const reply = await send(page.papers)
    if (!reply) return
    const isAccepted = reply.code === 1
    if (isNew.value) Object.assign(page, { step: steps.outcome, problem: isAccepted ? '' : reply.msg || '提交失败' })
    else if (!isAccepted) toast.fail(reply.msg || '修改失败')
    else toast.success('修改成功')
    if (!isAccepted) return
    onSent?.()
    // A corrected application has another state, as it is reviewed again.
    if (!isNew.value) await resource.load()
  })

  /** Continues after the form: new applications show the contract, corrected ones are sent. */
  function proceed() {
    const mistake = mistakeIn(page.papers)
    if (mistake) return toast.fail(mistake)
    if (!isNew.value) return submit()
    page.step = steps.contract
    scrollTo(0, 0)
  }

  return reactive({
    page,
    resource,
    isNew,
    isLocked,
    isReady: computed(() => isComplete(page.papers)),
    isBusy,
    proceed,
    submit,
  })
}

export type Applying = ReturnType<typeof useApplication>
