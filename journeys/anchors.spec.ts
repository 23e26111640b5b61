/*
 * Covers how a member becomes an anchor, and how an anchor picks goods for a video and withdraws a
 * video. In the first test the same icon is tapped three times and leads to the introduction, the
 * result or the anchor's own centre, depending on how far the application has come. The office
 * decides on applications as its clock advances, so the test leaves and enters again after each
 * wait. The tests of the anchor check that a choice survives several windows and that a withdrawn
 * video is kept.
 */
import { openingGoods } from '../backoffice/index.ts'
import { expect, test } from './support/app'
import { addPictures } from './support/pictures'

const minute = 60_000

test.describe('a member', () => {
  test.use({ account: '13800000002' })

  test('applies to be an anchor, corrects a refused application, and becomes one', async ({ phone, page, office }) => {
    await phone.page('root').getByRole('button', { name: '我的' }).tap()
    // Locators are looked up at each use, so this one and those of the form and the result stay
    // valid while windows close and open again.
    const icon = phone.frame('root', 'user').getByText('主播中心')
    await icon.tap()
    const intro = phone.page('apply-personage-live')
    await expect(intro.getByText('完成订单数10条')).toBeVisible()
    await intro.getByRole('button', { name: '申请入驻' }).tap()

    const form = phone.page('anchor-apply')
    await form.getByPlaceholder('请输入真实姓名').fill('苏晚晴')
    const number = form.getByPlaceholder('请输入大陆居民身份证号')
    // Digits seven to ten of a mainland identity number are the year of birth. Here they are 2019,
    // which makes the applicant a minor and brings about the refusal. The correction below changes
    // them to 1992.
    await number.fill('330106201903154417')
    await addPictures(page, form.locator('.slots button'))
    await form.getByRole('button', { name: '下一步' }).tap()
    await form.getByText('同意以上合同条款').tap()
    await form.getByRole('button', { name: '我已知晓以上所有内容' }).tap()
    const result = phone.page('apply-result')
    // The form is no longer in the list: the result has taken its place, so going back can't lead
    // to a form that was already sent.
    await expect.poll(() => phone.windows()).toEqual(['root', 'apply-personage-live', 'apply-result'])

    office.advance(10 * minute)
    // Two windows lie above the root, the result and the introduction, and both must close before
    // the icon can be tapped.
    await phone.back()
    await phone.back()
    await icon.tap()
    await expect(result.getByText(/年满18周岁/)).toBeVisible()
    await result.getByRole('button', { name: '修改资料' }).tap()
    // fill replaces the old number. The pictures are not added again, so the form must have kept
    // them.
    await number.fill('330106199203154417')
    await form.getByRole('button', { name: '修改' }).tap()
    // This time the icon led straight to the result, so there is no introduction below it and a
    // single step back is enough.
    await expect.poll(() => phone.windows()).toEqual(['root', 'apply-result'])
    await expect(result.getByText('资料正在审核中')).toBeVisible()
    office.advance(10 * minute)
    await phone.back()

    await icon.tap()
    await expect(phone.page('videolive-mycenter').getByText('已认证')).toBeVisible()
  })
})

test.describe('an anchor', () => {
  test.use({ account: '13800000003' })

  test('chooses goods for a video, also from those that were collected before', async ({ phone }) => {
    // Title and id come from the goods of the office, so the test can recognise the same goods in
    // the lists later.
    const [{ id, title }] = openingGoods.Z
    await phone.started()
    await phone.open('goods-details', 'mall/goods-details', { id })
    await phone.page('goods-details').getByRole('button', { name: '采集直播商品' }).tap()
    // The changed label shows that the goods were collected. Leaving earlier could cut the request
    // short.
    await expect(phone.page('goods-details').getByRole('button', { name: '取消采集商品' })).toBeVisible()

    await phone.open('videolive-mycenter', 'videolive/videolive-mycenter')
    await phone.page('videolive-mycenter').getByRole('button', { name: '发布视频' }).tap()
    const films = phone.page('videolive-selectvideo')
    await films.locator('.films button').first().tap()
    await films.getByRole('button', { name: '下一步' }).tap()
    const button = phone.page('videolive-release-video').getByRole('button', { name: '宝贝' })
    await expect(button).toBeVisible()
    await phone.rest()
    await button.tap()

    const picker = phone.page('add-goods')
    // The tabs of the picker are separate frames, told apart by their index: 0 is open at first,
    // and 1 holds the collected goods.
    const list = (index: number) => phone.frame('add-goods', `videolive-addgoods-frame${index}`).locator('article')
    await list(0).nth(2).tap()
    await list(0).nth(4).tap()
    await picker.getByRole('button', { name: '待播商品' }).tap()
    await list(1).filter({ hasText: title }).tap()
    // Goods are numbered in the order of choice across the tabs: two were chosen in the first, so
    // the collected one gets 3.
    await expect(list(1).locator('figure b')).toHaveText('3')
    await expect(picker.getByText('已选3件')).toBeVisible()
    await picker.getByRole('button', { name: '下一步' }).tap()

    const chosen = phone.page('verify-goods-frame')
    const rows = chosen.locator('article')
    // Deleting the first of three rows leaves two. Moving the collected goods to the top then
    // changes their number from 3 to 1, which the picker must show on returning to it, and the
    // form counts 2.
    await rows.nth(0).tap()
    await chosen.getByRole('button', { name: '删除' }).tap()
    await rows.filter({ hasText: title }).tap()
    await chosen.getByRole('button', { name: '移至最上' }).tap()
    await expect(rows.first()).toContainText(title)
    await chosen.getByRole('button', { name: '继续添加' }).tap()
    await expect(list(1).locator('figure b')).toHaveText('1')
    await picker.getByRole('button', { name: '下一步' }).tap()
    await chosen.getByRole('button', { name: '确定' }).tap()
    await expect(button).toContainText('2')

    await button.tap()
    // This tap changes the choice, but leaving by the back key must discard the change, so the
    // form still counts 2.
    await list(0).nth(4).tap()
    await phone.back()
    await expect(button).toContainText('2')
  })

  test('withdraws a video, which stays in the list of their own videos', async ({ phone, page }) => {
    await phone.started()
    await phone.open('videolive-mycenter', 'videolive/videolive-mycenter')
    // The pattern is tied to the end of the name alone, so the button may carry other text before
    // its label.
    await phone
      .page('videolive-mycenter')
      .getByRole('button', { name: /我的视频$/ })
      .tap()
    const first = phone.page('videolive-mylive').locator('article').first()
    await expect(first).toContainText('发布成功')
    await first.tap()
    await phone.page('videolive-mylive-details').getByRole('button', { name: '更多操作' }).tap()
    await page.getByText('撤销视频').tap()
    // The same entry must change its label, without the list being opened again.
    await expect(first).toContainText('已撤销')
  })
})
