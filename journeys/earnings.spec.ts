/*
 * Checks the pages about money: withdrawals, estimated earnings, bills and the team. Users, orders
 * and payments are prepared in the back office, and the tests then compare the figures on
 * different pages with one another or with the back office. Nearly every journey begins in
 * `personalCentre`, whose frame stays open below the other windows, so figures there can be
 * checked again after going back. The back office counts in hundredths, the pages in yuan. Groups
 * that need other data choose another account.
 */
import type { Locator } from '@playwright/test'
import {
  allUsers,
  balance,
  binding,
  bookOrder,
  goodsOn,
  move,
  payAtCounter,
  userByMobile,
} from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { typePassword } from './support/buying'
import type { Phone } from './support/phone'

const account = '13800000001'

test.use({ account })

// Otherwise popups and notices would cover the pages.
test.beforeEach(({ office }) => {
  binding(office).phone_wx = 0
  // Applies to all users, because the groups below switch to other accounts.
  for (const user of allUsers(office)) user.push = ''
})

async function personalCentre(phone: Phone) {
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  return phone.frame('root', 'user')
}

test.describe('a withdrawal', () => {
  test('reduces the balance on all pages at once', async ({ phone, office }) => {
    const centre = await personalCentre(phone)
    await centre.getByText('去提现').tap()
    const page = phone.page('withdrawal')
    const amount = page.getByPlaceholder('最小提现金额1元')
    const available = page.getByText('可提现金额：')
    // The text has the form `可提现金额：￥123.45`, so the amount is what follows the sign.
    const before = Number((await available.textContent())!.split('￥')[1])
    await amount.fill('99999')
    // An amount above the balance is lowered to the balance.
    await expect(amount).toHaveValue(String(before))
    // Only two decimals count: 30.109 becomes 30.10, which is the amount the following checks
    // expect.
    await amount.fill('30.109')
    // The double tap imitates an impatient user. It must lead to a single request, which is
    // counted below.
    await page.getByText('申请提现').dblclick()
    await typePassword(page)

    await expect(page.getByText('申请成功')).toBeVisible()
    // Subtracting decimals can leave a tail, as 0.3 - 0.1 gives 0.19999999999999998. Rounding to
    // hundredths gives the text that the page shows.
    const left = String(Math.round((before - 30.1) * 100) / 100)
    await expect(available).toHaveText(`可提现金额：￥${left}`)
    await expect(page.getByText('不可申请提现')).toBeVisible()
    expect(office.calls.filter(({ endpoint }) => endpoint === 'user_extract/index')).toHaveLength(1)

    await page.getByText('提现明细').tap()
    await phone.frame('withdraw-list', 'pelDowithdraw-list-frameVux').getByText('审核中').tap()
    await expect(phone.page('withdraw-details').getByText('-30.1')).toBeVisible()
    // Closes the details, the list and the withdrawal page, in this order, until the personal
    // centre is in front.
    for (let i = 0; i < 3; i++) await phone.back()

    // The centre was never reopened, so the new balance must have reached it while it was covered.
    await expect(centre.getByText(left)).toBeVisible()
    await centre.getByText('可提现金额').tap()
    const wallet = phone.page('my-wallet')
    await expect(wallet.getByText(left)).toBeVisible()
    await expect(wallet.getByText('已申请')).toBeVisible()
  })

  test('needs a bound Alipay account and a pay password', async ({ phone, office }) => {
    const user = userByMobile(office, account)!
    // The account normally has all three. They are cleared before the centre opens, so that the
    // app finds neither an account to pay to nor a password.
    Object.assign(user, { alipay: '', realName: '', payPassword: '' })
    await (await personalCentre(phone)).getByText('去提现').tap()
    const page = phone.page('withdrawal')
    await page.getByPlaceholder('最小提现金额1元').fill('5')
    await page.getByText('请先绑定支付宝').tap()

    const form = phone.frame('bindAlipayAccount', 'pelDozfb-bindVux')
    await form.getByPlaceholder('请输入支付宝账号或手机号').fill('yizhou@example.com')
    await form.getByPlaceholder('请输入真实姓名').fill('林一舟')
    await form.getByText('发送验证码').tap()
    await form.getByPlaceholder('请输入验证码').fill(await phone.smsCode(account))
    await form.getByText('提交').tap()

    await expect(page.getByText('yizhou@example.com')).toBeVisible()
    // The form must close by itself and lead back to the withdrawal, which then shows the new
    // account.
    await expect.poll(() => phone.windows()).toEqual(['root', 'withdrawal'])
    await page.getByText('申请提现').tap()
    // With Alipay bound, the missing password is the next obstacle, so the app opens the page to
    // set one instead of asking for it.
    await expect.poll(() => phone.windows()).toContain('pay-password')
  })

  test('whose answer got lost shows no success, and is made only once if the user repeats it', async ({
    phone,
    office,
  }) => {
    const user = userByMobile(office, account)!
    const before = balance(office, user)
    await phone.document.route(/user_extract\/index/, async (route) => {
      // The server carries out the withdrawal before the answer is dropped. The app can't tell
      // this from a request that never arrived.
      await route.fetch()
      await route.abort()
    })
    await (await personalCentre(phone)).getByText('去提现').tap()
    const page = phone.page('withdrawal')
    // Three thousand hundredths are the 30 yuan typed below. The locator is reused after both
    // attempts, as the amount must be the same each time.
    const left = page.getByText(`可提现金额：￥${(before - 3000) / 100}`)
    await page.getByPlaceholder('最小提现金额1元').fill('30')
    await page.getByText('申请提现').tap()
    await typePassword(page)
    await expect(phone.toast()).toHaveText('网络不给力，请稍后重试')
    // The page shows the reduced balance although the request seemed to fail, so it must have
    // fetched the balance again.
    await expect(left).toBeVisible()
    await expect(page.getByText('申请成功')).toHaveCount(0)

    await phone.document.unroute(/user_extract\/index/)
    await page.getByText('申请提现').tap()
    await typePassword(page)
    // The repeated attempt reports success, but the balance falls by 3000 in total and not by
    // 6000.
    await expect(page.getByText('申请成功')).toBeVisible()
    await expect(left).toBeVisible()
    expect(balance(office, user)).toBe(before - 3000)
  })
})

