import { choose, noReply, pelDoisJurisdictionVux, pelDouploadImageVux } from '@/core'
import { engine, H } from '@/engine/page'

/** The sources of pictures in the order of the buttons, and the permission that each needs. */
const sources = [
  { from: 'library', permission: 'storage', text: '从相册中选择' },
  { from: 'camera', permission: 'camera', text: '使用相机拍摄' },
] as const

export interface PickedPicture {
  /** The ratio of width to height, if the user should crop the picture. */
  ratio?: number
  /** On Android, crops the picture in a window of the app, as the system's picker can't. */
  inWindow?: boolean
}

/** Lets the user choose or take a picture, and returns its local path. It is `undefined` if the user cancels. */
export async function pickPicture({ ratio, inWindow }: PickedPicture = {}): Promise<string | undefined> {
  const buttons = sources.map(({ text }) => text)
  const source = sources[await engine.actionSheet({ buttons, cancel: '取消' })]
  if (!source || !(await pelDoisJurisdictionVux(source.permission))) return

  const isCutLater = inWindow && engine.device.facts.systemType === 'android'
  const crop = isCutLater ? undefined : ratio
  const [path] = await engine.device.camera.pick({ from: source.from, media: 'picture', crop })
  if (!path || !isCutLater) return path
  return (await choose('user/image-tailor', { img: path, ratio }))?.img
}

/**
 * Uploads a local picture and returns its address on the server. `position` tells the server what the picture is for.
 */
export async function uploadPicture(path: string, position: string): Promise<string | undefined> {
  const reply = await pelDouploadImageVux('upload_imgs/index', path, position)
  if (reply?.code === 1) return reply.data
  H.toast(reply ? reply.msg || '图片上传失败' : noReply)
}
