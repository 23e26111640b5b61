import { engine, H } from '@/engine/page'
import { ask, choose, noReply, pelDoisJurisdictionVux, phoneNow, sendSurely, stored, uid, type Value } from '@/core'
import { toast, uploadPicture, useSubmit } from '@/kit'

/** A video file in an anchor's library. The anchor can publish it as a short video. */
export interface LibraryVideo {
  id: Value
  path: string
  img: string
  /** Seconds. */
  length_time: Value
  /** 1: the video has been published. */
  status?: Value
}

interface VideoUploadSetting {
  /** The host from which the uploaded videos are loaded. */
  CustomDomainName: string
  bucket: string
  credentials: string
  /** The maximum size in megabytes. An empty value or 0 means no limit. */
  size?: Value
  /** The maximum duration in seconds. An empty value or 0 means no limit. */
  time?: Value
}

/** Lets the anchor choose a video from the phone's album. Gives what the upload needs. */
async function pickFilm() {
  const setting = await ask<VideoUploadSetting>('short_video/setting')
  if (!setting) return
  const { CustomDomainName: domain, bucket, credentials, size: largest, time: longest } = setting
  if (!bucket || !domain) return void H.toast('缺少设置，请联系站长处理', 'bottom')
  if (!(await pelDoisJurisdictionVux('storage'))) return

  const { camera } = engine.device
  const [path] = await camera.pick({ from: 'library', media: 'video' })
  if (!path) return
  const busy = toast.loading('准备中...')
  try {
    const film = await camera.filmFacts(path)
    if (!film) return void H.toast('无法读取该视频，请换一个')
    const size = (film.size / 1e6).toFixed(2)
    const duration = Math.round(film.duration)
    if (largest && Number(size) > Number(largest)) return void H.toast(`视频最大上传${largest}M`)
    if (longest && duration > Number(longest)) return void H.toast(`视频最长上传${longest}秒`)
    const imgpath = await uploadPicture(film.picture, 'video')
    if (!imgpath) return
    const objectKey = `addvideo/${uid()}${phoneNow()}.mp4`
    const root = domain.includes('http') ? domain : `http://${domain}`
    return { credentials, bucket, objectKey, path, videopath: `${root}/${objectKey}`, imgpath, duration, size }
  } finally {
    busy.close()
  }
}

/** Uploads a video to the library. `added` is called with the new record. */
export const useFilmUpload = (added: (film: LibraryVideo) => unknown) =>
  useSubmit(async () => {
    const film = await pickFilm()
    const upload = film && (await choose('layer/upload-video', film, { name: 'upload-video' }))
    if (!upload) return
    const { videopath: path, imgpath: img, duration: length, size } = upload
    const fields = { aid: stored('anchor_id'), path, img, length, size }
    // The video is uploaded by now, so this call is repeated until it is answered. Otherwise the anchor would upload
    // the video again.
    const reply = await sendSurely<LibraryVideo>('short_video/index', fields, 'GET')
    if (reply?.code !== 1) return H.toast(reply?.msg ?? noReply)
    toast.success('上传成功')
    await added(reply.data)
  })
