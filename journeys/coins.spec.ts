/*
 * Transfers money from the balance into coins and compares what the pages show with the accounts
 * of the back office. The back office counts in hundredths, while the pages show and accept whole
 * units with decimals, so the tests divide or multiply by 100. The second test loses an answer on
 * its way to the app and checks that repeating the transfer doesn't take the money twice.
 */
import { balance, book, payPassword, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

const account = '13800000002'

test.use({ account })

test('a user transfers money into coins, and filters the income by month', async ({ phone, office }) => {
  const user = userByMobile(office, account)!
  // Both balances are read before anything is transferred, as later checks are relative to them.
  const [money, held] = [balance(office, user), balance(office, user, 'coins')]
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('小鹿币').tap()
  const wallet = phone.page('blockchain')
  await expect(wallet.locator('strong')).toHaveText(String(held / 100))

  await wallet.getByRole('button', { name: '转入' }).tap()
  const transfer = phone.page('blockchaininto')
  const amount = transfer.getByPlaceholder('请输入金额')
  await amount.fill('99999999')
  await expect(phone.toast()).toHaveText('超出转入金额')
  // An amount above the balance is replaced by the whole balance. For 5000 hundredths the field
  // would show 50.
  await expect(amount).toHaveValue(String(money / 100))
  await amount.fill('12.5')
  await transfer.getByRole('button', { name: '确认转入' }).tap()
  for (const digit of payPassword) await transfer.getByRole('button', { name: digit, exact: true }).tap()
  await expect(phone.toast()).toHaveText('转入成功')
  await expect.poll(() => phone.windows()).toEqual(['root', 'blockchain'])
  // 12.5 are 1250 hundredths. The same number is added to the coins here and taken off the money
  // below, so nothing is lost in between.
  await expect(wallet.locator('strong')).toHaveText(String((held + 1250) / 100))
  expect(balance(office, user)).toBe(money - 1250)

  await wallet.getByRole('button', { name: '累计收益' }).tap()
  const incomes = phone.page('accumulated-earnings')
  await expect(incomes.getByText('累计收益(￥)')).toBeVisible()
  await incomes.getByRole('button', { name: '月明细' }).tap()
  const picker = phone.frame('accumulated-earnings', 'userBill')
  // Chooses the year before, in which there was no income.
  await picker.locator('.wheel').first().dispatchEvent('wheel', { deltaY: -100 })
  await picker.getByText('确定').tap()
  await expect(incomes.getByText('暂无明细')).toBeVisible()
})

test('a transfer whose answer got lost is made only once, even if the user repeats it', async ({
  phone,
  page,
  office,
}) => {
  const user = userByMobile(office, account)!
  const money = balance(office, user)
  await phone.started()
  await phone.page('root').getByRole('button', { name: '我的' }).tap()
  await phone.frame('root', 'user').getByText('小鹿币').tap()
  await phone.page('blockchain').getByRole('button', { name: '转入' }).tap()
  const transfer = phone.page('blockchaininto')
  await transfer.getByPlaceholder('请输入金额').fill('10')
  await page.route(/block\/transfer/, async (route) => {
    // The request does reach the server, which makes the transfer. Only then is it aborted, so to
    // the app it looks like a failed connection.
    await route.fetch()
    await route.abort()
  })
  const send = async () => {
    await transfer.getByRole('button', { name: '确认转入' }).tap()
    for (const digit of payPassword) await transfer.getByRole('button', { name: digit, exact: true }).tap()
  }
  await send()
  await expect(phone.toast()).toHaveText('网络不给力，请稍后重试')
  // Changes the balance between the two attempts. The repeated transfer must be recognised even
  // though the account no longer looks as it did.
  book(office, user, { purse: 'money', amount: 50, name: '订单返利' })
  await page.unrouteAll()
  await send()
  await expect(phone.toast()).toHaveText('转入成功')
  await expect.poll(() => phone.windows()).toEqual(['root', 'blockchain'])
  // One transfer of 1000 hundredths less the 50 booked in between makes 950. A second transfer
  // would make it 1950.
  expect(balance(office, user)).toBe(money - 950)
})
