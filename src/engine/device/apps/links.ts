/** Decodes a link for display. */
export function readable(link: string): string {
  try {
    return decodeURIComponent(link)
  } catch {
    return link
  }
}

/**
 * The address of a shopping platform's goods page in a link. The link may be an app's own one that contains the
 * address.
 */
export function goodsPageIn(link: string, siteUrl: string): string | undefined {
  const text = readable(link)
  const start = text.indexOf(`${siteUrl}partners/shop/`)
  return start < 0 ? undefined : text.slice(start).split(/['"\\]/)[0]
}
