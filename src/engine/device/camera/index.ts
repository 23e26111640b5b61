/*
 * Lets the user pick pictures or films and stores them as files of the phone, handing back their
 * paths. A pick needs the permission first, then shows the picker, then shrinks or crops pictures,
 * and `keep` writes the results. Films are written unchanged, and reading their facts also stores
 * a still picture.
 */
import type { PhoneContext } from '../../phone/world'
import { albumFolder } from '../album'
import type { PhoneFiles } from '../files'
import { isAllowed } from '../permissions'
import type { Camera, Permissions } from '../types'
import { readFilm } from './film'
import { shrinkPicture } from './shrink-picture'
import PictureCropper from './PictureCropper.vue'
import PicturePicker from './PicturePicker.vue'
import { sampleFilms, samplePictures } from './samples'

export function createCamera({ chrome, siteUrl }: PhoneContext, files: PhoneFiles, permissions: Permissions): Camera {
  function choices(media: 'picture' | 'video') {
    // A path without a blob gives `undefined`, which equals neither `true` nor `false`, so it is
    // left out for both media.
    const kept = files
      .list(albumFolder)
      .filter((path) => files.blob(path)?.type.startsWith('video/') === (media === 'video'))
    const samples = media === 'picture' ? samplePictures : sampleFilms
    return [...kept.reverse().map((path) => files.url(path)), ...samples(siteUrl)]
  }

  async function crop(picture: Blob, ratio: number): Promise<Blob | undefined> {
    const url = URL.createObjectURL(picture)
    const cut = await chrome.present<Blob | undefined>(PictureCropper, { url, ratio }, undefined)
    // The cropper shows the picture through this URL, so it is revoked only after the cropper has
    // answered.
    URL.revokeObjectURL(url)
    return cut
  }

  function keep(data: Blob, i: number): string {
    const type = data.type.startsWith('video/') ? 'mp4' : data.type === 'image/png' ? 'png' : 'jpg'
    // The index keeps the files of one pick apart, as `map` may write several within the same
    // millisecond.
    const path = `cache/picked/${Date.now()}-${i}.${type}`
    files.write(path, data)
    return path
  }

  return {
    async pick({ from, media, count = 1, crop: ratio }) {
      if (!(await isAllowed(permissions, from === 'camera' ? 'camera' : 'storage'))) return []
      const options = { isCamera: from === 'camera', media, count, choices: choices(media) }
      const picked = await chrome.present<Blob[]>(PicturePicker, options, [])
      if (media === 'video' || !picked.length) return picked.map(keep)
      if (!ratio) return (await Promise.all(picked.map(shrinkPicture))).map(keep)
      // With a ratio only the first picture is used, whatever `count` allows.
      const cut = await crop(picked[0], ratio)
      return cut ? [keep(cut, 0)] : []
    },

    async filmFacts(path) {
      const film = files.blob(path)
      const found = film && (await readFilm(film))
      return found && { duration: found.duration, size: film.size, picture: keep(found.picture, 0) }
    },
  }
}
