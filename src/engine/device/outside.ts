import { build } from '@config'

const isThisMachine = (host: string) => /^(localhost|127\.0\.0\.1|\[::1\])$/.test(host)

/**
 * The address of a page outside the app, or `undefined` if it isn't a web address. The partners' pages that this server
 * plays lie at the app's own address. They get another host name for the same machine, so that the browser treats them
 * as another site.
 */
export function outsideAddress(address: string, site = location.href): URL | undefined {
  if (!URL.canParse(address, site)) return undefined
  const url = new URL(address, site)
  if (!/^https?:$/.test(url.protocol)) return undefined
  if (url.origin === new URL(site).origin && isThisMachine(url.hostname)) url.hostname = build.partnerHost
  return url
}
