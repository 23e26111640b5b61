import { expect, test } from './support/app'
import { openGoods } from './support/goods'

test.describe('a guest', () => {
  test.use({ settings: { carrier: '' } })

  test('has to log in to buy, returns to the goods and sees the commission', async ({ phone }) => {
    const details = await openGoods(phone)
    await expect(details.getByRole('button', { name: '分享', exact: true })).toBeVisible()
    await details.getByRole('button', { name: '购买' }).tap()

    await phone.loginBySms('13800000002')
    await expect(details.getByRole('button', { name: '分享赚' })).toBeVisible()
    await expect.poll(() => phone.windows()).toEqual(['root', expect.stringContaining('goods-details')])
  })
})

test.describe('an agent', () => {
  test.use({ account: '13800000003', settings: { login: 'agreed' } })

  test('authorises Taobao once, and then orders', async ({ phone, office }) => {
    // This phone starts with a session but without the user's record, which is loaded after the start.
    await phone.document.waitForFunction(() => localStorage.getItem('app:USER'))
    const details = await openGoods(phone)
    const buy = details.getByRole('button', { name: '购买省' })
    await buy.tap()
    await phone.frame('goods-details*', 'layer-tao-bao-auth').getByText('去淘宝授权').tap()
    const taobao = phone.frame('alibaichuan-win', 'pelDoalibaichuan-frameVux').frameLocator('iframe')
    await taobao.getByText('同意授权').tap()
    await expect.poll(() => phone.windows()).toEqual(['root', expect.stringContaining('goods-details')])

    await buy.dblclick()
    await expect(phone.frame('goods-details*', 'layer-gotaobao').getByText('正在跳转淘宝')).toBeAttached()
    await phone.document.getByRole('button', { name: '立即购买' }).tap()
    await expect(phone.toast()).toContainText('订单已提交')
    await expect(phone.document.locator('iframe[data-frame="layer-gotaobao"]')).toHaveCount(0)
    expect(office.calls.filter(({ endpoint }) => endpoint === 'goods_details/getBuyLink')).toHaveLength(1)
  })

  test('saves goods on the page with their comments', async ({ phone }) => {
    const details = await openGoods(phone)
    await details.getByRole('button', { name: '查看全部' }).tap()
    await phone.page('goods-comment').getByRole('button', { name: '收藏' }).tap()
    await expect(phone.toast()).toHaveText('收藏成功')
    await phone.back()
    await expect(details.getByRole('button', { name: '收藏' })).toHaveAttribute('aria-pressed', 'true')

    await phone.restart()
    const again = await openGoods(phone)
    await expect(again.getByRole('button', { name: '收藏' })).toHaveAttribute('aria-pressed', 'true')
  })
})
