import type { PhoneContext } from '../../phone/world'
import type { Beauty, LivePusher } from '../types'
import { noCamera, drawnCamera, framesPerSecond, realCamera, size, type Camera, type Side } from './camera'
import { retouch } from './retouching'
import { sendStream } from './sender'
import { tick } from './ticker'

const answerTime = 1500

const medium = 50
const defaultBeauty: Beauty = {
  whitening: medium,
  smoothing: medium,
  ruddiness: medium,
  cheekBlush: medium,
  faceSlimming: medium,
  faceShortening: medium,
  eyeEnlarging: medium,
}

function createCanvas(owner: Document) {
  const canvas = owner.createElement('canvas')
  return Object.assign(canvas, size)
}

/** Brightens the picture, for cameras without a light. */
function lighten(canvas: CanvasRenderingContext2D) {
  const light = canvas.createRadialGradient(size.width / 2, 260, 40, size.width / 2, 330, 620)
  light.addColorStop(0, '#fff3d0b0')
  light.addColorStop(1, '#fff3d000')
  canvas.save()
  canvas.globalCompositeOperation = 'soft-light'
  canvas.fillStyle = light
  for (const _ of [1, 2]) canvas.fillRect(0, 0, size.width, size.height)
  canvas.restore()
}

/** Draws a crossed-out microphone, so that viewers know why they hear nothing. */
function drawSilence(canvas: CanvasRenderingContext2D) {
  canvas.save()
  canvas.translate(size.width / 2, 190)
  canvas.fillStyle = '#0007'
  canvas.beginPath()
  canvas.arc(0, 0, 26, 0, 7)
  canvas.fill()
  Object.assign(canvas, { strokeStyle: '#fff', lineWidth: 3, lineCap: 'round' })
  canvas.stroke(
    new Path2D('M0-13a5 5 0 0 1 5 5v7a5 5 0 0 1-10 0v-7a5 5 0 0 1 5-5zM-10-1a10 10 0 0 0 20 0M0 9v5M-12-12l24 24'),
  )
  canvas.restore()
}

interface Picture {
  canvas: HTMLCanvasElement
  film: MediaStreamTrack
  camera: Camera
  stop(): void
}

/** Draws the camera's picture on a canvas. The anchor sees that canvas, and its stream is sent to the viewers. */
export function createPusher(context: Pick<PhoneContext, 'online'>): LivePusher {
  const cameraCanvas = createCanvas(document)
  let beauty = defaultBeauty
  let side: Side = 'user'
  let mirrored = { preview: false, stream: false }
  let [isLit, isMute, isResting] = [false, false, false]
  let picture: Picture | undefined
  let address = ''
  let onState: Parameters<LivePusher['start']>[1] = () => undefined
  let stopSending: (() => void) | undefined

  function draw({ canvas, camera }: Picture) {
    const [source, target] = [cameraCanvas, canvas].map((canvas) => canvas.getContext('2d')!)
    source.setTransform(mirrored.stream ? -1 : 1, 0, 0, 1, mirrored.stream ? size.width : 0, 0)
    camera.draw(source)
    retouch(target, cameraCanvas, beauty, camera.face)
    if (isLit) lighten(target)
    if (isMute) drawSilence(target)
  }

  /** A running recording can't get another sound track, so this always starts a new one. */
  function send() {
    stopSending?.()
    stopSending = undefined
    if (!address || !picture || isResting) return
    const { film, camera } = picture
    stopSending = sendStream(context, address, new MediaStream(camera.sound ? [film, camera.sound] : [film]), onState)
  }

  function switchTo(current: Picture, camera: Camera) {
    const { sound } = current.camera
    current.camera.close()
    current.camera = camera
    camera.setLight(isLit)
    if (camera.sound) camera.sound.enabled = !isMute
    if (camera.sound !== sound) send()
  }

  /**
   * Opens the camera. The former one is closed first, as phones open only one at a time. Until the user has answered
   * the browser's question, a drawn picture is shown.
   */
  async function openCamera(current: Picture) {
    switchTo(current, noCamera)
    if (isResting) return
    const wanted = side
    const isWanted = () => picture === current && side === wanted && !isResting
    const asked = realCamera(side)
    const timer = setTimeout(
      () =>
        isWanted() &&
        switchTo(
          current,
          drawnCamera(wanted, () => isMute),
        ),
      answerTime,
    )
    const camera = await asked
    clearTimeout(timer)
    if (isWanted()) switchTo(current, camera ?? drawnCamera(wanted, () => isMute))
    else camera?.close()
  }

  function close() {
    address = ''
    send()
    if (!picture) return
    picture.stop()
    picture.camera.close()
    picture = undefined
  }

  return {
    open(into) {
      close()
      ;[side, isLit, isMute, isResting, beauty] = ['user', false, false, false, defaultBeauty]
      mirrored = { preview: false, stream: false }
      const canvas = createCanvas(into.ownerDocument)
      canvas.style.cssText = 'width: 100%; height: 100%; object-fit: cover'
      into.replaceChildren(canvas)
      const stop = tick(framesPerSecond, () => picture && draw(picture))
      const [film] = canvas.captureStream(framesPerSecond).getVideoTracks()
      picture = { canvas, film, stop, camera: noCamera }
      into.ownerDocument.defaultView!.addEventListener('pagehide', () => picture?.canvas === canvas && close())
      void openCamera(picture)
    },
    start(to, tell) {
      address = to
      onState = tell
      send()
    },
    stop() {
      address = ''
      send()
    },
    rest(on) {
      isResting = on
      send()
      if (picture) void openCamera(picture)
    },
    switchCamera() {
      if (!picture) return
      side = side === 'user' ? 'environment' : 'user'
      void openCamera(picture)
    },
    setMirror(on, where) {
      mirrored[where] = on
      const isTurned = mirrored.preview !== mirrored.stream
      if (picture) picture.canvas.style.transform = isTurned ? 'scaleX(-1)' : ''
    },
    setFlash(on) {
      isLit = on
      picture?.camera.setLight(on)
    },
    setMute(on) {
      isMute = on
      if (picture?.camera.sound) picture.camera.sound.enabled = !on
    },
    setBeauty: (values) => void (beauty = values),
  }
}
