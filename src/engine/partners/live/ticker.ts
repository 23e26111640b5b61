/** Runs in a worker, as browsers slow down the timers of a window in the background. */
const beat = 'onmessage = ({ data }) => setInterval(() => postMessage(0), data)'

/**
 * Calls `run` several times per second, also while the window is in the background. Returns a function that stops it.
 */
export function tick(perSecond: number, run: () => void) {
  const code = URL.createObjectURL(new Blob([beat], { type: 'text/javascript' }))
  const worker = new Worker(code)
  worker.onmessage = run
  worker.postMessage(1000 / perSecond)
  return () => {
    worker.terminate()
    URL.revokeObjectURL(code)
  }
}
