/** A link as people read it. */
export function readable(link: string): string {
  try {
    return decodeURIComponent(link)
  } catch {
    return link
  }
}

/** The goods page of a shopping platform to which a link leads, be it wrapped in the link of an app. */
export function goodsPageIn(link: string, siteUrl: string): string | undefined {
  const text = readable(link)
  const start = text.indexOf(`${siteUrl}partners/shop/`)
  return start < 0 ? undefined : text.slice(start).split(/['"\\]/)[0]
}
