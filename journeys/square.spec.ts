import { ordersOf, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

test.use({ account: '13800000004' })

test('a user publishes a purchase on the square, likes it and comments on it', async ({ phone, office }) => {
  const order = ordersOf(office, userByMobile(office, '13800000004')!).find(({ state }) => state === 'done')!
  await phone.started()
  await phone.frame('root', 'home').getByText('晒单广场').tap()
  const square = phone.page('square')
  await square.getByRole('button', { name: '晒单' }).tap()

  const form = phone.page('square-bask-single')
  await form.getByPlaceholder('请输入评论内容').fill('颜色很正，穿了一周也没有起球')
  await form.getByText('提交').tap()
  await expect(form.getByText('订单号为空')).toBeVisible()
  await form.getByPlaceholder('在这里输入商品订单号码').fill(order.part)
  await form.getByText('提交').tap()
  await expect(phone.toast()).toHaveText('发布成功')

  const post = square.locator('article').filter({ hasText: '穿了一周也没有起球' })
  await post.getByText('点赞').tap()
  await expect(post.getByRole('button', { name: '点赞' })).toHaveAttribute('aria-pressed', 'true')
  await post.getByText('评论').tap()
  const comments = phone.page('comments')
  await expect(comments.getByText('暂无晒单评论')).toBeVisible()
  await comments.getByText('请写评论...').tap()
  const release = phone.page('square-release')
  await release.getByRole('textbox').fill('收到货再来补一条评论')
  await release.getByRole('button', { name: '发布评论' }).tap()
  await expect(comments.locator('li').filter({ hasText: '收到货再来补一条评论' })).toBeVisible()
})
