/** Keeps the screen from going dark. Browsers release the lock whenever their window is hidden. */
export function createWakeLock() {
  let isWanted = false
  let lock: WakeLockSentinel | undefined

  async function hold() {
    if (!isWanted || document.hidden || (lock && !lock.released)) return
    lock = await navigator.wakeLock?.request('screen').catch(() => undefined)
    if (!isWanted) void lock?.release()
  }

  document.addEventListener('visibilitychange', hold)

  return (isOn: boolean) => {
    if (isOn === isWanted) return
    isWanted = isOn
    if (isOn) void hold()
    else void lock?.release()
  }
}
