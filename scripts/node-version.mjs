/* Imported first of all, so that an older Node.js hears this and not a riddle. */
const [major, minor] = process.versions.node.split('.').map(Number)

if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`This needs Node.js 20.19 or newer; here runs ${process.version}. Get one at https://nodejs.org.`)
  process.exit(1)
}
