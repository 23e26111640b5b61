import { engine, H } from '@/engine/page'
import { callServer, openPage, pelDoajaxRequestVux, pelDosetImgFormatVux, wait } from '@/core'
import { toast } from '@/kit'
import { pelDoclickLimitVux } from './click-limit'
import { requireRobot } from './gate'
import { account } from './records'

/**
 * Gives a post to the robot. With `group` the user chooses WeChat groups, with `circle` the robot posts to Moments at
 * once, and with an empty type the user chooses between the two. `keysLink` is the code or link with which the goods
 * are bought. `timekey` identifies the material.
 */
export async function pelDorobotshowshareVux(
  image: string[],
  text: string,
  keysLink: string,
  type: 'group' | 'circle' | '',
  timekey: string,
) {
  if (!(await requireRobot())) return
  // Posting takes some seconds. It goes on when the user leaves the page.
  if (type === 'circle') return engine.finish(pelDorobotMuchShareCircleVux(image, text, keysLink, timekey))
  const route = type ? 'robot/robot-circle-group' : 'layer/robot-share'
  openPage(route, { image, text, keysLink, timekey })
}

const mostPictures = 9

async function pelDorobotMuchShareCircleVux(images: string[], text: string, keysLink: string, timekey: string) {
  if (!pelDoclickLimitVux('robotlimitcircle')) return
  const loading = toast.loading('发布中...')
  const uploads = images.slice(0, mostPictures).map((image) => pelDorobotUploadPicturesVux(image, `${timekey}circle`))
  const pictures = await Promise.all(uploads)
  const isComplete = pictures.every((picture) => picture)
  const post = { guid: '', wx_id: account()?.wx_id ?? '', content: text, image: JSON.stringify(pictures), keysLink }
  const reply = isComplete && (await callServer('billing_robot/sendMuchImgCircleFriends', post, 'GET'))
  loading.close()
  if (!isComplete) return H.toast('图片上传失败')
  if (!reply) return
  if (reply.code !== 1) return H.toast(reply.msg || '发布失败')
  toast.success('发布成功', 1000)
  H.sendEvent('robotSendCircleSuccess')
}

interface Upload {
  url?: string
  thumb?: string
}

/** Gives a picture to the robot. The call is repeated until the robot has taken it over. */
async function pelDorobotUploadPicturesVux(image: string, timekey: string): Promise<Upload | undefined> {
  const fields = { guid: '', wx_id: account()?.wx_id ?? '', timekey, img: pelDosetImgFormatVux(image) }
  for (let tries = 0; tries < 20; tries++) {
    const reply = await pelDoajaxRequestVux<Upload>('billing_robot/uploadPictures', 'GET', fields)
    if (!reply) return undefined
    if (reply.data?.url && reply.data.thumb) return reply.data
    // The service is still taking the picture over.
    await wait(500)
  }
}
