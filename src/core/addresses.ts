import { build } from '@config'

/** The root of the server's addresses, with "/" at its end. The app is loaded from the server that it calls. */
export const siteUrl = () => `${location.origin}/`

/** Completes an address that has no scheme, or is a path on the server. */
export function wholeAddress(address: string): string {
  if (address.includes('http') || address.startsWith('data:') || address.startsWith('blob:')) return address
  return address.startsWith('//') ? `http:${address}` : siteUrl() + address.replace(/^\//, '')
}

const wrap = (name: string) => build.prefix + name + build.suffix

/** The path of a page, from its route: `goods/search` becomes `pelDogoodsVux/pelDosearchVux`. */
export const pagePath = (route: string) => route.split('/').map(wrap).join('/')

const unwrap = (name: string) => name.slice(build.prefix.length, -build.suffix.length)

/** The route of a page, from its path. */
export const routeOf = (path: string) => path.split('/').map(unwrap).join('/')
