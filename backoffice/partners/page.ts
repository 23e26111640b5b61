import { html } from 'hono/html'

export type Markup = ReturnType<typeof html>

const styles = html`<style>
  body {
    margin: 0;
    padding-bottom: 96px;
    font:
      15px/1.6 system-ui,
      'Noto Sans CJK SC',
      sans-serif;
    color: #333;
    background: #f7f7f7;
  }
  a {
    color: inherit;
    text-decoration: none;
  }
  img {
    display: block;
    width: 100%;
  }
  section {
    margin: 10px;
    padding: 14px;
    border-radius: 12px;
    background: #fff;
  }
  b {
    font-size: 26px;
    color: #ff454d;
  }
  s {
    color: #999;
  }
  .row {
    display: flex;
    align-items: center;
    gap: 12px;
  }
  .row img {
    flex: none;
    width: 88px;
    border-radius: 8px;
  }
  .row div {
    flex: 1;
    min-width: 0;
  }
  button {
    padding: 8px 20px;
    border: 0;
    border-radius: 24px;
    font: inherit;
    color: #fff;
    background: linear-gradient(90deg, #ff7a3d, #ff454d);
  }
  button:disabled {
    background: #ccc;
  }
  h1,
  h2 {
    margin: 0;
    font-size: 17px;
  }
  small {
    color: #999;
  }
  .banner {
    display: flex;
    align-items: center;
    justify-content: space-between;
    color: #fff;
  }
  .banner img {
    width: 84px;
  }
  .banner small {
    color: inherit;
  }
  footer {
    position: fixed;
    inset: auto 0 0;
    padding: 10px 14px calc(10px + env(safe-area-inset-bottom));
    background: #fff;
  }
  footer button {
    width: 100%;
    padding: 12px;
  }
</style>`

/**
 * A web page of a partner. It sends its address and title to the phone, which can't read them in a page of another origin.
 * Its scripts call the app with `app('copy', { content })`.
 */
export const partnerPage = (title: string, content: Markup) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, viewport-fit=cover" />
      <title>${title}</title>
      ${styles}
      <script>
        const app = (call, fields) => parent.postMessage({ call, fields }, '*')
      </script>
      ${content}
      <script>
        parent.postMessage({ loaded: location.href, title: document.title }, '*')
      </script>
    </html>`

/** Shown in place of all partners' pages when the partners are off. */
export const closedPage = () =>
  partnerPage(
    '服务暂不可用',
    html`<section>
      <h1>服务暂不可用</h1>
      <small>请返回，稍后再试</small>
    </section>`,
  )