test.describe('figures', () => {
  test.use({ account: '13800000002' })

  /** The amount in the text of an element. */
  const amountAt = async (element: Locator) => Number((await element.textContent())!.replace(/[^\d.]/g, ''))

  test('for the same money are equal on all pages', async ({ phone, office }) => {
    const fan = userByMobile(office, '13800000003')!
    // An order by a fan gives the user an estimate for today. It has to be booked before the
    // centre loads its figures.
    bookOrder(office, fan, goodsOn('jd')[0], '88001')
    const centre = await personalCentre(phone)
    // An enclosing section matches the text too and comes first in the document, so the last match
    // is the one closest to the figures.
    const cash = centre.locator('section', { hasText: '可提现金额' }).last()
    await expect(cash.getByText('今日预估')).toBeVisible()
    const money = await amountAt(cash.locator('strong'))
    const today = await amountAt(cash.locator('dd').first())
    // If today's figure were zero, the comparisons below would prove little, because empty pages
    // would agree as well.
    expect(today).toBeGreaterThan(0)

    await centre.getByText('业绩报表').tap()
    const report = phone.page('earnings-statement')
    await expect(report.locator('.balance-card strong')).toHaveText(String(money))
    await expect(report.locator('.balance-card dd').first()).toHaveText(`￥${today}`)
    const estimates = report.getByRole('button', { name: '预估收入' }).locator('strong')
    // Until the figures arrive, the text has no digits, and `amountAt` would turn the empty rest
    // into 0.
    await expect(estimates.first()).not.toHaveText('计算中')
    const [own, team] = [await amountAt(estimates.first()), await amountAt(estimates.last())]
    // The user's own estimate and that of the team must add up to today's total. Both sides are
    // compared in whole hundredths, which keeps rounding errors of decimals out.
    expect(Math.round((own + team) * 100)).toBe(Math.round(today * 100))
    await phone.back()

    await centre.getByText('我的收益').tap()
    const income = phone.page('my-income')
    // Each entry holds the number in the name of the frame, the label of the tab, and the sum that
    // the report gave for it.
    for (const [index, tab, sum] of [
      [0, '我的收益', own],
      [1, '团队收益', team],
    ] as const) {
      await income.getByText(tab).tap()
      const frame = phone.frame('my-income', `my-income-frame${index}`)
      await expect(frame.locator('.balance-card strong')).toHaveText(String(money))
      await expect(frame.getByRole('button', { name: '预估收益' }).first()).toContainText(`￥${sum}`)
    }
    await phone.back()

    await centre.getByText('可提现金额').tap()
    await expect(phone.page('my-wallet').getByText(`￥${money}`)).toBeVisible()
  })

  test('stay under the tab of their period if those of another period cannot be loaded', async ({ phone, office }) => {
    await (await personalCentre(phone)).getByText('业绩报表').tap()
    const report = phone.page('earnings-statement')
    const counts = report.getByRole('button', { name: '付款笔数' }).first()
    await expect(counts).not.toContainText('计算中')
    // Refused only after the figures for today have loaded, so there is something to return to.
    office.faults.refuse('performance/incomeStatement')
    await report.getByText('上月', { exact: true }).tap()
    await expect(phone.toast()).toHaveText('服务器繁忙，请稍后再试')
    // The tab jumps back to today, because the figures on the page are still those of today.
    await expect(report.locator('.tab.on')).toHaveText('今天')
  })

  test('show no message after the user has left them, and load once there is a connection', async ({
    phone,
    office,
  }) => {
    const centre = await personalCentre(phone)
    const report = phone.page('earnings-statement')
    // The long delay makes sure that the user leaves while the request is still running.
    office.faults.delay('performance/incomeStatement', 5000)
    await centre.getByText('业绩报表').tap()
    await expect(report.getByText('计算中').first()).toBeVisible()
    await phone.back()
    // Waits until the window is really gone, and only then looks for a toast that it might have
    // left behind.
    await expect(phone.document.locator('[data-window=earnings-statement]')).toHaveCount(0)
    await expect(phone.toast()).toHaveCount(0)

    // Ends the delay, so that from here on only the missing connection keeps the figures from
    // loading.
    office.faults.clear()
    await phone.settings({ connection: 'none' })
    await centre.getByText('业绩报表').tap()
    await expect(report.getByText('计算中').first()).toBeVisible()
    // The page is neither reloaded nor tapped. The return of the connection alone must make it
    // load.
    await phone.settings({ connection: 'wifi' })
    await expect(report.getByText('计算中')).toHaveCount(0)
  })
})

