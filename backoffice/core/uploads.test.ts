/*
 * Sends files through the upload endpoint and checks what is kept, refused and later removed. The
 * tests share one office and one signed-in phone, so uploads carry over from one to the next. The
 * last test also moves the shared clock on by more than a day.
 */
import sharp from 'sharp'
import { expect, it } from 'vitest'
import { phoneAt } from '../testing.ts'
import { Office } from '../office.ts'
import { build } from './signature.ts'
import { removeLoose } from './uploads.ts'

const phone = phoneAt(new Office(), '13800000004')

async function upload(content: BlobPart, { firewallToken = build.firewallToken, token = phone.session.token } = {}) {
  const body = new FormData()
  // The name stays the same for any content, because the type is taken from the first bytes.
  body.set('file[]', new File([content], 'holiday.png'))
  body.set('uid', String(phone.user.uid))
  body.set('token', String(token))
  body.set('position', 'avatar')
  const address = `/index.php?s=/newapi/upload_imgs/index&firewallToken=${firewallToken}`
  return (await phone.request(address, { method: 'POST', body })).json()
}

const drawn = (width: number, height: number) =>
  sharp({ create: { width, height, channels: 3, background: '#fff' } })
    .png()
    .toBuffer()

const picture = await drawn(8, 8)
/**
 * Half of this JPEG still has its first bytes and its size, so only decoding it to the end shows
 * the damage.
 */
const photo = await sharp(await drawn(400, 400))
  .jpeg()
  .toBuffer()

it('keeps a picture and serves it under the address of the reply', async () => {
  const { code, data } = await upload(picture)
  expect(code).toBe(1)
  const response = await phone.request(`/${data}`)
  expect(response.headers.get('content-type')).toBe('image/png')
  expect(Buffer.from(await response.arrayBuffer())).toEqual(picture)
})

// The large picture has 8000 × 6000 = 48 million pixels, above the limit of 40 million, while its
// plain white compresses to far less than 10 MB.
it.each([
  ['what only calls itself a picture', '<script>alert(1)</script>', {}, 0],
  ['the first half of a picture', photo.subarray(0, photo.length / 2), {}, 0],
  ['a small file that fills the memory of every phone', await drawn(8000, 6000), {}, 0],
  ['a wrong firewall token', picture, { firewallToken: 'guess' }, 0],
  ['a guest', picture, { token: 'guess' }, 401],
])('refuses %s', async (_, content, session, code) => {
  expect(await upload(content, session)).toMatchObject({ code })
})

it('removes pictures after a day that no record names', async () => {
  const { data: needless } = await upload(picture)
  // The same bytes get another random name, so one file can go while the other stays.
  const { data: avatar } = await upload(picture)
  // Puts the address into a record, where `removeLoose` finds it.
  await phone.post('user/modifyUserInfo', { type: 'avatar', value: avatar })
  const status = async () => Promise.all([needless, avatar].map(async (one) => (await phone.request(`/${one}`)).status))
  // Even the file that no record names stays, as it is not a day old yet.
  await removeLoose(phone.office)
  expect(await status()).toEqual([200, 200])
  phone.office.advance(25 * 60 * 60_000)
  await removeLoose(phone.office)
  expect(await status()).toEqual([404, 200])
  // A form that was open meanwhile names a removed file.
  const change = { type: 'avatar', value: needless }
  expect(await phone.post('user/modifyUserInfo', change)).toMatchObject({
    code: 0,
    msg: '图片或视频已失效，请重新上传',
  })
})
