import { computed, reactive, ref } from 'vue'
import { on } from '@/engine/page'
import { isUnknown, openPage, pelDogetPushDotVux, refreshUser, useResource } from '@/core'
import { isOpen, type StoreKind } from '../store'
import { noFigures, type Figures } from './figures'
import type { Tool } from './tools'

/** How one of the merchant's shops does, kept fresh, and the ways to everything that can be done there. */
export function useDashboard() {
  const figuresOf = (shoptype: StoreKind) =>
    useResource<Figures>(
      'Mall_Tenants/statistical',
      { shoptype },
      { start: 'call', isTold: true, onLook: countMessages },
    )
  const shops = { mall: figuresOf('mall'), o2o: figuresOf('o2o') }
  const kind = ref<StoreKind>('mall')
  const shop = computed(() => shops[kind.value])
  const load = () => shop.value.load()

  const page = reactive({
    kind,
    figures: computed(() => shop.value.data ?? noFigures),
    /** Messages that the merchant hasn't read. */
    unread: 0,
    /** Whether the server has said anything: before that nobody knows what the merchant may do. */
    isKnown: computed(() => !isUnknown(shop.value)),
  })

  async function countMessages({ adminuser }: Figures) {
    page.unread = (await pelDogetPushDotVux(adminuser.id)) ?? page.unread
  }

  function switchStore() {
    kind.value = kind.value === 'mall' ? 'o2o' : 'mall'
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
