import type { Server as HttpServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { resolve } from 'node:path'
import { serve, type HttpBindings } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono, type Context } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { getCookie } from 'hono/cookie'
import { cors } from 'hono/cors'
import { createMiddleware } from 'hono/factory'
import { webOffice } from './accounts/scan-page.ts'
import { isLocal } from './addresses.ts'
import { answerCall, bringsFile, mostBytes } from './calls.ts'
import { callsFrom } from './core/callers.ts'
import { build } from './core/signature.ts'
import { turns } from './core/turns.ts'
import { refuse } from './endpoints.ts'
import { isFileName } from './files.ts'
import { goodsMedia } from './goods/media.ts'
import { platformPages } from './goods/platform-pages.ts'
import { shopPosterPictures } from './mall/shop-posters.ts'
import { appPackage, packagePath } from './messages/app-package.ts'
import { saveAfter, letTimePass, type Office } from './office.ts'
import { partners } from './partners/index.ts'
import { closedPage } from './partners/page.ts'
import { answerLines } from './partners/lines.ts'
import { robotService } from './partners/robot-service.ts'
import { sendFile } from './send-file.ts'
import { codes, pictures, whileAwaited } from './picture-routes.ts'

interface ServerOptions {
  /** The folder of the built app; `undefined` in development, where another server has it. */
  app?: string
  /** Whether this server plays the partners, too. By default only if other machines can't reach it. */
  partners?: boolean
  host?: string
  /** 0 (the default) chooses a free port. */
  port?: number
}

export interface Server {
  office: Office
  /** Ends in "/". */
  url: string
  close(): Promise<void>
}

const forEver = 'public, max-age=31536000, immutable'

const types: Record<string, string> = {
  jpg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  mp4: 'video/mp4',
  webm: 'video/webm',
}

/** Browsers show their copy at once, also offline, and renew it in the background. */
const renewed = 'public, max-age=600, stale-while-revalidate=31536000'

/** Files in `code/` have a hash in their names, so they never change. Pages are checked each time. */
function caching(path: string) {
  if (path.includes('/code/')) return forEver
  return path.endsWith('.html') ? 'no-cache' : renewed
}

/** The paths that a real phone loads from the network. All other files belong to the installed app. */
const fromNetwork = ['/index.php', '/upload/*', '/pic/*', '/partners/*', '/robot-service/*']

/** Drops the requests of a phone whose device panel says "no connection". */
const hangUp = createMiddleware<{ Bindings: HttpBindings }>(async (c, next) => {
  if (getCookie(c, 'connection') !== 'none') return next()
  c.env.incoming.socket.destroy()
  return c.body(null)
})

/**
 * Keeps partners' pages out of the app's origin. On this machine they have a host name of their own. Phones in the network
 * open them at the app's address, so there they are sandboxed.
 */
const asStrangers = createMiddleware(async (c, next) => {
  await next()
  const { hostname } = new URL(c.req.url)
  if (hostname === build.partnerHost || hostname.endsWith('.localhost')) return
  c.header('content-security-policy', 'sandbox allow-scripts allow-forms allow-popups')
})

type HttpContext = Context<{ Bindings: HttpBindings }>

const addressOf = (c: HttpContext) => c.env?.incoming?.socket.remoteAddress ?? ''

/** A header of a proxy in front of this server. It counts only from this machine: others could claim anything. */
const fromProxy = (c: HttpContext, header: string) =>
  /^(::ffff:)?127\.|^::1$/.test(addressOf(c))
    ? c.req
        .header(header)
        ?.split(',')
        .map((part) => part.trim())
    : undefined

/** Gives requests the scheme that the browser used. All addresses in replies follow from the address of the request. */
const withOuterScheme = createMiddleware<{ Bindings: HttpBindings }>((c, next) => {
  if (fromProxy(c, 'x-forwarded-proto')?.at(0) === 'https')
    c.req.raw = new Request(c.req.url.replace(/^http:/, 'https:'), c.req.raw)
  return next()
})

/** How long a phone waits for an answer, in milliseconds. */
const answerTimeout = 30_000
/** An upload ends when nothing has come for this time, in milliseconds. */
const uploadPause = 10_000

/** Uploads are in memory until they are checked, so only a few large ones are accepted at once. */
const largeUpload = turns({ most: 12, each: 4 })

