import { build } from '@config'

const isThisMachine = (host: string) => /^(localhost|127\.0\.0\.1|\[::1\])$/.test(host)

/**
 * Where a page of other people lies; nothing when that isn't on the web. Partners that this installation plays answer at
 * the app's own address. They get another name for the same machine, and are then as strange to the browser as any other.
 */
export function outsideAddress(address: string, site = location.href): URL | undefined {
  if (!URL.canParse(address, site)) return undefined
  const url = new URL(address, site)
  if (!/^https?:$/.test(url.protocol)) return undefined
  if (url.origin === new URL(site).origin && isThisMachine(url.hostname)) url.hostname = build.partnerHost
  return url
}
