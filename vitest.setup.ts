import { vi } from 'vitest'

/* Runs before each test file. The environment is that of the file before; modules and page are new, as a page's are. */
vi.resetModules()
vi.useRealTimers()
globalThis.document?.body.replaceChildren()
