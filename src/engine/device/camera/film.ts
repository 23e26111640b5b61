import type { FilmFacts } from '../types'

const nextEvent = (video: HTMLVideoElement, event: string) =>
  new Promise<void>((resolve, reject) => {
    video.addEventListener(event, () => resolve(), { once: true })
    video.addEventListener('error', reject, { once: true })
  })

function seek(video: HTMLVideoElement, seconds: number) {
  video.currentTime = seconds
  return nextEvent(video, 'seeked')
}

/** The picture is taken after this many seconds, as many films begin with a black frame. */
const pictureTime = 0.5

/** Reads the duration of a film and takes a picture of it; `undefined` if the browser can't play it. */
export async function readFilm(film: Blob): Promise<(Pick<FilmFacts, 'duration'> & { picture: Blob }) | undefined> {
  const video = document.createElement('video')
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src: URL.createObjectURL(film) })
  try {
    await nextEvent(video, 'loadeddata')
    // Films recorded by a browser contain no duration. Jumping to the end tells it.
    if (video.duration === Infinity) await seek(video, Number.MAX_SAFE_INTEGER)
    const duration = Number.isFinite(video.duration) ? video.duration : video.currentTime
    await seek(video, Math.min(pictureTime, duration / 2))
    const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight)
    canvas.getContext('2d')!.drawImage(video, 0, 0)
    return { duration, picture: await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.8 }) }
  } catch {
    return undefined
  } finally {
    URL.revokeObjectURL(video.src)
  }
}
