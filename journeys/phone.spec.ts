import { expect, test } from './support/app'
import { useBarePages } from './support/bare-pages'
import type { Phone } from './support/phone'

const document = 'user/document'

test('a window that is opened again comes to the front as it was, and the back key closes it', async ({ phone }) => {
  await phone.open('first', document, { title: '第一', cid: 5 })
  await phone.open('second', document, { title: '第二', cid: 200 })
  await expect(phone.page('second').getByRole('heading', { name: '第二' })).toBeVisible()

  const first = phone.page('first')
  await first.locator('h1').evaluate((title) => title.append('，已读'))
  await phone.open('first', document, { cid: 5, title: '第一' })
  expect(await phone.windows()).toEqual(['root', 'second', 'first'])
  await expect(first.getByRole('heading', { name: '第一，已读' })).toBeVisible()

  await phone.back()
  await phone.back()
  expect(await phone.windows()).toEqual(['root'])
  await expect(phone.frame('root', 'home').getByText('猜你喜欢').last()).toBeVisible()
})

test('a window that is opened again with other parameters shows the new content in front', async ({ phone }) => {
  await phone.open('details', document, { title: '电饭煲', cid: 5 })
  await phone.open('above', document, { title: '耳机', cid: 200 })
  await phone.open('details', document, { title: '耳机详情', cid: 200 })
  await expect(phone.page('details').getByRole('heading', { name: '耳机详情' })).toBeInViewport()
  await expect.poll(() => phone.windows()).toEqual(['root', 'above', 'details'])

  await phone.back()
  await expect(phone.page('above').getByRole('heading', { name: '耳机' })).toBeInViewport()
})

test('a long drag from the left edge closes a window, and a short one does not', async ({ phone }) => {
  await phone.open('help', document, { title: '帮助', cid: 5 })
  await expect(phone.page('help').getByRole('heading', { name: '帮助' })).toBeInViewport()

  await phone.swipe({ x: 8, y: 500 }, { x: 60, y: 500 }, 120)
  expect(await phone.windows()).toEqual(['root', 'help'])
  await phone.swipe({ x: 8, y: 500 }, { x: 300, y: 500 })
  expect(await phone.windows()).toEqual(['root'])
})

test("the browser's back button closes the window in front, and the app only if it is pressed twice on the home page", async ({
  phone,
  page,
}) => {
  await phone.started()
  await phone.frame('root', 'home').getByText('淘宝', { exact: true }).tap()
  await expect.poll(() => phone.windows()).toHaveLength(2)
  await phone.open('help', document, { title: '帮助', cid: 5 })
  await expect(phone.page('help').getByRole('heading', { name: '帮助' })).toBeInViewport()

  await page.goBack()
  await expect.poll(() => phone.windows()).toHaveLength(2)
  await page.goBack()
  await expect.poll(() => phone.windows()).toEqual(['root'])
  await page.goBack()
  await expect(phone.toast()).toHaveText('再按一次退出小鹿返利')
  expect(await phone.windows()).toEqual(['root'])
})

test("the browser's back button works without a finger, and in browsers that skip steps", async ({ phone, page }) => {
  await phone.started()
  await phone.frame('root', 'home').getByRole('button', { name: '淘宝', exact: true }).press('Enter')
  await expect.poll(() => phone.windows()).toHaveLength(2)
  await phone.open('help', document, { title: '帮助', cid: 5 })
  await expect(phone.page('help').getByRole('heading', { name: '帮助' })).toBeInViewport()

  await page.evaluate(() => history.go(-history.state.place))
  await expect.poll(() => phone.windows()).toHaveLength(2)
  await page.goBack()
  await expect.poll(() => phone.windows()).toEqual(['root'])
})

test('a tap reaches the page below a window that is still sliding out', async ({ phone }) => {
  await phone.open('below', document, { title: '下面', cid: 5 })
  await expect(phone.page('below').getByRole('heading', { name: '下面' })).toBeInViewport()
  const body = phone.page('below').locator('body')
  await body.evaluate((body) => body.addEventListener('click', () => body.classList.add('tapped')))
  await phone.open('above', document, { title: '上面', cid: 200 })
  await expect(phone.page('above').getByRole('heading', { name: '上面' })).toBeInViewport()

  await phone.back()
  await expect.poll(() => phone.windows()).toEqual(['root', 'below'])
  await body.tap({ position: { x: 370, y: 400 } })
  await expect(body).toHaveClass(/tapped/)
})