test.describe('bills', () => {
  test.use({ account: '13800000005' })

  test('match the sums of the chart, can be filtered, and change the month on both pages', async ({
    phone,
    office,
  }) => {
    const [user, merchant] = ['13800000005', '13800000006'].map((mobile) => userByMobile(office, mobile)!)
    // The prices are in hundredths: 1234 appears as ￥12.34 and 560 as ￥5.6. Different means of
    // payment give each its own line in the chart.
    for (const [price, means] of [
      [1234, 'alipay'],
      [560, 'wechat'],
    ] as const) {
      const order = payAtCounter(office, user, merchant, { price })!
      // The means is set before the order moves on to paid, so the payment is made with it.
      order.means = means
      move(office, order, 'pay', 'buyer')
    }
    await (await personalCentre(phone)).getByText('账单', { exact: true }).tap()
    const page = phone.page('user-bill')
    await expect(page.locator('li')).toHaveText(['微信￥5.6', '支付宝￥12.34', '余额抵扣￥0', '积分抵扣￥0'])
    const lines = page.getByText('线下支付 - ')
    await expect(lines).toHaveCount(2)

    await page.getByText('筛选').tap()
    await page.getByRole('button', { name: '支付宝', exact: true }).tap()
    await page.getByPlaceholder('最低金额').fill('1.2')
    // The field takes whole yuan only. It drops the point, so 1.2 turns into 12, which the payment
    // of 12.34 still exceeds.
    await expect(page.getByPlaceholder('最低金额')).toHaveValue('12')
    await page.getByText('确定').tap()
    // Only the payment by Alipay is left. The one of 5.6 fails on both conditions.
    await expect(lines).toHaveCount(1)

    await lines.tap()
    await phone.page('bill-details').getByText('查看来往记录').tap()
    const dealings = phone.page('bill-contact')
    // The filter belongs to the page before. Here both payments to the merchant are listed again.
    await expect(dealings.getByText('线下支付 - ')).toHaveCount(2)
    // Bills can't exist yet in the coming year, so choosing it must give an empty list.
    const next = new Date().getFullYear() + 1
    await dealings.getByText('月账单').tap()
    const wheels = phone.frame('bill-contact', 'userBill')
    await wheels.locator('.wheel').first().hover()
    // The wheel turns under the pointer, which is why the pointer is moved over the first column
    // beforehand. One notch down goes on by a year.
    await phone.document.mouse.wheel(0, 100)
    await wheels.getByText('确定').tap()
    await expect(dealings.getByText('暂无账单记录')).toBeVisible()
    await phone.back()
    await phone.back()
    // Two steps back lead to the first page, which must have taken over the year chosen on the
    // other one.
    await expect(page.getByText(`${next}-`)).toBeVisible()
    await expect(page.getByText('暂无账单记录')).toBeVisible()
  })
})

test('a user searches the team, and switches between its levels', async ({ phone, office }) => {
  await (await personalCentre(phone)).getByText('我的团队').tap()
  const team = phone.page('my-team')
  const fans = team.locator('article')
  await expect(fans.first()).toContainText('江澄')
  // A slow answer leaves the former list in place for a while, so the count has to wait for the
  // search to take effect.
  office.faults.delay('user_fans/agentList', 300)
  await team.getByPlaceholder('请输入搜索内容').fill('苏')
  await team.getByText('搜索', { exact: true }).tap()
  await expect(fans).toHaveCount(1)
  await expect(fans).toContainText('苏晚晴')
  // After scrolling, too, the other level begins with its first fan, below the tabs.
  await team.getByPlaceholder('请输入搜索内容').fill('')
  await team.getByText('搜索', { exact: true }).tap()
  // The page can only scroll to 500 once the full list is back and long enough, so this is tried
  // until the position is reached.
  await expect(async () => {
    await team.locator('body').evaluate(() => scrollTo(0, 500))
    expect(await team.locator('body').evaluate(() => scrollY)).toBe(500)
  }).toPass()
  await team.getByText('非直推粉丝').tap()
  // Shows that the fans of the other level have arrived. Without this, the next check could look
  // at the first fan of the old list.
  await expect(fans.filter({ hasText: '小鱼干' })).toHaveCount(1)
  await expect(fans.first()).toBeInViewport()
})
