import type { Backdrop } from '../drawing/backdrop.ts'
import type { Banner } from '../drawing/banner.ts'
import type { BrandMark } from '../drawing/brand-mark.ts'
import type { Invitation } from '../drawing/posters.ts'
import type { Licence } from '../drawing/licence.ts'
import type { ShopFront } from '../drawing/shop-front.ts'
import type { Lettering } from '../drawing/signs.ts'
import type { Studio } from '../drawing/studio.ts'
import { seal } from './signature.ts'

/*
 * Addresses of pictures that this server draws. They are relative, so that stored ones are right at every host. The app
 * completes addresses with the word "static" or "data" in them. Each has a seal: the server draws nothing new without it.
 */

const sealOf = (file: string, query: URLSearchParams) => seal(`${file}?${query}`)

/** A picture that is described by a query. */
function drawn(file: string, facts: Record<string, string>) {
  const query = new URLSearchParams(facts)
  return `pic/static/${file}?${query}&seal=${sealOf(file, query)}`
}

/** A picture that is described by its path. */
const named = (path: string) => `pic/${path}.${seal(path)}.webp`

export function isSealed(url: string): boolean {
  const { pathname, searchParams: query } = new URL(url)
  const [, path, mark] = /^(?:\/pic)?\/(.+)\.([\w-]{20})\.webp/.exec(pathname) ?? []
  if (path) return mark === seal(path)
  const given = query.get('seal')
  query.delete('seal')
  return given === sealOf(pathname.split('/').at(-1)!, query)
}

/** An illustration on a background of the colour `hue`. */
export const drawingAddress = (name: string, hue: number) => named(`${name}/${hue}`)

/** The picture of a user: an illustration, such as an animal. */
export const avatarAddress = (name: string, hue: number) => named(`static/avatar/${name}/${hue}`)

export const iconAddress = (name: string) => named(`static/icon/${name}`)

/** A line icon of the set "ri" in a colour of six hexadecimal digits. */
export const signAddress = (name: string, color = '333333') => `pic/static/sign/${name}/${color}.svg`

/** A heading; with a background colour, a button. */
export const letteringAddress = (words: Lettering) => drawn('lettering.svg', { ...words })

/** A banner. Page designs scale it to the width of the screen. */
export const bannerAddress = ({
  width = 1030,
  height = 430,
  ...banner
}: Omit<Banner, 'width' | 'height'> & Partial<Banner>) =>
  drawn('banner.webp', { ...banner, hue: String(banner.hue), width: String(width), height: String(height) })

/** The background behind the header and the first banner of a page. */
export const backdropAddress = ({ emoji, hue }: Backdrop) => drawn('backdrop.webp', { emoji, hue: String(hue) })

/** An anchor at work. */
export const studioAddress = ({ host, emoji, hue }: Studio) => drawn('studio.webp', { host, emoji, hue: String(hue) })

/** A poster to invite friends. Its QR code opens the app with the invitation, or the page `link`. */
export const invitationAddress = ({ hue, ...words }: Omit<Invitation, 'link'> & Partial<Invitation>) =>
  drawn('invitation.jpg', { ...words, hue: String(hue) })

/** The logo of a brand. */
export const brandAddress = ({ name, since, hue }: BrandMark) => drawn('brand.webp', { name, since, hue: String(hue) })

/** A local shop, seen from the street. */
export const frontAddress = ({ name, emoji, hue }: ShopFront) => drawn('front.webp', { name, emoji, hue: String(hue) })

/** The business licence of a shop. */
export const licenceAddress = (licence: Licence) => drawn('licence.webp', { ...licence })

/** A QR code with this text. */
export const codeAddress = (text: string) => drawn('code.png', { text })

export const uploadAddress = (name: string) => `upload/data/${name}`

/** A complete address, for screens that don't complete relative ones. */
export const absolute = (siteUrl: string, address: string) =>
  !address || /^https?:/.test(address) ? address : siteUrl + address

/** The address that opens the app with an invitation code. The app's scanner looks for `appname`. */
export const inviteAddress = (siteUrl: string, inviteCode = '') =>
  `${siteUrl}?appname=${new URL(siteUrl).host}&code=${encodeURIComponent(inviteCode)}`
