import { choose, noReply, pelDoisJurisdictionVux, pelDouploadImageVux } from '@/core'
import { engine, H } from '@/engine/page'

/** Where pictures come from, in the order of the buttons, and what the user has to allow for it. */
const sources = [
  { from: 'library', permission: 'storage', text: '从相册中选择' },
  { from: 'camera', permission: 'camera', text: '使用相机拍摄' },
] as const

export interface PickedPicture {
  /** Width to height, when the user shall cut the picture out. */
  ratio?: number
  /** Whether Android cuts in a window of the app, because its picker can't. */
  inWindow?: boolean
}

/** Lets the user choose or take a picture. Gives its local path, and nothing when they change their mind. */
export async function pickPicture({ ratio, inWindow }: PickedPicture = {}): Promise<string | undefined> {
  const buttons = sources.map(({ text }) => text)
  const source = sources[await engine.actionSheet({ buttons, cancel: '取消' })]
  if (!source || !(await pelDoisJurisdictionVux(source.permission))) return

  const isCutLater = inWindow && engine.device.facts.systemType === 'android'
  const crop = isCutLater ? undefined : ratio
  const [path] = await engine.device.camera.pick({ from: source.from, media: 'picture', crop })
  if (!path || !isCutLater) return path
  return (await choose('user/image-tailor', { img: path }))?.img
}

/** Hands a local picture to the server and gives its address there. `position` tells what it is for. */
export async function uploadPicture(path: string, position: string): Promise<string | undefined> {
  const reply = await pelDouploadImageVux('upload_imgs/index', path, position)
  if (reply?.code === 1) return reply.data
  H.toast(reply ? reply.msg || '图片上传失败' : noReply)
}
