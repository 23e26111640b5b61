import './node-version.mjs'
import { build, install } from './prepare.mjs'
import './end-with-npm.mjs'

install()
build()

const { register } = await import('tsx/esm/api')
register()
await import('../backoffice/main.ts')
