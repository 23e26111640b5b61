import { vi } from 'vitest'
import './src/engine/substitutes.ts'

/* Runs before each test file. The environment is that of the file before; modules, page and storage are new. */
vi.resetModules()
vi.useRealTimers()
globalThis.document?.body.replaceChildren()
globalThis.localStorage?.clear()
