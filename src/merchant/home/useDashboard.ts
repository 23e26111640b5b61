import { computed, reactive } from 'vue'
import { on } from '@/engine/page'
import { openPage, pelDogetPushDotVux, refreshUser, useThing } from '@/core'
import { isOpen, type StoreKind } from '../store'
import { noFigures, type Figures } from './figures'
import type { Tool } from './tools'

/** How one of the merchant's shops does, kept fresh, and the ways to everything that can be done there. */
export function useDashboard() {
  const known = useThing<Figures>('Mall_Tenants/statistical', () => ({ shoptype: page.kind }), {
    start: 'call',
    isTold: true,
    onLook: countMessages,
  })
  const { load } = known

  const page = reactive({
    kind: 'mall' as StoreKind,
    figures: computed(() => known.thing ?? noFigures),
    /** Messages that the merchant hasn't read. */
    unread: 0,
    /** Whether the server has said anything: before that nobody knows what the merchant may do. */
    isKnown: computed(() => !known.footer.hasmore),
  })

  async function countMessages({ adminuser }: Figures) {
    page.unread = (await pelDogetPushDotVux(adminuser.id)) ?? page.unread
  }

  function switchStore() {
    page.kind = page.kind === 'mall' ? 'o2o' : 'mall'
    return load()
  }

  /** What screens want to know about the shop. */
  const store = computed(() => ({ storeType: page.kind, type: page.kind === 'mall' ? '1' : '0' }))

  function openTool({ route, window: name, label, title = label }: Tool) {
    if (page.isKnown && isOpen(page.kind, page.figures.manage)) openPage(route, { title, ...store.value }, { name })
  }

  // An order may have come in.
  on('userPushLogNum', load)
  // The merchant's screens read what their shops may do from the storage.
  void refreshUser()
  void load()
  return { page, store, load, switchStore, openTool }
}
