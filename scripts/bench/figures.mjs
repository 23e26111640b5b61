import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { openPlainBrowser } from './plain-browser.mjs'

const start = { name: 'start', page: 'pelDobenchVux/pelDostartVux', animation: 'none' }

/** Runs at the start of every document. */
export function watchPaint() {
  /** Calls `find` in each frame until it returns something, for at most 10 seconds. */
  window.until = async (find) => {
    const end = performance.now() + 10_000
    for (;;) {
      const found = find()
      if (found) return found
      if (performance.now() > end) throw new Error('It took too long')
      await new Promise(requestAnimationFrame)
    }
  }
  /** Presses an element, and resolves when a finger would be lifted. */
  window.touch = (element) => {
    element.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, isPrimary: true }))
    return new Promise((up) => setTimeout(up, 70 + Math.random() * 16))
  }
  /** Resolves with the time at which a page was first painted. */
  window.paintedAt = (page) =>
    new Promise((resolve) =>
      new page.PerformanceObserver((list) => {
        const [paint] = list.getEntriesByName('first-contentful-paint')
        if (paint) resolve(page.performance.timeOrigin + paint.startTime)
      }).observe({ type: 'paint', buffered: true }),
    )
  // The document measures the start itself, because calls from outside would slow it down.
  if (window !== top) return
  window.start = {}
  const home = () => document.querySelector('iframe[data-window="root"]:not([data-frame=""])')?.contentWindow
  const goods = () => home()?.document.querySelector('.goods-card h3')?.textContent.trim()
  addEventListener('DOMContentLoaded', async () => {
    if (!document.querySelector('#phone')) return
    const page = await window.until(home)
    void window.paintedAt(page).then((time) => (window.start.painted = time - performance.timeOrigin))
    await window.until(goods)
    await new Promise(requestAnimationFrame)
    window.start.goods = performance.now()
  })
}

/** Waits until the phone has its spare pages again, so that all runs start in the same state. */
const rest = (page) =>
  page.evaluate(async () => {
    const spares = () => [...document.querySelectorAll('.shelf iframe')]
    await window.until(() => spares().length === 2 && spares().every(({ contentWindow }) => contentWindow.startPage))
  })

/** Taps the button that opens the goods cards. Returns the milliseconds until they were painted. */
const openCards = (page) =>
  page.evaluate(async () => {
    const button = document.querySelector('iframe[data-window=start]').contentDocument.querySelector('button')
    await window.touch(button)
    const tapped = performance.timeOrigin + performance.now()
    button.click()
    const { contentWindow } = [...document.querySelectorAll('iframe[data-window^=bench-]')].at(-1)
    return (await window.paintedAt(contentWindow)) - tapped
  })

/** Presses the back key until the window `last` is in front. */
const closeAll = (page, last = 'root') =>
  page.evaluate(
    (last) =>
      window.until(() => {
        if (window.phone.windows().at(-1) === last) return true
        window.phone.back()
      }),
    last,
  )

/** Opens `count` windows at once, and measures the last one. There are spare pages for two of them. */
async function openLast(page, count) {
  await page.evaluate((start) => void window.phone.open(start), start)
  await rest(page)
  for (let i = 1; i < count; i++) await openCards(page)
  const time = await openCards(page)
  await closeAll(page, start.name)
  return time
}

async function openApp(page, figure) {
  await rest(page)
  return startApp(page, figure)
}

/** Starts the app for the first time on a phone. */
async function openAppFirst(page) {
  await settle(page)
  return startApp(page)
}

const elsewhere = '/image/icon/app.png'

/** Clears the phone's storage, and stores only the user's consent and the session. */
export async function settle(page, session = {}) {
  await page.open(elsewhere)
  await page.evaluate(
    async (stored) => {
      localStorage.clear()
      for (const { name } of await indexedDB.databases())
        await new Promise((done) => (indexedDB.deleteDatabase(name).onsuccess = done))
      Object.assign(localStorage, stored)
    },
    { 'preference:showGuide': 'true', 'panel:settings': '{"permission":"granted"}', ...session },
  )
}

const pause = (time) => new Promise((over) => setTimeout(over, time))

/** Starts the app. Leaves the former one before, so that closing it isn't measured. */
async function startApp(page, figure = 'painted') {
  await page.open(elsewhere)
  await pause(500)
  await page.open('/')
  await pause(2500)
  return page.evaluate((figure) => window.until(() => window.start[figure]), figure)
}

let taps = 0

/** Taps goods on the home page and waits for their details. Takes other goods each time, as repeated taps are ignored. */
async function openGoods(page) {
  await rest(page)
  const time = await page.evaluate(async (place) => {
    const { contentDocument: home } = await window.until(() => document.querySelector('iframe[data-frame="home"]'))
    await window.until(() => home.querySelector('.goods-card'))
    const cards = home.querySelectorAll('.goods-card')
    const card = cards[place % cards.length]
    await window.touch(card)
    const start = performance.timeOrigin + performance.now()
    card.click()
    const find = () => document.querySelector('iframe[data-window^="goods-details"]')?.contentWindow
    await window.until(() => find()?.document.querySelector('h1'))
    return (await window.paintedAt(find())) - start
  }, taps++)
  await closeAll(page)
  return time
}

