import type { PhoneContext } from '../../phone/world'

/** Runs `visit` while another app is in front. The app's pages get the events `pause` before and `resume` after it. */
export async function inOtherApp<T>({ emit }: Pick<PhoneContext, 'emit'>, visit: () => Promise<T>): Promise<T> {
  emit('pause')
  try {
    return await visit()
  } finally {
    emit('resume')
  }
}
