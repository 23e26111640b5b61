import type { FilmFacts } from '../types'

const next = (video: HTMLVideoElement, event: string) =>
  new Promise<void>((resolve, reject) => {
    video.addEventListener(event, () => resolve(), { once: true })
    video.addEventListener('error', reject, { once: true })
  })

function go(video: HTMLVideoElement, seconds: number) {
  video.currentTime = seconds
  return next(video, 'seeked')
}

/** The picture is taken after this many seconds, as many films begin with a black frame. */
const begun = 0.5

/** Reads the duration of a film and takes a picture of it; `undefined` if the browser can't play it. */
export async function lookInto(film: Blob): Promise<(Pick<FilmFacts, 'duration'> & { picture: Blob }) | undefined> {
  const video = document.createElement('video')
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src: URL.createObjectURL(film) })
  try {
    await next(video, 'loadeddata')
    // Films recorded by a browser contain no duration. Jumping to the end tells it.
    if (video.duration === Infinity) await go(video, Number.MAX_SAFE_INTEGER)
    const duration = Number.isFinite(video.duration) ? video.duration : video.currentTime
    await go(video, Math.min(begun, duration / 2))
    const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight)
    canvas.getContext('2d')!.drawImage(video, 0, 0)
    return { duration, picture: await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.8 }) }
  } catch {
    return undefined
  } finally {
    URL.revokeObjectURL(video.src)
  }
}
