/**
 * How links are found in a text that people share. Both rules are known for what they do to a text, and the server
 * counts on it: the usual one ends at the first character that it doesn't know, such as "%" or ":", and that for JD runs
 * on into words that follow the link.
 */
const usual = /https?:\/\/[\w=?./&-]+/g
const ofJd = /https?:\/\/(?:[\w-]+.)+[:\d+]?(?:\/[\w./?%&=-]*)?/gi

/** Puts one link in place of all that stand in a text. */
export const replaceLinks = (text: string, link: string, shopType?: string) =>
  text.replace(shopType === 'J' ? ofJd : usual, () => link)
