import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import encodeQR from 'qr'
import manifest from '../../config/manifest.json' with { type: 'json' }
import type { Office } from '../office.ts'
import { askForScan, scannedLogin, webOffices, type WebOffice } from './scan-login.ts'
import { userByUid } from './users.ts'

/** The login page of a web office. It shows a code, and waits until a user has scanned it with the app. */
export function webOffice(office: Office, of: WebOffice) {
  const { title } = webOffices[of]
  const app = new Hono()

  app.get('/', (c) => {
    const { text, lgtoken } = askForScan(office, new URL('/', c.req.url).href, of)
    return c.html(
      html`<!doctype html>
        <html lang="zh-CN">
          <meta charset="utf-8" />
          <title>${manifest.name} · ${title}</title>
          <style>
            body {
              display: grid;
              place-content: center;
              gap: 16px;
              height: 100vh;
              margin: 0;
              font:
                16px/1.6 system-ui,
                sans-serif;
              color: #333;
              text-align: center;
              background: #f7f7f7;
            }
            main {
              padding: 40px 56px;
              border-radius: 20px;
              background: #fff;
            }
            svg {
              width: 240px;
            }
            code {
              font-size: 12px;
              color: #999;
              user-select: all;
            }
          </style>
          <main>
            <h2>${title}登录</h2>
            ${raw(encodeQR(text, 'svg'))}
            <p>用${manifest.name}扫一扫</p>
            <code>${text}</code>
          </main>
          <script type="module">
            const ask = async () => (await fetch('${c.req.path}/login?lgtoken=${lgtoken}')).json()
            for (let login = await ask(); ; login = await ask()) {
              if (login.username) document.querySelector('main').textContent = '登录成功，' + login.username
              if (login.username) break
              await new Promise((next) => setTimeout(next, 1500))
            }
          </script>
        </html>`,
    )
  })

  app.get('/login', (c) => {
    const uid = scannedLogin(office, c.req.query('lgtoken') ?? '')
    return c.json({ username: uid ? userByUid(office, uid)?.username : '' })
  })

  return app
}
