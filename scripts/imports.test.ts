import { resolve } from 'node:path'
import { ESLint } from 'eslint'
import { expect, test } from 'vitest'

const linter = new ESLint()

async function isRefused(file: string, from: string) {
  const code = `import { x } from '${from}'\nx()\n`
  const [{ messages }] = await linter.lintText(
    file.endsWith('.vue') ? `<script setup lang="ts">\n${code}</script>` : code,
    {
      filePath: resolve('src', file),
    },
  )
  return messages.some(({ ruleId }) => ruleId === 'app/imports')
}

test.each([
  ['upwards', 'core/request.ts', '@/kit'],
  ['upwards out of the engine', 'engine/page/h.ts', '../../core'],
  ['upwards into the parts', 'kit/popup/shell.vue', '@/goods'],
  ['the inside of another part', 'shell/pages/index/home.vue', '@/goods/cards'],
  ['the inside of the engine', 'goods/cards.ts', '@/engine/page/events'],
  ['the phone', 'core/request.ts', '@/engine/phone/phone'],
  ['the phone, from the page side', 'engine/page/h.ts', '../phone/phone'],
  ['the page side, from the phone', 'engine/phone/phone.ts', '../page'],
  ['a page', 'goods/pages/goods/search.vue', './details.vue'],
  ['the back office', 'core/request.ts', '../../backoffice/office'],
  ['a screen, from what every page loads', 'page.ts', '@/goods'],
  ['a part of the back office, from what all share', '../backoffice/trade/moves.ts', '../live/hints.ts'],
  ['the past, from a part', '../backoffice/live/lives.ts', '../past/index.ts'],
  ['what partners show, from their services', '../backoffice/partners/payment.ts', './sites/index.ts'],
])('refuses to import %s', async (_, file, from) => expect(await isRefused(file, from)).toBe(true))

test.each([
  ['goods/pages/goods/search.vue', '@/kit'],
  ['goods/pages/goods/search.vue', '../../cards'],
  ['goods/pages/goods/search.vue', '@/orders'],
  ['core/request.ts', '@/engine/page'],
  ['core/payment.ts', '@/engine/partners/types'],
  ['engine/phone/phone.ts', '../contract'],
  ['engine/phone/phone.ts', '../device/clipboard'],
  ['page.ts', '@/engine/page/runtime'],
  ['core/request.ts', '@config'],
  ['../backoffice/live/hints.ts', '../trade/happenings.ts'],
  ['../backoffice/past/index.ts', '../live/past.ts'],
])('%s may import %s', async (file, from) => expect(await isRefused(file, from)).toBe(false))
