import { pelDosetClipBoardVux, savePictures, toast } from '@/core'
import { H } from '@/engine/page'
import { ImgPathFormat } from '@/kit'

/** The album takes one in two seconds. */
const pace = { title: '保存中...', waits: [2000] }

export const save = (pictures: string[]) =>
  pictures.length
    ? savePictures(
        pictures.map((picture) => ImgPathFormat(picture)),
        pace,
      )
    : toast.fail('暂无图片')

/** Told at the lower edge: the middle belongs to the popup that counts the pictures. */
export async function copyBeside(text: string) {
  H.toast((await pelDosetClipBoardVux(text)) ? '复制成功' : '复制失败', 'bottom')
}
