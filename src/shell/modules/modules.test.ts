import { createApp, h, nextTick, type App } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { PageModule } from '@/core'
import { fakeServer, type ServerCall } from '@/core/testing'
import { storage } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import BottomBar from './BottomBar.vue'
import { hostModules } from './host'
import ModelCommon from './ModelCommon.vue'

let app: App | undefined

let calls: ServerCall[]

beforeEach(() => {
  fakePhone()
  calls = fakeServer({})
  Element.prototype.animate ??= vi.fn()
})
afterEach(() => app?.unmount())

/** A design as the server sends it: parts that a module doesn't need may be missing. */
const design = (...modules: object[]) => modules as PageModule[]

function draw(modules: PageModule[]) {
  document.body.innerHTML = '<div id="app"></div>'
  app?.unmount()
  app = createApp({
    setup() {
      hostModules()
      return () => [h(ModelCommon, { design: modules }), h(BottomBar, { shown: true, class: 'own' }, () => '登录')]
    },
  })
  app.mount('#app')
  return document.body
}

it('skips a module that lacks its data, and draws the others', async () => {
  const page = draw(
    design(
      { moduleName: 'Goodsgroom' },
      { moduleName: 'CustomTwo', private: null, dataset: [null] },
      { moduleName: 'ListData', private: { dataList: 4 } },
      { moduleName: 'NoSuchKind' },
      { moduleName: 'Listtool', dataset: [{ text: '帮助中心' }] },
    ),
  )
  await vi.waitFor(() => expect(page.textContent).toContain('帮助中心'))
})

it('marks only the tab that was tapped', async () => {
  const tabs = ['穿搭', '家里', '尝鲜'].map((name) => ({ name, list: [] }))
  const page = draw(design({ moduleName: 'LunboCateThree', dataset: tabs }))
  const buttons = [...page.querySelectorAll('nav button')] as HTMLElement[]
  const marked = () => buttons.map((button) => button.classList.contains('on'))
  expect(marked()).toEqual([true, false, false])
  buttons[2].click()
  await nextTick()
  expect(marked()).toEqual([false, false, true])
})

it('puts the bars above each other, without a gap for closed ones', async () => {
  const prompt = (content: string) => ({ moduleName: 'Prompt', private: { content } })
  const modules = design(prompt('一'), { moduleName: 'Space' }, prompt('二'))
  const bottoms = (page: HTMLElement) =>
    [...page.querySelectorAll<HTMLElement>('.bottom-bar')]
      .filter((bar) => bar.style.display !== 'none')
      .map((bar) => bar.style.bottom)

  const page = draw(modules)
  await nextTick()
  expect(bottoms(page)).toEqual(['0.35rem', '1.85rem', '3.35rem'])

  page.querySelector<HTMLElement>('[aria-label=关闭]')!.click()
  await nextTick()
  expect(bottoms(page)).toEqual(['0.35rem', '1.85rem'])
  expect(storage.get('Prompt')).toBe('0,')

  // The bar stays closed when the page is drawn again.
  const again = draw(modules)
  await nextTick()
  expect(bottoms(again)).toEqual(['0.35rem', '1.85rem'])
})

const source = (parameter: object) => ({ private: { dataList: 0, goodsdata: { parameter: [parameter] } } })

it('loads goods again if the answer was lost', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  draw(design({ moduleName: 'TimedRobbery', ...source({ specialtype: 'fastBuy' }) }))
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  await vi.advanceTimersByTimeAsync(2000)
  expect(calls).toHaveLength(2)
  vi.useRealTimers()
})

it('lists goods below a short page, and sends the place of the user for local shops', async () => {
  storage.set('lng', 120.2)
  storage.set('cityName', '杭州')
  draw(design({ moduleName: 'ListData', ...source({ apitype: 'o2o', attr: 'G' }) }))
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  expect(calls[0]).toMatchObject({
    endpoint: 'mall_goods_list/index',
    fields: { apitype: 'o2o', attr: 'G', page: '1', pageSize: '10', lng: '120.2', lat: '', city: '杭州' },
  })
})
