import { dirname, relative, resolve } from 'node:path'

const sources = resolve(import.meta.dirname, '../src')

/** Each of these folders may import those before it. All other folders may import all of these, and each other. */
const order = ['engine', 'core', 'kit']

/** The files that other folders may import: the `index.ts`, and in the engine the part for pages and the shared types. */
const door = /^(engine\/(page|contract|device\/types|partners\/types)|(?!engine$)[^/]+)(\/index)?(\.ts)?$/

const agreed = /^engine\/(contract|plain|coordinates|taps|device\/types|partners\/types)(\.ts)?$/
const ofPages = /^engine\/page(\/|$)/
const forTests = /\/testing(\.ts)?$/

/** The message for a forbidden import; `undefined` if it is allowed. Both paths are relative to `src`. */
function fault(from, to) {
  if (to.startsWith('../backoffice')) return 'The app reaches the back office by requests only.'
  if (to.startsWith('..')) return
  if (forTests.test(from) || (forTests.test(to) && from.endsWith('.test.ts'))) return
  if (/\/pages\/.*\.vue$/.test(to) && !from.endsWith('.test.ts'))
    return 'Pages are opened, never imported: move what others need out of the page.'

  const [here] = from.split('/')
  const [there] = to.split('/')
  const above = (folder) => !order.includes(folder)

  // The entry of the page document may import everything that all pages need.
  if (from === 'page.ts')
    return above(there) || to.startsWith('engine/phone') ? 'Every page would load this.' : undefined

  if (here === 'engine' && there === 'engine') {
    if (ofPages.test(from) === ofPages.test(to) || agreed.test(to)) return
    return 'Page and phone meet only in contract.ts, plain.ts, coordinates.ts, taps.ts and the types of device and partners.'
  }
  if (here === there) return
  if (!above(here) && (above(there) || order.indexOf(there) > order.indexOf(here)))
    return `${here} stands below ${there}.`
  if (!door.test(to)) return `Import the index.ts of ${there}, never its inside.`
}

const server = resolve(import.meta.dirname, '../backoffice')

/**
 * The layers of the back office, from the top. A file may import its own layer and those below. Files that aren't listed are
 * in the lowest layer, such as office.ts, endpoints.ts and money.ts.
 */
const floors = [
  [
    ...['past', 'fans', 'calls', 'tables', 'server', 'main', 'index', 'testing', 'shell/first-look'],
    ...['goods/media', 'goods/platform-pages', 'partners/index', 'partners/clerk', 'partners/robot-service'],
    ...['partners/wechat', 'partners/sites/index', 'partners/sites/rebate-shops'],
    ...['partners/sites/tasks', 'partners/sites/workshop'],
  ],
  [
    ...['content', 'earnings', 'live', 'mall', 'marketing', 'merchant', 'messages'],
    ...['o2o', 'orders', 'rebate', 'robot', 'sharing', 'specials'],
  ],
  ['trade'],
  ['wares'],
  ['goods'],
  ['accounts'],
  ['partners'],
  ['shell', 'drawing', 'core', 'pictures', 'picture-routes', 'once'],
]

const heightOf = (path) => {
  const isIn = (place) => path === `${place}.ts` || path.startsWith(`${place}/`)
  const floor = floors.findIndex((places) => places.some(isIn))
  return floor < 0 ? 0 : floors.length - floor
}

/** Like `fault`, for the back office. Types may be imported from higher layers. */
const faultBelow = (from, to, isType) =>
  !isType && !/\.test\.ts$/.test(from) && heightOf(to) > heightOf(from)
    ? `${to} stands above ${from}: let it declare what it does, with fromAbove or a function such as whenOrderIs.`
    : undefined

const isOfTypes = ({ type, importKind, exportKind, specifiers = [] }) =>
  type === 'TSImportType' ||
  importKind === 'type' ||
  exportKind === 'type' ||
  (specifiers.length > 0 && specifiers.every((one) => one.importKind === 'type'))

/** The linter's rule for imports between folders. */
export const imports = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const [root, faultOf] = context.filename.startsWith(server) ? [server, faultBelow] : [sources, fault]
    const from = relative(root, context.filename)
    if (from.startsWith('..')) return {}

    const check = (node) => {
      const { source } = node
      const name = source?.value ?? source?.literal?.value
      if (typeof name !== 'string' || !/^(@|\.\.?)\//.test(name)) return
      const target = name.startsWith('@/') ? resolve(sources, name.slice(2)) : resolve(dirname(context.filename), name)
      const message = faultOf(from, relative(root, target), isOfTypes(node))
      if (message) context.report({ node: source, message })
    }
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
      TSImportType: check,
    }
  },
}
