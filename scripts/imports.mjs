import { dirname, relative, resolve } from 'node:path'

const sources = resolve(import.meta.dirname, '../src')

/** Each may import those before it; every other folder may import all of these, and its neighbours. */
const order = ['engine', 'core', 'kit']

/** What a folder shows to others. The engine shows what pages import, and the types on which page and phone agree. */
const door = /^(engine\/(page|contract|device\/types|partners\/types)|(?!engine$)[^/]+)(\/index)?(\.ts)?$/

const agreed = /^engine\/(contract|plain|coordinates|taps|device\/types|partners\/types)(\.ts)?$/
const ofPages = /^engine\/page(\/|$)/
const forTests = /\/testing(\.ts)?$/

/** Says what is wrong with an import, both ends told as paths below src, or nothing. */
function fault(from, to) {
  if (to.startsWith('../backoffice')) return 'The app reaches the back office by requests only.'
  if (to.startsWith('..')) return
  if (forTests.test(from) || (forTests.test(to) && from.endsWith('.test.ts'))) return
  if (/\/pages\/.*\.vue$/.test(to) && !from.endsWith('.test.ts'))
    return 'Pages are opened, never imported: move what others need out of the page.'

  const [here] = from.split('/')
  const [there] = to.split('/')
  const above = (folder) => !order.includes(folder)

  // The entry of the page document puts these together, so it sees their inside.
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
 * The floors of the back office, from the top: what only the server itself loads, which is the past, the life of the
 * fans and what partners show; then the parts of the app, and below them what they share. Whatever isn't named stands on
 * the ground: the office, the endpoints, money.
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

/** The same for the back office, both ends told as paths below it. Types may come from above. */
const faultBelow = (from, to, isType) =>
  !isType && !/\.test\.ts$/.test(from) && heightOf(to) > heightOf(from)
    ? `${to} stands above ${from}: let it declare what it does, with fromAbove or a function such as whenOrderIs.`
    : undefined

const isOfTypes = ({ type, importKind, exportKind, specifiers = [] }) =>
  type === 'TSImportType' ||
  importKind === 'type' ||
  exportKind === 'type' ||
  (specifiers.length > 0 && specifiers.every((one) => one.importKind === 'type'))

/** The linter's rule for the way in which the folders of src, and those of the back office, may import each other. */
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
