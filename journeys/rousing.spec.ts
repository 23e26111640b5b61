/*
 * Follows a user who pays for text messages out of the balance and sends them to inactive fans.
 * The balance is emptied first and filled later, so that the journey meets the refusals before the
 * purchase. The answer to the first sending is dropped on its way back, and the user tries again.
 * The texts that the office has really sent then serve as the measure for the cost, the remaining
 * credit and the number of entries in the records.
 */
import { balance, binding, book, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { typePassword } from './support/buying'

test.use({ account: '13800000001' })

test('a user buys text messages, sends them to inactive fans, and sees the cost', async ({ phone, office }) => {
  // Keeps away the popup that offers to bind a WeChat account, which would cover the personal
  // centre.
  binding(office).phone_wx = 0
  const user = userByMobile(office, '13800000001')!
  // Booking the negative of the whole balance brings it to zero, whatever the user started with:
  // 2500 and -2500 make 0.
  book(office, user, { purse: 'money', amount: -balance(office, user), name: '提现' })
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('短信唤醒').tap()

  const members = phone.page('rouse-member')
  const total = members.locator('.total b')
  // Waits for a total of at least two, as neither 0 nor 1 matches. The next line reads the number
  // once, so it must have loaded by then.
  await expect(total).toHaveText(/[2-9]|\d\d/)
  await expect(members.locator('article')).toHaveCount(Number(await total.textContent()))
  await members.getByRole('button', { name: '短信唤醒' }).tap()

  const page = phone.page('rouse-send-message')
  await page.getByRole('button', { name: '发送短信' }).tap()
  await phone.frame('rouse-send-message', 'confirm').getByText('确认').tap()
  // Nothing has been bought yet, so the popup allows 0 messages.
  await expect(phone.frame('rouse-send-message', 'confirm').getByText('只可发送0条短信')).toBeVisible()
  await phone.frame('rouse-send-message', 'confirm').getByText('确认').tap()

  // Adds enough money to the balance.
  book(office, user, { purse: 'money', amount: 100_000, name: '提现退还' })
  await page.getByPlaceholder('自定义购买条数').fill('5条')
  await page.getByText('支付订单', { exact: true }).tap()
  await expect(phone.toast()).toHaveText('最低充值10条')
  // 100 messages cost 5 yuan, which makes 5 cents for one. The sums further down rely on this
  // price.
  await page.getByRole('button', { name: '100条' }).tap()
  await page.getByText('余额', { exact: true }).tap()
  await page.getByText('支付订单', { exact: true }).tap()
  await typePassword(page)
  await expect(page.getByText('短信余额：5元')).toBeVisible()

  // The first answer gets lost. The next try neither charges the user nor sends the messages again.
  let isLost = false
  await phone.document.route(/SendShortMessages/, async (route) => {
    if (isLost) return route.continue()
    isLost = true
    // The request has to reach the office before it is aborted. Aborting it straight away would
    // mean that nothing was sent, and the second try would prove nothing about repeated messages.
    await route.fetch()
    await route.abort()
  })
  for (let times = 0; times < 2; times++) {
    await page.getByRole('button', { name: '发送短信' }).tap()
    await phone.frame('rouse-send-message', 'confirm').getByText('确认').tap()
    // The popup must have closed before the next round, which would otherwise find the old one.
    await expect(phone.frame('rouse-send-message', 'confirm').getByText('确认')).toHaveCount(0)
    if (times === 0) await expect(phone.toast()).toHaveText('网络不给力，请稍后重试')
  }
  await expect(page.getByText('发送成功')).toBeVisible()
  const sent = office.phones.texts.length
  // A repeated sending would show up here: 6 texts to 3 numbers give a set of 3, which differs
  // from 6.
  expect(new Set(office.phones.texts.map(({ mobile }) => mobile)).size).toBe(sent)

  await page.getByText('余额明细').tap()
  const records = phone.page('rouse-balance')
  await expect(records.getByRole('button', { name: '充值' })).toContainText('+￥5')
  const cost = records.getByRole('button', { name: '发送短信费用' })
  // Calculated in cents and shown in yuan. With 4 texts, the cost is 20 cents, shown as 0.2, and
  // 500 - 20 = 480 cents remain, shown as 4.8.
  await expect(cost).toContainText(`-￥${(sent * 5) / 100}余额:￥${(500 - sent * 5) / 100}`)
  await cost.tap()
  await phone.page('rouse-tran-details').getByText('查看短信发送明细').tap()
  await expect(phone.page('rouse-message').getByText('发送成功')).toHaveCount(sent)
})
