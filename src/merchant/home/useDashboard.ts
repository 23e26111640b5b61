import { computed, reactive } from 'vue'
import { on } from '@/engine/page'
import { askFully, isBusy, keepFresh, latest, openPage, patiently, pelDogetPushDotVux, refreshUser } from '@/core'
import { toast } from '@/kit'
import { isOpen, type StoreKind } from '../store'
import { noFigures, type Figures } from './figures'
import type { Tool } from './tools'

/** How one of the merchant's shops does, kept fresh, and the ways to everything that can be done there. */
export function useDashboard() {
  const page = reactive({
    kind: 'mall' as StoreKind,
    figures: noFigures,
    /** Messages that the merchant hasn't read. */
    unread: 0,
    /** Whether the server has said anything: before that nobody knows what the merchant may do. */
    isKnown: false,
  })

  // After a quick switch the figures of the other shop may still be on their way.
  const figuresOf = latest((shoptype: StoreKind) => askFully<Figures>('Mall_Tenants/statistical', { shoptype }))

  async function load() {
    const reply = await figuresOf(page.kind)
    if (reply && reply.code !== 1) toast.fail(reply.msg)
    if (!reply || isBusy(reply)) return void tryAgain()
    page.isKnown = true
    if (reply.code !== 1) return
    page.figures = reply.data
    page.unread = (await pelDogetPushDotVux(reply.data.adminuser.id)) ?? page.unread
  }

  const tryAgain = patiently(() => page.isKnown || load())

  function switchStore() {
    page.kind = page.kind === 'mall' ? 'o2o' : 'mall'
    return load()
  }

  /** What screens want to know about the shop. */
  const store = computed(() => ({ storeType: page.kind, type: page.kind === 'mall' ? '1' : '0' }))

  function openTool({ route, window: name, label, title = label }: Tool) {
    if (page.isKnown && isOpen(page.kind, page.figures.manage)) openPage(route, { title, ...store.value }, { name })
  }

  keepFresh(load)
  // An order may have come in.
  on('userPushLogNum', load)
  // The merchant's screens read what their shops may do from the storage.
  void refreshUser()
  void load()
  return { page, store, load, switchStore, openTool }
}