test('a page that opens over a video in landscape is as large as usual', async ({ phone }) => {
  await phone.open('video', 'activity/video-player')
  const rotate = phone.page('video').getByRole('button', { name: '横屏' })
  await rotate.tap()
  await phone.back()
  await rotate.tap()
  await phone.open('help', document, { title: '帮助', cid: 5 })
  const heading = phone.page('help').getByRole('heading', { name: '帮助' })
  await expect(heading).toBeInViewport()
  await expect(heading).toHaveCSS('font-size', '17px')
})

test('a tap counts right after a flick to the side that moves nothing', async ({ phone }) => {
  await phone.open('help', document, { title: '帮助', cid: 5 })
  const body = phone.page('help').locator('body')
  await body.evaluate((body) => body.addEventListener('click', () => body.classList.add('tapped')))
  await phone.swipe({ x: 200, y: 500 }, { x: 350, y: 500 })
  await phone.tapAt({ x: 200, y: 700 })
  await expect(body).toHaveClass(/tapped/)
})

test.describe('at a computer', () => {
  test.use({ hasTouch: false })

  test('the page in front has the keyboard focus', async ({ phone, page }) => {
    const inFront = () => page.evaluate(() => (window.document.activeElement as HTMLElement).dataset.window)
    for (const name of ['below', 'above']) {
      await phone.open(name, document, { title: name, cid: 5 })
      await expect.poll(inFront).toBe(name)
      await phone.page(name).locator('body').click()
    }
    await phone.back()
    await expect.poll(inFront).toBe('below')
  })
})

test('an unknown page opens no window, and a toast says so', async ({ phone }) => {
  await phone.document.evaluate(() => window.phone.open({ name: 'nothing', page: 'pelDonoVux/pelDopageVux' }))
  await expect(phone.toast()).toHaveText('页面暂未开放')
  expect(await phone.windows()).toEqual(['root'])
  expect(await phone.failures()).toMatchObject([{ page: 'pelDonoVux/pelDopageVux' }])
})

test('an error ends only the handler in which it occurs, and is reported', async ({ phone }) => {
  const home = phone.frame('root', 'home')
  const link = home.getByText('淘宝', { exact: true }).first()
  await link.evaluate((element: HTMLElement) => {
    const { stringify } = JSON
    JSON.stringify = () => {
      throw new Error('broken')
    }
    element.click()
    JSON.stringify = stringify
  })
  expect(await phone.failures()).toMatchObject([{ message: 'broken' }])
  await link.evaluate((element: HTMLElement) => element.click())
  await expect.poll(() => phone.windows()).toHaveLength(2)
})

test('the second of two quick taps does not count for the page that the first one has opened', async ({ phone }) => {
  await phone.started()
  await phone.tapTwice(phone.frame('root', 'home').getByText('淘宝', { exact: true }))
  await expect.poll(() => phone.windows()).toHaveLength(2)
  for (const name of ['below', 'above']) await phone.open(name, document, { title: name, cid: 5 })
  const title = (name: string) => phone.page(name).getByRole('heading', { name })
  await expect(title('above')).toBeInViewport()
  await phone.tapTwice(phone.page('above').getByRole('button', { name: '返回' }))
  await expect(title('below')).toBeInViewport()
  expect(await phone.windows()).toHaveLength(3)
})

