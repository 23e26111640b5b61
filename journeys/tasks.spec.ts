import { points, userByMobile } from '../backoffice/index.ts'
import { expect, test } from './support/app'

const mobile = '13800000004'

test.use({ account: mobile, settings: { advert: 'watched' } })

test('a day in the task centre: signed in by itself, doubled by a video, and a message read for points', async ({
  phone,
  office,
}) => {
  const has = () => points(office, userByMobile(office, mobile)!)
  const before = has()
  await phone.page('root').getByText('我的').tap()
  await phone.frame('root', 'user').getByText('任务中心').tap()

  const centre = phone.page('task-index')
  await centre.getByText('翻倍领取x2').tap()
  await expect(centre.getByText('翻倍成功')).toBeVisible()
  await centre.getByRole('button', { name: '关闭' }).tap()
  await expect(centre.getByText(`已累计领取${before + 20}积分`)).toBeVisible()
  await centre.getByRole('button', { name: '第二天' }).tap()
  await expect(phone.toast().getByText('今日已签到')).toBeVisible()

  await centre.getByText('查看更多').tap()
  const row = centre.getByRole('listitem').filter({ hasText: '查看消息' })
  await expect(row).toContainText('（0/3）')
  await row.getByText('去领取').tap()
  await phone.frame('push-log', 'push-log-frame').getByText('系统通知').tap()
  await expect.poll(has).toBe(before + 25)
  while ((await phone.windows()).at(-1) !== 'task-index') await phone.back()
  await expect(row).toContainText('（1/3）')
  await expect(centre.getByText(`已累计领取${before + 25}积分`)).toBeVisible()
})
