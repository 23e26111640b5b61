import type { Ground } from '../../phone/world'

/** The app is in the background as long as another one is in front. */
export async function away<T>({ emit }: Pick<Ground, 'emit'>, visit: () => Promise<T>): Promise<T> {
  emit('pause')
  try {
    return await visit()
  } finally {
    emit('resume')
  }
}
