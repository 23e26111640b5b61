/** Acceleration without gravity, in metres per second squared. Walking stays below this. */
const strongMovement = 14
/** This many strong movements within a second count as a shake. */
const movementsOfAShake = 3
const second = 1000

/** iPhones report movements only after the app has asked the user, which it may do only during a tap. */
type Asking = typeof DeviceMotionEvent & { requestPermission?: () => Promise<string> }

export const shaking = {
  ask: () => void (globalThis.DeviceMotionEvent as Asking | undefined)?.requestPermission?.().catch(() => undefined),
}

/** Calls `shaken` whenever the real device is shaken. Some browsers report no movements. */
export function watchShaking(shaken: () => void) {
  let times: number[] = []
  let restsUntil = 0

  addEventListener('devicemotion', ({ acceleration }) => {
    const { x, y, z } = acceleration ?? {}
    const now = Date.now()
    if (now < restsUntil || Math.hypot(x ?? 0, y ?? 0, z ?? 0) < strongMovement) return
    times = [...times.filter((time) => now - time < second), now]
    if (times.length < movementsOfAShake) return
    times = []
    restsUntil = now + second
    shaken()
  })
}
