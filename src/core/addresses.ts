import { build } from '@config'

/** The server's root, ending in "/". The app is served by the server that it talks to. */
export const siteUrl = () => `${location.origin}/`

/** The address of something that is named in full, without its scheme, or as a path of the site. */
export function wholeAddress(address: string): string {
  if (address.includes('http') || address.startsWith('data:') || address.startsWith('blob:')) return address
  return address.startsWith('//') ? `http:${address}` : siteUrl() + address.replace(/^\//, '')
}

const wrap = (name: string) => build.prefix + name + build.suffix

/** The path of a page by its route: `goods/search` lies at `pelDogoodsVux/pelDosearchVux`. */
export const pagePath = (route: string) => route.split('/').map(wrap).join('/')

const unwrap = (name: string) => name.slice(build.prefix.length, -build.suffix.length)

/** The route of a page by its path. */
export const routeOf = (path: string) => path.split('/').map(unwrap).join('/')
