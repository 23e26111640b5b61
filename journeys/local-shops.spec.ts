import { cartOf } from '../backoffice/mall/cart.ts'
import { goodsOnSale } from '../backoffice/mall/small-shops.ts'
import { openingGoods, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import type { Phone } from './support/phone'

const mobile = '13800000002'

test.use({ account: mobile })

/** Opens the home page of local shops, and switches to the city where the phone is. */
async function openHome(phone: Phone) {
  await phone.started()
  await phone.frame('root', 'home').getByText('本地生活').first().tap()
  await phone.frame('o2o', 'confirmTwo').getByText('是', { exact: true }).tap()
  const home = phone.frame('o2o', 'o2o')
  await expect(home.locator('.store-card').first()).toContainText('杭州市')
  return home
}

test('a user finds a shop in another city, and can report it only once', async ({ phone }) => {
  const home = await openHome(phone)
  await phone.page('o2o').getByText('杭州').tap()
  const cities = phone.frame('city-win', 'pelDocity-frameVux')
  await cities.getByRole('searchbox').fill('没有这里')
  await expect(cities.getByText('暂无数据')).toBeVisible()
  await cities.getByRole('searchbox').fill('上')
  await cities.getByRole('button', { name: '上海' }).tap()
  await expect(phone.page('o2o').getByText('上海')).toBeVisible()
  await expect(home.locator('.store-card').first()).toContainText('上海市')
  await expect.poll(() => phone.windows()).toEqual(['root', 'o2o'])

  await phone.page('o2o').getByText('请输入商品名称').tap()
  const search = phone.page('mall-search-original')
  await search.getByRole('button', { name: '火锅' }).tap()
  const results = phone.frame('mall-search', 'search-entire-frame0')
  await results.getByRole('button', { name: '筛选' }).tap()
  await results.getByLabel('最低价格').fill('250')
  await results.getByRole('button', { name: '确定' }).tap()
  await expect(results.locator('.goods-card').first()).toContainText('四人餐')
  await results.locator('.goods-card').first().tap()

  const goods = phone.page('goods-details*')
  const name = await goods.locator('.who b').textContent()
  await goods.locator('.who').tap()
  const shop = phone.page('o2o-shop')
  await expect(shop.locator('.goods-card')).toHaveCount(4)
  await shop.getByRole('button', { name: '评价' }).tap()
  await shop.getByRole('button', { name: '有图' }).tap()
  await expect(shop.locator('article .picture-row').first()).toBeVisible()
  await shop.getByRole('button', { name: '商家', exact: true }).tap()

  for (const answer of ['发布成功', '您已举报过商家']) {
    await shop.getByText('举报商家').tap()
    const form = phone.page('o2o-complain')
    await expect(form.getByText(name!)).toBeVisible()
    await form.getByRole('button', { name: '提交' }).tap()
    await expect(form.getByText('请输入10个字以上的评论')).toBeVisible()
    await form.getByPlaceholder('请用10-200个字').fill('等了一个小时也没有上菜')
    await form.getByRole('button', { name: '提交' }).tap()
    await expect(phone.toast()).toHaveText(answer)
    if (answer === '发布成功') await expect.poll(() => phone.windows()).not.toContain('o2o-complain')
  }
})

test('goods of a local shop can be added to the cart and to a small shop', async ({ phone, office }) => {
  const user = userByMobile(office, mobile)!
  const onShelf = goodsOnSale(office, user)
  const tea = openingGoods.O.find((goods) => goods.groups.length > 1 && !onShelf.includes(goods))!
  await phone.started()
  await phone.open(`goods-details${tea.id}`, 'o2o/goods-details', { id: tea.id })
  const page = phone.page('goods-details*')
  await page.getByRole('button', { name: '购物' }).tap()
  const picker = phone.frame('goods-details*', 'attrAlert')
  const wanted = tea.groups.map(([, , second]) => second)
  for (const value of wanted) await picker.getByRole('button', { name: value, exact: true }).tap()
  await picker.getByRole('button', { name: '加入购物车' }).tap()
  await expect(page.getByText(wanted.join(','))).toBeVisible()
  expect(cartOf(office, user, 'O')).toMatchObject([{ goodsId: tea.id, attr: wanted, amount: 1 }])

  await page.getByRole('button', { name: '上架' }).tap()
  await phone.frame('goods-details*', 'add-mystore').getByText('添加到我的小店').tap()
  await expect(page.getByRole('button', { name: '下架' })).toBeVisible()

  await page.getByRole('button', { name: '联系商家' }).tap()
  await expect(phone.frame('goods-details*', 'phone-call').getByText(tea.store.mobile)).toBeVisible()
})

test('the map shows the shop and the user, and opens a map app for the way', async ({ phone, page }) => {
  const home = await openHome(phone)
  await home.getByText('带我去').tap()
  const map = phone.page('navigation-GoShop')
  await expect(map.locator('.map img')).toBeInViewport()
  await expect(map.locator('.map i')).toBeInViewport()
  const ways = phone.frame('navigation-GoShop', 'bmap-frame')
  await phone.settings({ apps: { baidumap: false } as never })
  await ways.getByText('骑行导航').tap()
  await expect(phone.toast()).toHaveText('请先安装百度地图')
  await phone.settings({ apps: { baidumap: true } as never })
  await ways.getByText('步行导航').tap()
  await expect(page.getByText('bdapp://map/walknavi')).toBeVisible()
})
