import { computed, reactive } from 'vue'
import { callServer, uid } from '@/core'
import { toast, useSubmit, type PageStand } from '@/kit'
import { askForApplication, isCompany, isComplete, mistakeIn, stands, type Papers } from './application'

const blank: Papers = {
  ...{ id: '', type: 0, name: '', mobile: '', cardid: '', company_name: '' },
  ...{ positive_card_img: '', back_card_img: '', hoid_card_img: '', license_img: '' },
}

export const steps = { papers: 0, contract: 1, outcome: 2 }

/** The user's wish to sell in the mall: a new one in three steps, or one that waits, is through or can be corrected. */
export function useApplication() {
  const page = reactive({
    stand: 'loading' as PageStand,
    papers: blank,
    /** Nothing as long as there is no application. */
    status: undefined as number | undefined,
    contract: '',
    step: steps.papers,
    /** Why it was turned down at once; empty when it wasn't. */
    problem: '',
  })

  async function load() {
    const reply = await askForApplication()
    page.stand = reply ? 'known' : 'silent'
    if (!reply) return
    const { contract = '', status, ...papers } = reply.data
    page.contract = contract
    if (reply.code !== 1) return
    page.papers = { ...blank, ...papers, type: Number(papers.type) }
    page.status = Number(status)
  }

  const isNew = computed(() => page.status === undefined)
  /** Only the first and a refused one are still in the user's hands. */
  const isLocked = computed(() => !isNew.value && page.status !== stands.refused)

  function fields() {
    const { id, type, name, mobile, cardid, company_name, license_img, ...pictures } = page.papers
    const { positive_card_img, back_card_img, hoid_card_img } = pictures
    return {
      ...{ id, uid: uid(), type, name, mobile, cardid, company_name, positive_card_img, back_card_img, hoid_card_img },
      license_img: isCompany(page.papers) ? license_img : '',
    }
  }

  const { isBusy, submit } = useSubmit(async () => {
    const reply = await callServer('mall_tenants', fields())
    if (!reply) return
    const isGood = reply.code === 1
    if (isNew.value)
      return void Object.assign(page, { step: steps.outcome, problem: isGood ? '' : reply.msg || '提交失败' })
    if (!isGood) return toast.fail(reply.msg || '修改失败')
    toast.success('修改成功')
    // It is being reviewed again.
    await load()
  })

  /** The papers are filled in: a new application goes on to the contract, a corrected one is sent. */
  function proceed() {
    const mistake = mistakeIn(page.papers)
    if (mistake) return toast.fail(mistake)
    if (!isNew.value) return submit()
    page.step = steps.contract
    scrollTo(0, 0)
  }

  void load()
  return { page, isNew, isLocked, isReady: computed(() => isComplete(page.papers)), isBusy, load, proceed, submit }
}
