import { expect, it } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { usePicture, usePictures } from './pictures'

/** A phone on which the user always chooses the same picture from the album. */
function phoneWithPicture(reply?: { code: number; msg: string; data: unknown }) {
  const phone = fakePhone()
  phone.host.actionSheet = async () => 0
  phone.device.camera.pick = async () => ['cache/picked/1.jpg']
  phone.device.files.url = () => 'blob:1'
  phone.device.files.write('cache/picked/1.jpg', 'picture')
  fakeServer({ 'upload_imgs/index': reply })
  return phone
}

const stored = { code: 1, msg: '', data: 'upload/data/1.jpg' }

it('counts pictures that are on their way, so that no more come than may', async () => {
  const phone = phoneWithPicture()
  const pictures = usePictures('feedback', 2)
  const wasBusy: boolean[] = []
  fakeServer({ 'upload_imgs/index': () => wasBusy.push(pictures.isBusy) && stored })
  await Promise.all([pictures.add(), pictures.add(), pictures.add()])
  expect(wasBusy).toEqual([true, true])
  expect(pictures).toMatchObject({ isBusy: false, addresses: [stored.data, stored.data] })
  expect(phone.toasts).toEqual(['上传图片超限'])
})

it('leaves out what the server refuses, and says so', async () => {
  const phone = phoneWithPicture({ code: 0, msg: '图片不能超过10M', data: '' })
  const pictures = usePictures('feedback')
  await pictures.add()
  expect(pictures.list).toEqual([])
  expect(phone.toasts).toEqual(['图片不能超过10M'])
})

it.each([
  [true, 'blob:1'],
  [false, ''],
])('shows a chosen avatar while the server keeps it: %s', async (isSaved, shown) => {
  phoneWithPicture(stored)
  const avatar = usePicture('avatar', () => isSaved)
  await avatar.change()
  expect(avatar.shown).toBe(shown)
})
