import { expect, it } from 'vitest'
import { byRoute } from './pages.ts'

it('refuses two pages of one route', () => {
  const files = ['goods', 'mall'].map((folder) => `src/${folder}/pages/goods/search.vue`)
  expect(() => byRoute(files)).toThrow(`Two pages have the route goods/search: ${files.join(' and ')}`)
})
