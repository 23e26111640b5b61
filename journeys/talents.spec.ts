import { expect, test } from './support/app'

test.use({ account: '13800000004' })

test('an article opens related articles, its goods and its author', async ({ phone }) => {
  await phone.started()
  await phone.frame('root', 'home').getByText('达人说').tap()
  await phone.page('talent').getByRole('button', { name: '数码' }).tap()
  await phone.frame('talent', 'talent-frame3').locator('article').filter({ hasText: '手机三件套' }).tap()

  const details = phone.page('talentdetail')
  const title = details.getByRole('heading', { level: 1 }).last()
  await expect(title).toHaveText('换新手机以后，先买这三样')
  const related = details.locator('article').first()
  const next = await related.getByRole('heading').textContent()
  await related.tap()
  await expect(title).toHaveText(next!)

  await details.getByText('提到的宝贝').tap()
  await details.locator('li').first().tap()
  await expect(phone.page('goods-details*').getByRole('button', { name: '收藏' })).toBeVisible()
  await phone.back()
  await phone.back()
  await expect(details.locator('li')).toHaveCount(0)

  await details.getByRole('button', { name: '看TA更多' }).tap()
  const author = phone.page('talentauthor')
  await expect(author.getByText('老周玩数码')).toBeVisible()
  await expect(author.getByText('全部文章(3)')).toBeVisible()
  await expect(author.locator('article')).toHaveCount(3)
})
