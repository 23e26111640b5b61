/*
 * Resolves the project's Vite config for development and asks Vite which files it would serve.
 */
import { resolve } from 'node:path'
import { isFileServingAllowed, resolveConfig } from 'vite'
import { expect, it } from 'vitest'

it('gives away in development what the app is made of, and nothing else', async () => {
  const config = await resolveConfig({}, 'serve')
  const isServed = (path: string) => isFileServingAllowed(config, resolve(path))
  const ofTheApp = ['src/page.ts', 'config/index.ts', 'assets/image/icon/app.png', '.cache/icons.woff2']
  const others = ['.data/office.db', '.build-key?raw', '.cache/types.json', 'package.json', 'backoffice/main.ts']
  // The filter keeps the order, so the lists are equal only if `ofTheApp` passes whole and
  // `others` not at all.
  expect([...ofTheApp, ...others].filter(isServed)).toEqual(ofTheApp)
})
