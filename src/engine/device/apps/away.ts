import type { Ground } from '../../phone/world'

/** Runs `visit` while another app is in front. The app's pages hear `pause` before and `resume` after it. */
export async function away<T>({ emit }: Pick<Ground, 'emit'>, visit: () => Promise<T>): Promise<T> {
  emit('pause')
  try {
    return await visit()
  } finally {
    emit('resume')
  }
}
