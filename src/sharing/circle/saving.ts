import { savePictures, toast, wholeAddress } from '@/core'

/** Saves the pictures of a post to the album, one every two seconds. */
export const save = (pictures: string[]) =>
  pictures.length
    ? savePictures(pictures.map(wholeAddress), { title: '保存中...', waits: [2000] })
    : toast.fail('暂无图片')