test('a page that a tap has opened can be scrolled at once from the same point', async ({ phone }) => {
  await phone.started()
  const icon = phone.frame('root', 'home').getByText('淘宝', { exact: true })
  const { x, y } = (await icon.boundingBox())!
  await icon.tap()
  const page = phone.page('taobao')
  await expect(page.locator('.goods-card').first()).toBeAttached()
  await phone.swipe({ x: x + 10, y: y + 5 }, { x: x + 10, y: 20 })
  await expect.poll(() => page.locator('html').evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(0)
})

test.describe('pages', () => {
  // With animations, as some tests check what is visible while windows move.
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })
  test.beforeEach(({ page }) => useBarePages(page))

  /** The document of a page. Code that is evaluated there acts as the page's own code. */
  const inside = (phone: Phone, name: string, frame = '') => phone.frame(name, frame).locator('html')
  const heard = (phone: Phone, name: string, frame = '') =>
    inside(phone, name, frame).evaluate(() => window.heard.splice(0))

  test('call each other by name, answer only their opener, and get events while they are covered', async ({
    phone,
  }) => {
    for (const name of ['below', 'above']) {
      await phone.open(name, document)
      await inside(phone, name).evaluate(() => window.host.openFrame({ name: 'list', page: 'any' }))
      await inside(phone, name, 'list').evaluate(() => window.host.openFrame({ name: 'popup', page: 'any' }))
    }
    await expect.poll(() => heard(phone, 'below', 'list')).toEqual([['viewdisappear']])

    await inside(phone, 'above', 'popup').evaluate(() => {
      window.host.answer('chosen', 2)
      window.host.execScript('', 'list', 'inOwnWindow', [{ id: 1 }])
      window.host.execScript('below', 'list', 'inAnother', [])
      window.host.execScript('closed', 'list', 'nowhere', [])
      window.host.sendEvent('news')
    })
    expect(await heard(phone, 'above', 'list')).toEqual([['chosen', 2], ['inOwnWindow', { id: 1 }], ['news']])
    expect(await heard(phone, 'below', 'list')).toEqual([['inAnother'], ['news']])
    expect(await heard(phone, 'above')).toEqual([['news']])
  })

  test('get one answer from a page that they open, also from a frame of it, or none if it closes', async ({
    phone,
  }) => {
    await inside(phone, 'root').evaluate(() => {
      window.host.openWin({ name: 'picker', page: 'any' }, (answer) => window.heard.push(answer))
      window.host.openFrame({ name: 'popup', page: 'any' }, (answer) => window.heard.push(answer ?? 'none'))
      window.host.closeFrame('popup')
    })
    await inside(phone, 'picker').evaluate(() => window.host.openFrame({ name: 'list', page: 'any', isContent: true }))
    await inside(phone, 'picker', 'list').evaluate(() => {
      window.host.answer('address', { id: 3 })
      window.host.answer('address', { id: 4 })
      window.host.closeWin()
    })
    const told = await heard(phone, 'root')
    expect(told.filter((news) => !Array.isArray(news))).toEqual(['none', { name: 'address', payload: { id: 3 } }])
    expect(told).toContainEqual(['address', { id: 4 }])
  })

  test('keep their parameters when they reload, even if the opener has changed its own copy', async ({ phone }) => {
    await inside(phone, 'root').evaluate(() => {
      const pageParam = { id: 5 }
      window.host.openWin({ name: 'details', page: 'any', pageParam })
      pageParam.id = 6
    })
    const details = inside(phone, 'details')
    await details.evaluate(() => {
      window.pageParam = 'forgotten'
      setTimeout(() => window.host.reload())
    })
    await expect.poll(() => details.evaluate(() => window.pageParam)).toEqual({ id: 5 })
  })

  test('stay visible after closing their own window until the next one has opened', async ({ phone, page }) => {
    await phone.open('form', document)
    const isInSight = await inside(phone, 'form').evaluate(() => {
      window.host.openWin({ name: 'result', page: 'any' })
      window.host.closeWin()
      return window.frameElement!.checkVisibility({ visibilityProperty: true })
    })
    expect(isInSight).toBe(true)
    expect(await phone.windows()).toEqual(['root', 'result'])
    await expect(page.locator('[data-name=form]')).toHaveCount(0)
  })

  test('finish their work after the user has closed them, but open nothing any more', async ({ phone, page }) => {
    await phone.open('form', document)
    await inside(phone, 'form').evaluate(() => {
      const answer = new Promise<void>((come) => Object.assign(window.top!, { answerForm: come }))
      window.host.finish(answer)
      void answer.then(() => {
        window.host.openWin({ name: 'late', page: 'any' })
        window.host.sendEvent('saved')
      })
    })
    await phone.back()
    await expect.poll(() => phone.windows()).toEqual(['root'])
    const closed = page.locator('iframe.closed')
    await expect(closed).toHaveCount(1)
    await page.evaluate('answerForm()')
    await expect(closed).toHaveCount(0)
    expect(await heard(phone, 'root')).toContainEqual(['saved'])
    expect(await phone.windows()).toEqual(['root'])
  })

  test('finish their work even if their window closes after them', async ({ phone, page }) => {
    await phone.open('form', document)
    await inside(phone, 'form').evaluate(() => window.host.openFrame({ name: 'popup', page: 'any' }))
    await inside(phone, 'form', 'popup').evaluate(() => {
      // The timer stands for a call to the server: both end with the document.
      const answer = new Promise((come) => Object.assign(window.top!, { answerPopup: () => setTimeout(come) }))
      void window.host.finish(answer).then(() => window.host.sendEvent('saved'))
      window.host.closeFrame()
    })
    await phone.back()
    const closed = page.locator('[data-name=form]')
    await expect(closed).toBeHidden()
    await page.evaluate('answerPopup()')
    await expect(closed).toHaveCount(0)
    expect(await heard(phone, 'root')).toContainEqual(['saved'])
  })

  test('get no taps while a sheet of the phone slides in', async ({ phone, page }) => {
    await inside(phone, 'root').evaluate(() => void window.host.actionSheet({ buttons: ['拍照'] }))
    const tapped = await page.evaluate(async () => {
      await new Promise(requestAnimationFrame)
      const isComing = window.document.querySelector('.sheet-enter-active') !== null
      return isComing && window.document.elementFromPoint(200, 300)?.className
    })
    expect(tapped).toContain('shade')
  })

  test('get the events that were sent while they were starting', async ({ phone }) => {
    await inside(phone, 'root').evaluate(() => {
      window.host.openWin({ name: 'starting', page: 'any' })
      window.host.sendEvent('news', { id: 1 })
    })
    expect(await heard(phone, 'starting')).toEqual([['news', { id: 1 }]])
  })

  test('in a group start when they are first shown, and get the back key only while they are shown', async ({
    phone,
    page,
  }) => {
    await inside(phone, 'root').evaluate(() => {
      const frames = ['a', 'b', 'c'].map((name) => ({ name, page: 'any' }))
      window.host.openFrameGroup({ name: 'tabs', frames }, ({ name }) => window.heard.push(name))
    })
    const started = page.locator('[data-group=tabs] iframe')
    await inside(phone, 'root', 'a').evaluate(() => (window.takesBackKey = true))
    await expect(started).toHaveCount(1)

    await inside(phone, 'root').evaluate(() => window.host.setFrameGroupIndex('tabs', 1))
    await inside(phone, 'root', 'b').evaluate(() => {
      if (window.host.dragStart({ x: 300, toRight: false })) window.host.dragEnd(-200, 0)
    })
    expect(await heard(phone, 'root')).toEqual(['b', 'c'])
    await expect(started).toHaveCount(3)

    await phone.back()
    expect(await heard(phone, 'root', 'a')).toEqual([])
    await inside(phone, 'root').evaluate(() => window.host.setFrameGroupIndex('tabs', 0))
    await phone.back()
    expect(await heard(phone, 'root', 'a')).toEqual([['keyback']])
  })

  test('lie above those of a lower level that open later', async ({ phone }) => {
    await inside(phone, 'root').evaluate(() => {
      window.host.openFrame({ name: 'greeting', page: 'any', level: 1 })
      window.host.openFrame({ name: 'later', page: 'any' })
    })
    for (const frame of ['greeting', 'later'])
      await inside(phone, 'root', frame).evaluate(() => (window.takesBackKey = true))
    await phone.back()
    expect(await heard(phone, 'root', 'greeting')).toEqual([['keyback']])
    expect(await heard(phone, 'root', 'later')).toEqual([])
  })
})
