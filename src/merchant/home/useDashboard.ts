import { computed, reactive, ref } from 'vue'
import { on } from '@/engine/page'
import { isUnknown, openPage, pelDogetPushDotVux, refreshUser, useResource } from '@/core'
import { requireShop, type StoreKind } from '../store'
import { noFigures, type Figures } from './figures'
import type { Tool } from './tools'

/** The merchant centre: the figures of one of the merchant's shops, and the tools for it. */
export function useDashboard() {
  const figuresOf = (shoptype: StoreKind) =>
    useResource<Figures>(
      'Mall_Tenants/statistical',
      { shoptype },
      { start: 'call', isTold: true, onData: countMessages },
    )
  const shops = { mall: figuresOf('mall'), o2o: figuresOf('o2o') }
  const kind = ref<StoreKind>('mall')
  const shop = computed(() => shops[kind.value])
  const load = () => shop.value.load()

  const page = reactive({
    kind,
    figures: computed(() => shop.value.data ?? noFigures),
    /** The number of unread messages. */
    unread: 0,
    /** Whether the server has answered. Before that the page doesn't know what the merchant may do. */
    isKnown: computed(() => !isUnknown(shop.value)),
  })

  async function countMessages({ adminuser }: Figures) {
    page.unread = (await pelDogetPushDotVux(adminuser.id)) ?? page.unread
  }

  function switchStore() {
    kind.value = kind.value === 'mall' ? 'o2o' : 'mall'
    return load()
  }

  /** The parameters for pages about the shop. */
  const store = computed(() => ({ storeType: page.kind, type: page.kind === 'mall' ? '1' : '0' }))

  function openTool({ route, window: name, label, title = label }: Tool) {
    if (page.isKnown && requireShop(page.kind, page.figures.manage))
      openPage(route, { title, ...store.value }, { name })
  }

  // A new message may be about a new order.
  on('userPushLogNum', load)
  // The pages read the settings of the shops from the stored user.
  void refreshUser()
  void load()
  return { page, store, load, switchStore, openTool }
}
