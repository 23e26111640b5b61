import { engine } from '@/engine/page'
import { pelDodownloadImageVux } from './downloads'
import { pelDoopenLayerLoadingVux } from './layers'
import { pelDoisJurisdictionVux } from './permissions'
import { wait } from './wait'

/** Milliseconds before each picture; the last number holds for all that follow. */
const usualWaits = [3000, 4000, 3000]

/**
 * Saves pictures to the album while a popup counts them. They begin at a steady pace, however long each takes: the album
 * loses pictures that come close together. Gives the number of failures once all have ended, and nothing when the user
 * keeps the album closed.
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
    // Without a connection none comes, and nobody waits for that.
    if (engine.device.facts.connectionType !== 'none') await wait(waits[index] ?? waits.at(-1))
    saves.push(pelDodownloadImageVux(address.replace('！', '!'), 'jpg', `保存中(${index + 1}/`, index))
  }
  const outcomes = await Promise.all(saves)
  return outcomes.filter((isSaved) => !isSaved).length
}
