/*
 * Bundles the sanitiser with Vite in memory, loads it into an empty page, and compares its output
 * with the expected markup for a list of snippets. No app or office is needed, so the plain
 * Playwright test is used.
 */
import { expect, test } from '@playwright/test'
import { build, type Rolldown } from 'vite'

/* The sanitiser relies on how browsers read markup, so it is tested in a real one. */

const harmless = [
  '<p>一<br><b>二</b></p>',
  '<a href="https://a.example/?a=1">看</a>',
  '<img src="data/a.png" alt="茶">',
  // Escaped tags are text.
  '&lt;img src=x onerror=alert(1)&gt;',
]

/**
 * Pairs of input and expected output. A script goes together with its content, while a form loses
 * its tags and keeps its text.
 */
const cleaned = [
  ['<script>alert(1)</script>一<b onclick="alert(1)">二</b>', '一<b>二</b>'],
  ['<img src="https://a.example/a.png" onerror="alert(1)">', '<img src="https://a.example/a.png" alt="">'],
  ['<a href="javascript:alert(1)">看</a>', '<a>看</a>'],
  ['<a href=" java&#10;script:alert(1)">看</a>', '<a>看</a>'],
  ['<a href="weixin://x">看</a>', '<a>看</a>'],
  ['<svg><a xlink:href="javascript:alert(1)"><text>看</text></a></svg>一', '一'],
  ['<iframe src="https://a.example"></iframe><form><input>名</form><style>*{}</style>', '名'],
  [
    '<p style="color: red; position: fixed; background: url(x)" class="x" id="y">一</p>',
    '<p style="color: red">一</p>',
  ],
]

test('markup from the server keeps its styles, and loses everything that could run', async ({ page }) => {
  // The `iife` format puts the exports on a global called `markup`, which the call in the page
  // relies on.
  const lib = { entry: 'src/kit/rich-text/sanitize.ts', name: 'markup', formats: ['iife' as const] }
  const [bundle] = (await build({
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    build: { write: false, lib },
  })) as Rolldown.RolldownOutput[]
  await page.addScriptTag({ content: bundle.output[0].code })
  // `JSON.stringify` turns the snippet into a string literal, so its quotes survive. Soft checks
  // let the remaining snippets run after a mismatch, and the snippet itself labels the failure.
  for (const [html, clean] of [...harmless.map((html) => [html, html]), ...cleaned])
    expect.soft(await page.evaluate(`markup.sanitize(${JSON.stringify(html)})`), html).toBe(clean)
})
