import { engine } from '@/engine/page'
import { pelDodownloadImageVux } from './downloads'
import { pelDoopenLayerLoadingVux } from './layers'
import { pelDoisJurisdictionVux } from './permissions'
import { wait } from './wait'

/** Milliseconds to wait before each picture. The last number is also for all further pictures. */
const usualWaits = [3000, 4000, 3000]

/**
 * Saves pictures to the album while a popup shows the progress. There is a pause before each, as the album loses
 * pictures that are saved at the same time. Resolves to the number of failures, or to `undefined` if the user doesn't
 * give access to the album.
 *
 *     const failures = await savePictures(post.img, { title: '保存中...', waits: [2000] })
 */
export async function savePictures(
  addresses: string[],
  { title = '加载中...', waits = usualWaits } = {},
): Promise<number | undefined> {
  if (!(await pelDoisJurisdictionVux('storage'))) return undefined
  if (!addresses.length) return 0
  void pelDoopenLayerLoadingVux({ type: 'saveImage', length: addresses.length, title })

  const saves: Promise<boolean>[] = []
  for (const [index, address] of addresses.entries()) {
    // Without a connection every picture fails at once, so there is no need for pauses.
    if (engine.device.facts.connectionType !== 'none') await wait(waits[index] ?? waits.at(-1))
    saves.push(pelDodownloadImageVux(address.replace('！', '!'), 'jpg', `保存中(${index + 1}/`, index))
  }
  const outcomes = await Promise.all(saves)
  return outcomes.filter((isSaved) => !isSaved).length
}
