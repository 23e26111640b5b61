import createDOMPurify from 'dompurify'

/** Elements for formatting, pictures and links. Scripts, forms and frames aren't allowed. */
const tags =
  'a b big blockquote br center code dd del div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins li ol p pre s section small span strike strong sub sup table tbody td tfoot th thead tr u ul'
const attributes = 'align alt color colspan height href rowspan size src style title width'

const styles = ['color', 'background-color', 'font-size', 'font-weight', 'text-align']

/** Allows addresses of the web and relative ones, but no other schemes, such as `javascript:`. */
const address = /^(?:https?:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i

function createPurifier() {
  const purifier = createDOMPurify(window)
  purifier.addHook('uponSanitizeAttribute', (_element, attribute) => {
    if (attribute.attrName !== 'style') return
    attribute.attrValue = attribute.attrValue
      .split(';')
      .filter((rule) => styles.includes(rule.split(':')[0].trim().toLowerCase()))
      .join(';')
  })
  // Otherwise screen readers read out the address of the picture.
  purifier.addHook('afterSanitizeAttributes', (element) => {
    if (element.matches('img:not([alt])')) element.setAttribute('alt', '')
  })
  return purifier
}

let purify: ReturnType<typeof createPurifier> | undefined

/**
 * Removes everything dangerous from a text with markup. Escaped tags stay text. A text that the server sends escaped as
 * a whole needs `pelDohtmldecodeVux` first.
 */
export const sanitize = (html: string): string =>
  (purify ??= createPurifier()).sanitize(html, {
    ALLOWED_TAGS: tags.split(' '),
    ALLOWED_ATTR: attributes.split(' '),
    ALLOWED_URI_REGEXP: address,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