/** Ends requests that take too long to arrive. Reads a few large files at a time. */
const inTime = createMiddleware<{ Bindings: HttpBindings }>(async (c, next) => {
  const incoming = c.env?.incoming
  const end = setTimeout(() => incoming?.destroy(), answerTimeout)
  function read() {
    incoming?.socket.setTimeout(uploadPause)
    incoming?.once('end', () => incoming.socket.setTimeout(0))
    return next()
  }
  try {
    const size = Number(c.req.header('content-length') ?? Infinity)
    if (!bringsFile(c.req.url)) await next()
    else await (size < 1_000_000 ? read() : largeUpload(read, c.req.raw.signal))
  } finally {
    clearTimeout(end)
  }
})

/** The whole server as a function from request to response. */
export function application(office: Office, options: ServerOptions = {}) {
  const app = new Hono<{ Bindings: HttpBindings }>()
  app.use(withOuterScheme)
  app.use((c, next) => callsFrom(fromProxy(c, 'x-forwarded-for')?.at(-1) || addressOf(c), next))
  app.use(async (c, next) => {
    await letTimePass(office)
    try {
      await saveAfter(office, next)
    } catch (failure) {
      console.error('What a request changed could not be written:', failure)
      // The changes are undone, so the reply must not report a success.
      c.res = undefined
      c.res = c.json(refuse('数据未能保存，请稍后再试'), 507)
    }
  })
  for (const path of fromNetwork) app.use(path, hangUp)
  app.use('/partners/*', asStrangers)
  // Phones save pictures by script, also those of another host.
  app.use('/pic/*', cors(), whileAwaited)
  app.get('/index.php', whileAwaited, codes)
  app.use('/index.php', inTime)
  app.use('/index.php', (c, next) => bodyLimit({ maxSize: mostBytes(c.req.url) })(c, next))
  app.on(['GET', 'POST'], '/index.php', async (c) => {
    const reply = await answerCall(office, c.req.raw)
    if (reply === 'lost') return c.body(null, 504)
    return c.json(reply, 200, { 'cache-control': 'no-store', date: new Date(office.now()).toUTCString() })
  })

  app.get('/upload/data/:name{.+}', async (c) => {
    const name = c.req.param('name')
    const type = types[name.split('.').at(-1) ?? '']
    const file = type && isFileName(name) && (await office.files.open(name))
    if (!file) return c.notFound()
    return sendFile(c, file, {
      'content-type': type,
      'cache-control': forEver,
      'x-content-type-options': 'nosniff',
    })
  })

  app.get(packagePath, (c) => {
    const version = c.req.param('name')!.replace(/\.\w+$/, '')
    return c.body(appPackage(version), 200, { 'content-type': 'application/vnd.android.package-archive' })
  })

  app.route('/pic', pictures)
  app.route('/pic/goods', goodsMedia(office))
  app.route('/pic/small-shop', shopPosterPictures(office))
  app.route('/office', webOffice(office, 'operator'))
  app.route('/shopadmin', webOffice(office, 'merchant'))
  if (options.partners ?? true) {
    app.route('/partners', partners(office))
    app.route('/partners/shop', platformPages(office))
    app.route('/robot-service', robotService(office))
  } else {
    app.all('/partners/*', (c) => c.html(closedPage(), 503))
  }
  if (options.app) {
    const root = resolve(options.app)
    app.use(serveStatic({ root, onFound: (path, c) => c.header('cache-control', caching(path)) }))
  }
  return app
}

/**
 * Starts a server for an office.
 *
 *     const { url, office, close } = await createServer(new Office())
 */
export async function createServer(office: Office, options: ServerOptions = {}): Promise<Server> {
  const { host = '127.0.0.1', port = 0, partners = isLocal(host) } = options
  const { fetch } = application(office, { ...options, partners })
  const server = serve({ fetch, hostname: host, port }) as HttpServer
  const hangUpLines = answerLines(server, office, partners)
  await new Promise((listening, failed) => server.once('listening', listening).once('error', failed))

  const address = server.address() as AddressInfo
  const name = host === '0.0.0.0' || host === '::' ? 'localhost' : host.includes(':') ? `[${host}]` : host
  return {
    office,
    url: `http://${name}:${address.port}/`,
    close() {
      const closed = new Promise<void>((done) => server.close(() => done()))
      // Otherwise `server.close()` waits for calls that get no reply.
      server.closeAllConnections()
      hangUpLines()
      return closed
    },
  }
}
