import { vi } from 'vitest'
import './src/engine/substitutes.ts'

/* Runs before each test file. The environment is that of the file before; modules and page are new, as a page's are. */
vi.resetModules()
vi.useRealTimers()
globalThis.document?.body.replaceChildren()
