import { pointsGoods } from '../backoffice/orders/points-goods.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const [pens] = pointsGoods

const hour = 60 * 60 * 1000

async function openShop(phone: Phone) {
  await phone.page('root').getByText('我的').tap()
  await phone.frame('root', 'user').getByText('积分商城').first().tap()
  return phone.frame('score-shop', 'pelDoscore-shop-frameVux')
}

test.describe('a member', () => {
  test.use({ account: '13800000003' })

  test('exchanges points for goods, finds the change in the list of points, and follows the parcel', async ({
    phone,
    office,
  }) => {
    const list = await openShop(phone)
    const shop = phone.page('score-shop')
    await expect(shop.getByText('2000')).toBeVisible()

    await list.getByText(pens.title).tap()
    const details = phone.page('integralGoods')
    await expect(details.getByText('兑换结束时间:')).toBeVisible()
    await details.getByText('立即兑换').tap()
    await details.getByRole('button', { name: '增加' }).tap()
    const sheet = details.locator('.popup')
    await sheet.getByRole('button', { name: '立即兑换' }).tap()
    await expect(phone.toast().getByText('兑换成功')).toBeVisible()

    const exchanges = phone.frame('score-exchange-win', 'pelDoscore-exchange-frameVux')
    await expect(exchanges.getByText('待审核')).toBeVisible()
    await expect(exchanges.getByText('查看物流')).toBeHidden()
    await phone.back()
    await expect.poll(() => phone.windows()).toEqual(['root', 'score-shop', 'integralGoods'])
    await phone.back()
    await expect.poll(() => phone.windows()).toEqual(['root', 'score-shop'])
    await expect(shop.getByText(String(2000 - 2 * pens.score))).toBeVisible()

    await shop.getByText('积分明细').tap()
    const change = phone.frame('score-record-win', 'pelDoscore-record-frameVux').locator('article').first()
    await expect(change).toContainText('兑换')
    await expect(change).toContainText(`-${2 * pens.score}`)
    await phone.back()

    office.advance(30 * hour)
    await shop.getByText('兑换明细').tap()
    await exchanges.getByText('查看物流').tap()
    await expect(phone.page('score-logistics-info').getByText('运输中')).toBeVisible()
  })
})

test.describe('a member with few points', () => {
  test.use({ account: '13800000005' })

  test('gets a message, and no exchange is sent', async ({ phone, office }) => {
    await (await openShop(phone)).getByText(pens.title).tap()
    const details = phone.page('integralGoods')
    await details.getByText('立即兑换').tap()
    const sheet = details.locator('.popup')
    const count = sheet.getByRole('textbox', { name: '数量' })
    await count.fill('30')
    await expect(count).toHaveValue('1')
    await sheet.getByRole('button', { name: '立即兑换' }).tap()
    await expect(details.getByText('您的积分不足')).toBeVisible()
    expect(office.calls.some(({ endpoint }) => endpoint === 'score_goods/duiYes')).toBe(false)
  })
})
