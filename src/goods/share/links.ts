/**
 * The patterns that find links in a shared text. The server relies on their exact behaviour. The usual pattern ends at
 * the first unknown character, such as "%" or ":". The pattern for JD may include words after the link.
 */
const usualLink = /https?:\/\/[\w=?./&-]+/g
const jdLink = /https?:\/\/(?:[\w-]+.)+[:\d+]?(?:\/[\w./?%&=-]*)?/gi

/** Replaces every link in the text by `link`. */
export const replaceLinks = (text: string, link: string, shopType?: string) =>
  text.replace(shopType === 'J' ? jdLink : usualLink, () => link)
