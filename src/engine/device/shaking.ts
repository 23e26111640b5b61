/** Metres per second squared, without gravity: a walk stays below it. */
const strong = 14
/** So many strong moves within a second are a shake. */
const moves = 3
const second = 1000

/** iPhones tell how they move only to who has asked, within a tap. */
type Asking = typeof DeviceMotionEvent & { requestPermission?: () => Promise<string> }

export const shaking = {
  ask: () => void (globalThis.DeviceMotionEvent as Asking | undefined)?.requestPermission?.().catch(() => undefined),
}

/** Tells each time when somebody shakes the device on which this runs, where the browser says how it moves. */
export function watchShaking(shaken: () => void) {
  let times: number[] = []
  let restsUntil = 0

  addEventListener('devicemotion', ({ acceleration }) => {
    const { x, y, z } = acceleration ?? {}
    const now = Date.now()
    if (now < restsUntil || Math.hypot(x ?? 0, y ?? 0, z ?? 0) < strong) return
    times = [...times.filter((time) => now - time < second), now]
    if (times.length < moves) return
    times = []
    restsUntil = now + second
    shaken()
  })
}
