import { engine, frameName, H, on, storage } from '@/engine/page'

/* The back key in window `root`, where there is no window to go back to. */

/** Names of frames, each after a "|". */
const listKey = 'keybackFrame'
/** The frame from which the picture viewer was opened. */
const viewerKey = 'keybackViewer'
const viewer = 'frame-openImage-top'

/** Registers a frame that the back key closes first. */
export function pelDosetKeybackFrameVux(name: string) {
  const frames = storage.get<string>(listKey) ?? ''
  if (frames.includes(name)) return
  storage.set(listKey, `${frames}|${name}`)
  if (name.includes(viewer)) storage.set(viewerKey, frameName)
}

/** Closes the registered frames; false when none is open any more. */
function closeFrames(): boolean {
  const open = engine.frameNames()
  const frames = (storage.get<string>(listKey) ?? '').split('|').filter((name) => open.includes(name))
  storage.remove(listKey)
  for (const frame of frames) {
    if (frame.includes(viewer)) H.execScript('root', storage.get(viewerKey) ?? '', 'pelDoimageCloseVux')
    else H.closeFrame(frame)
  }
  return frames.length > 0
}

const pressTime = 1000

/** Two presses within a second leave the app; `isTaken` may have another use for one. */
export function leaveByDoubleBack(isTaken = () => false) {
  let firstPress = -Infinity
  on('keyback', () => {
    if (isTaken()) return
    if (performance.now() - firstPress < pressTime) {
      storage.remove('connectionType')
      return engine.closeApp()
    }
    firstPress = performance.now()
    H.toast(`再按一次退出${engine.device.facts.appName}`, 'bottom', pressTime)
  })
}

export const pelDokeybackListenerVux = () => leaveByDoubleBack(closeFrames)
