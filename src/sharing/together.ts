/*
 * Copies the pictures to local files under a progress toast, tells how many failed, and hands the
 * remaining paths with the text to `Share.inShareImages`.
 */
import { pelDoisJurisdictionVux, reading, toast } from '@/core'
import type { TaskKey } from './apps'
import type { ShareChannel } from './channels'
import { localPictures } from './pictures'
import { Share } from './share'

/** Shares several pictures and a text to another app. Pictures that can't be loaded are left out. */
export async function shareTogether(pictures: string[], text: string, channel: ShareChannel, taskType?: TaskKey) {
  if (!(await pelDoisJurisdictionVux('storage'))) return
  let loading = toast.loading('合成中...')
  // Each loaded picture replaces the toast, so `loading` has to hold the newest one for the close
  // below.
  const paths = await localPictures(pictures, (count) => {
    loading.close()
    loading = toast.loading(`合成中(${count}/${pictures.length})`)
  })
  await reading()
  loading.close()

  const failures = pictures.length - paths.length
  if (failures) toast.fail(`${failures}张图片加载失败`, 1500)
  else toast.success('合成完毕！', 1000)
  await reading(failures ? 1500 : 500)
  if (paths.length) await Share.inShareImages(paths.join(','), text, channel, taskType)
}
