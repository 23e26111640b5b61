/** Browsers slow down the timers of a window that lies behind another one, but not those of a worker. */
const beat = 'onmessage = ({ data }) => setInterval(() => postMessage(0), data)'

/** Runs something so many times a second, whether the window is in front or not. Returns how to stop it. */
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
