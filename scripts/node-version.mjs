/* Has to be the first import: an older Node.js fails at the others with unclear errors. */
const [major, minor] = process.versions.node.split('.').map(Number)

/** The first minor version that works, by major version. All newer ones work. */
const first = { 20: 19, 21: Infinity, 22: 12 }

if (major < 20 || minor < first[major]) {
  console.error(
    `This needs Node.js 20.19, 22.12 or newer; here runs ${process.version}. Get one at https://nodejs.org.`,
  )
  process.exit(1)
}
