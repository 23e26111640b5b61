/** A picture of a code tells in its address what it holds. */
function textOf({ src }: HTMLImageElement): string {
  if (!/createQrcode|\/code\.png/.test(src)) return ''
  const { searchParams } = new URL(src)
  return searchParams.get('text') ?? searchParams.get('url') ?? ''
}

/** The text of the code that the phone shows, so that it can lie before the camera of whoever logs in next. */
export function shownCode(): string {
  const pages = [...document.querySelectorAll<HTMLIFrameElement>('.window:not(.gone, .covered) iframe')].reverse()
  const images = pages.flatMap((page) => [...(page.contentDocument?.images ?? [])])
  return images.map(textOf).find(Boolean) ?? ''
}
