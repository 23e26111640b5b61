import { expect, it, vi } from 'vitest'
import { fakeServer } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useFilmUpload } from './film'

const ok = (data: unknown) => ({ code: 1, msg: '', data })
const setting = { CustomDomainName: 'films.example', bucket: 'shorts', credentials: 'c', size: 10, time: 60 }

/** A phone on which the user always chooses the same video. `kept` gives the calls that added a video to the library. */
function phoneWithFilm({ size, duration }: { size: number; duration: number }, limits = {}, lost = 0) {
  const phone = fakePhone()
  phone.device.camera.pick = async () => ['cache/picked/1.mp4']
  phone.device.camera.filmFacts = async () => ({ size, duration, picture: 'cache/picked/1.jpg' })
  phone.device.files.write('cache/picked/1.jpg', 'picture')
  const calls = fakeServer({
    'short_video/setting': ok({ ...setting, ...limits }),
    'short_video/index': () => (lost-- > 0 ? undefined : ok({ id: 7 })),
    'upload_imgs/index': ok('upload/data/1.jpg'),
  })
  return {
    phone,
    kept: () => calls.filter(({ endpoint }) => endpoint === 'short_video/index').map(({ fields }) => fields),
  }
}

it.each([
  [{ size: 10_000_000, duration: 60 }, {}, undefined],
  [{ size: 10_020_000, duration: 5 }, {}, '视频最大上传10M'],
  [{ size: 5_000_000, duration: 61 }, {}, '视频最长上传60秒'],
  [{ size: 90_000_000, duration: 900 }, { size: '', time: 0 }, undefined],
  [{ size: 1, duration: 1 }, { bucket: '' }, '缺少设置，请联系站长处理'],
])('accepts a video if the settings allow it: %o %o', async (film, limits, objection) => {
  const { phone, kept } = phoneWithFilm(film, limits)
  const added = vi.fn()
  const done = useFilmUpload(added).submit()
  if (objection) {
    await done
    expect([phone.toasts, phone.opened, kept()]).toEqual([[objection], [], []])
    return
  }
  await vi.waitFor(() => expect(phone.opened).toHaveLength(1))
  const [{ pageParam }] = phone.opened as { pageParam: Record<string, unknown> }[]
  expect(pageParam.videopath).toBe(`http://films.example/${pageParam.objectKey as string}`)
  phone.answer('uploadVideoSuccess', pageParam)
  await done
  expect(kept()).toMatchObject([{ path: pageParam.videopath, img: 'upload/data/1.jpg', length: String(film.duration) }])
  expect(added).toHaveBeenCalledWith({ id: 7 })
})

it('adds a video only once when the first answer got lost', async () => {
  const { phone, kept } = phoneWithFilm({ size: 1, duration: 1 }, {}, 1)
  const added = vi.fn()
  const done = useFilmUpload(added).submit()
  await vi.waitFor(() => expect(phone.opened).toHaveLength(1))
  phone.answer('uploadVideoSuccess', {
    videopath: 'http://films.example/1.mp4',
    imgpath: '1.jpg',
    duration: 1,
    size: '1',
  })
  await done
  expect(new Set(kept().map(({ callMark, path }) => callMark + path)).size).toBe(1)
  expect(added).toHaveBeenCalledWith({ id: 7 })
})

it('adds no video when the anchor cancels the upload', async () => {
  const { phone, kept } = phoneWithFilm({ size: 1, duration: 1 })
  const done = useFilmUpload(vi.fn()).submit()
  await vi.waitFor(() => expect(phone.opened).toHaveLength(1))
  phone.answer()
  await done
  expect(kept()).toEqual([])
})
