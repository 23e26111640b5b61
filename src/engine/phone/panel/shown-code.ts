/** The address of a QR code's picture contains its text. */
function textOf({ src }: HTMLImageElement): string {
  if (!/createQrcode|\/code\.png/.test(src)) return ''
  const { searchParams } = new URL(src)
  return searchParams.get('text') ?? searchParams.get('url') ?? ''
}

/** The text of the QR code that the phone shows now. */
export function shownCode(): string {
  const pages = [...document.querySelectorAll<HTMLIFrameElement>('.window:not(.gone, .covered) iframe')].reverse()
  const images = pages.flatMap((page) => [...(page.contentDocument?.images ?? [])])
  return images.map(textOf).find(Boolean) ?? ''
}
