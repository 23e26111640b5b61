const picture = '/image/icon/nowifi.png'

/** Shown in place of a page that can't be loaded. It contains its styles, as those couldn't be loaded either. */
const notice = `
  <div style="position: fixed; inset: 0; display: grid; place-content: center; justify-items: center; gap: 10px;
    background: #f7f7f7; color: #999; font: 14px system-ui, sans-serif">
    <img src="${picture}" alt="" width="96" />
    <p style="margin: 0">当前无网络，稍后刷新重试</p>
    <button style="padding: 7px 18px; border: 1px solid #ff454d; border-radius: 99px; background: none;
      color: #ff454d; font: inherit">刷新一下</button>
  </div>`

export function showNoConnection({ contentDocument }: HTMLIFrameElement, retry: () => void) {
  const { body } = contentDocument!
  body.innerHTML = notice
  body.querySelector('button')!.onclick = retry
}

/** Loads the picture of the notice while there is a connection. */
export const loadNotice = () => requestIdleCallback(() => (new Image().src = picture))
