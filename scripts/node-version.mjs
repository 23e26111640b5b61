/* Imported first of all, so that an older Node.js hears this and not a riddle. */
const [major, minor] = process.versions.node.split('.').map(Number)

/** The first good one of the versions that are cared for. */
const first = { 20: 19, 21: Infinity, 22: 12 }

if (major < 20 || minor < first[major]) {
  console.error(
    `This needs Node.js 20.19, 22.12 or newer; here runs ${process.version}. Get one at https://nodejs.org.`,
  )
  process.exit(1)
}
