import { drawScene } from './scene'

/** The front or the back camera, with the names that browsers use. */
export type Side = 'user' | 'environment'

export const size = { width: 540, height: 960 }
export const framesPerSecond = 15

/** Where the face is in the picture, in pixels. */
export interface Face {
  x: number
  y: number
  radius: number
}

export interface Camera {
  face: Face
  draw(canvas: CanvasRenderingContext2D): void
  sound?: MediaStreamTrack
  setLight(on: boolean): void
  close(): void
}

const drawnFace = { x: 270, y: 384, radius: 86 }
/** Where the face usually is when people film themselves. */
const usualFace = { x: 270, y: 400, radius: 130 }

/** Stands in while no camera is open. It draws nothing, so the last picture stays. */
export const noCamera: Camera = { face: usualFace, draw() {}, setLight() {}, close() {} }

/** Draws a person. Used if the device has no camera, or the user doesn't allow it. */
export const drawnCamera = (side: Side, isSilent: () => boolean): Camera => ({
  face: drawnFace,
  draw: (canvas) => drawScene(canvas, side, performance.now() / 1000, isSilent()),
  setLight() {},
  close() {},
})

/** Draws the middle part of the camera's picture in the format of the stream. */
function drawFilm(canvas: CanvasRenderingContext2D, film: HTMLVideoElement) {
  const scale = Math.max(size.width / film.videoWidth, size.height / film.videoHeight)
  const [width, height] = [film.videoWidth * scale, film.videoHeight * scale]
  canvas.drawImage(film, (size.width - width) / 2, (size.height - height) / 2, width, height)
}

function requestMedia(side: Side, audio: boolean) {
  const video = { facingMode: side, width: { ideal: 960 }, height: { ideal: 540 }, frameRate: framesPerSecond }
  // Browsers allow the camera only on https and on localhost.
  return navigator.mediaDevices.getUserMedia({ video, audio })
}

/**
 * Opens the camera of this device, and the microphone if there is one. `undefined` if there is no camera, or the user
 * refuses.
 */
export async function realCamera(side: Side): Promise<Camera | undefined> {
  const isMissing = (failure: unknown) => failure instanceof DOMException && failure.name === 'NotFoundError'
  try {
    const media = await requestMedia(side, true).catch((failure) => {
      if (isMissing(failure)) return requestMedia(side, false)
      throw failure
    })
    const film = document.createElement('video')
    Object.assign(film, { srcObject: media, muted: true, playsInline: true })
    await film.play()
    const [picture] = media.getVideoTracks()
    return {
      face: usualFace,
      draw: (canvas) => drawFilm(canvas, film),
      sound: media.getAudioTracks()[0],
      setLight: (on) => void picture.applyConstraints({ advanced: [{ torch: on } as object] }).catch(() => undefined),
      close: () => media.getTracks().forEach((track) => track.stop()),
    }
  } catch {
    return
  }
}
