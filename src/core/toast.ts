import './toast.css'

/** The paths of the pictures, in a box of 24 by 24. */
const pictures = {
  success:
    'M12 22c5.523 0 10-4.477 10-10S17.523 2 12 2S2 6.477 2 12s4.477 10 10 10m5.457-12.543L11 15.914l-4.207-4.207l1.414-1.414L11 13.086l5.043-5.043z',
  fail: 'M12 22C6.477 22 2 17.523 2 12S6.477 2 12 2s10 4.477 10 10s-4.477 10-10 10m0-11.414L9.172 7.757L7.757 9.172L10.586 12l-2.829 2.828l1.415 1.415L12 13.414l2.828 2.829l1.415-1.415L13.414 12l2.829-2.828l-1.415-1.415z',
  loading: 'M12 3a9 9 0 1 1-9 9h2a7 7 0 1 0 7-7z',
  addscore:
    'M12 22C6.477 22 2 17.523 2 12S6.477 2 12 2s10 4.477 10 10s-4.477 10-10 10m0-14.243L7.757 12L12 16.243L16.243 12z',
}

type Kind = keyof typeof pictures

const usual = 2000

/** Shows a toast, and returns a function that removes it. Does nothing while another toast is on show. */
function show(kind: Kind, title: string, score = ''): () => void {
  if (document.querySelector('.toast-hint')) return () => {}
  const box = document.createElement('div')
  box.className = `toast-hint ${kind}`
  box.setAttribute('role', 'status')
  box.innerHTML = `<svg viewBox="0 0 24 24"><path fill="currentColor" d="${pictures[kind]}"/></svg>`
  for (const [tag, text] of [
    ['span', title],
    ['strong', score],
  ]) {
    if (!text) continue
    const line = document.createElement(tag)
    line.textContent = text
    box.append(line)
  }
  document.body.append(box)
  return () => box.remove()
}

/** Short messages with a picture, in the middle of the page. Only one is shown at a time. */
export const toast = {
  success: (title: string, duration = usual) => void setTimeout(show('success', title), duration),
  fail: (title: string, duration = usual) => void setTimeout(show('fail', title), duration),
  /** Tells that the user has won points. */
  addscore: ({ msg, score }: { msg: string; score: string }, duration = usual) =>
    void setTimeout(show('addscore', msg, score), duration),
  /** Stays until it is closed: `const busy = toast.loading('加载中...')`, later `busy.close()`. */
  loading: (title = '') => ({ close: show('loading', title) }),
  /** Removes the toast that is on show. */
  hide: () => document.querySelector('.toast-hint')?.remove(),
}