/** Scrolls through a thousand goods. Returns the longest frame. */
async function scrollGoods(page) {
  await rest(page)
  const longest = await page.evaluate(async () => {
    const name = `bench-${performance.now()}`
    window.phone.open({ name, page: 'pelDobenchVux/pelDogoodsVux', animation: 'none' })
    const { contentWindow } = document.querySelector(`iframe[data-window="${name}"]`)
    await window.until(() => contentWindow.scrollThrough)
    await new Promise((settled) => setTimeout(settled, 500))
    return contentWindow.scrollThrough()
  })
  await closeAll(page)
  return longest
}

/** Searches for goods. Returns the time from the server's reply until they were painted. */
async function showResults(page) {
  await rest(page)
  const time = await page.evaluate(async () => {
    const name = `search-${performance.now()}`
    window.phone.open({
      name,
      page: 'pelDogoodsVux/pelDosearchVux',
      pageParam: { wd: '耳机' },
      animation: 'none',
    })
    const { contentWindow: search } = document.querySelector(`iframe[data-window="${name}"]`)
    await window.until(() => search.document.querySelector('.goods-card h3')?.textContent.trim())
    await new Promise(requestAnimationFrame)
    const painted = search.performance.now()
    const reply = search.performance.getEntriesByType('resource').find(({ name }) => name.includes('goods_list'))
    return painted - reply.responseEnd
  })
  await closeAll(page)
  return time
}

/** Opens a frame group. Returns the time until the list of its first page is there. */
async function openFavourites(page) {
  await rest(page)
  const time = await page.evaluate(async () => {
    const start = performance.now()
    const name = `favourites-${start}`
    window.phone.open({ name, page: 'pelDouserVux/pelDocollect-edit-winVux', animation: 'none' })
    const first = () => document.querySelector(`iframe[data-window="${name}"]:not([data-frame=""])`)?.contentDocument
    // Nothing has been saved yet, and the list says so once it has come.
    await window.until(() => first()?.querySelector('.whole'))
    await new Promise(requestAnimationFrame)
    return performance.now() - start
  })
  await closeAll(page)
  return time
}

/** Measured many times, at full speed and four times slower. `run` gets the phone and returns milliseconds. */
export const times = [
  { title: 'A window with 40 goods cards, from the tap on', goals: [16, 45], run: (page) => openLast(page, 1) },
  { title: 'The same in a new page', run: (page) => openLast(page, 3) },
  { title: 'The details of goods, from the tap on their card', goals: [100], run: openGoods },
  { title: 'Results of a search, from the reply of the server', goals: [100], run: showResults },
  {
    title: 'The favourites, until their first list is there',
    goals: [150, 350],
    account: '13800000001',
    run: openFavourites,
  },
  { title: 'The longest frame while 1,000 goods scroll by', goals: [50, 50], run: scrollGoods },
  { title: 'The app, until its home page is painted', goals: [90, 400], run: openApp },
  { title: 'The same, until its first goods are there', goals: [150, 600], run: (page) => openApp(page, 'goods') },
  { title: 'Its first start on a phone', run: openAppFirst },
]

/** Opens `count` windows with cards, one after the other. */
const fill = (browser, count) =>
  browser.evaluate(
    async (start, count) => {
      const rest = (time) => new Promise((over) => setTimeout(over, time))
      while (!window.phone?.open) await rest(100)
      window.phone.open(start)
      await rest(2000)
      for (let i = 0; i < count; i++) {
        document.querySelector('iframe[data-window=start]').contentDocument.querySelector('button').click()
        await rest(700)
      }
      await rest(1500)
    },
    start,
    count,
  )

async function memoryOfWindow({ url }) {
  const count = 30
  const browser = await openPlainBrowser(url)
  try {
    await browser.open('/')
    // The first windows load what all of them share.
    await fill(browser, 4)
    const before = await browser.memory()
    await fill(browser, count)
    return `${(((await browser.memory()) - before) / 1024 / count).toFixed(1)} MB`
  } finally {
    await browser.close()
  }
}

async function codeOfEveryPage({ folder }) {
  const html = readFileSync(`${folder}/page.html`, 'utf8')
  const files = [...html.matchAll(/"(\/code\/[^"]+)"/g)].map(([, file]) => readFileSync(folder + file))
  const size = (pack) => `${Math.round(files.reduce((sum, file) => sum + pack(file).length, 0) / 1024)} KB`
  return `${size((file) => file)}, ${size(gzipSync)} compressed`
}

/** Measured once. `run` returns a text. */
export const facts = [
  { title: 'Memory of an open window (goal: 1 MB)', run: memoryOfWindow },
  { title: 'Code that every page loads', run: codeOfEveryPage },
]
