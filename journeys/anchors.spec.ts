import { expect, test } from './support/app'
import { addPictures } from './support/pictures'

const minute = 60_000

test.describe('a member', () => {
  test.use({ account: '13800000002' })

  test('applies to be an anchor, corrects what was wrong, and has a room', async ({ phone, page, office }) => {
    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    const icon = phone.frame('root', 'user').getByText('主播中心')
    await icon.tap()
    const intro = phone.page('apply-personage-live')
    await expect(intro.getByText('完成订单数10条')).toBeVisible()
    await intro.getByRole('button', { name: '申请入驻' }).tap()

    const form = phone.page('anchor-apply')
    await form.getByPlaceholder('请输入真实姓名').fill('苏晚晴')
    const number = form.getByPlaceholder('请输入大陆居民身份证号')
    await number.fill('330106201903154417')
    await addPictures(page, form.locator('.slots button'))
    await form.getByRole('button', { name: '下一步' }).tap()
    await form.getByText('同意以上合同条款').tap()
    await form.getByRole('button', { name: '我已知晓以上所有内容' }).tap()
    const result = phone.page('apply-result')
    await expect.poll(() => phone.windows()).toEqual(['root', 'apply-personage-live', 'apply-result'])

    office.advance(10 * minute)
    await phone.back()
    await phone.back()
    await icon.tap()
    await expect(result.getByText(/年满18周岁/)).toBeVisible()
    await result.getByRole('button', { name: '修改资料' }).tap()
    await number.fill('330106199203154417')
    await form.getByRole('button', { name: '修改' }).tap()
    await expect.poll(() => phone.windows()).toEqual(['root', 'apply-result'])
    await expect(result.getByText('资料正在审核中')).toBeVisible()
    office.advance(10 * minute)
    await phone.back()

    await icon.tap()
    await expect(phone.page('videolive-mycenter').getByText('已认证')).toBeVisible()
  })
})
