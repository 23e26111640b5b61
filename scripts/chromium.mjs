import { existsSync } from 'node:fs'
import { createRequire } from 'node:module'
import { delimiter, isAbsolute, join, resolve } from 'node:path'
import { hasChineseFont, missingFont } from '../backoffice/drawing/font.mjs'

const { env, platform } = process

const onPath = (names) => (env.PATH ?? '').split(delimiter).flatMap((folder) => names.map((name) => join(folder, name)))

/** The usual places of browsers that aren't on the path. */
const places = {
  darwin: ['Google Chrome', 'Chromium', 'Microsoft Edge'].map(
    (name) => `/Applications/${name}.app/Contents/MacOS/${name}`,
  ),
  win32: ['Google/Chrome/Application/chrome.exe', 'Microsoft/Edge/Application/msedge.exe'].flatMap((file) =>
    [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA].map((folder) => join(folder ?? '', file)),
  ),
}

/** The browser that `npx playwright install` has installed. */
function ownOfPlaywright() {
  try {
    return createRequire(import.meta.url)('@playwright/test').chromium.executablePath()
  } catch {
    return ''
  }
}

/** The path of Chromium: the one in the setting CHROMIUM, or the first that is installed. */
export function findChromium() {
  const { CHROMIUM } = env
  const isThere = (file) => existsSync(file)
  if (CHROMIUM) return [...(isAbsolute(CHROMIUM) ? [] : onPath([CHROMIUM])), resolve(CHROMIUM)].find(isThere)
  const known = [
    ...onPath(['chromium', 'google-chrome', 'google-chrome-stable', 'chromium-browser']),
    ...(places[platform] ?? []),
  ]
  return known.find(isThere) ?? [ownOfPlaywright()].find(isThere)
}

/** A message about what the journeys need but this machine doesn't have; `undefined` if everything is installed. */
export function missingForBrowser() {
  if (env.CHROMIUM && !findChromium()) return `There is no browser at ${env.CHROMIUM}, as the setting CHROMIUM says.`
  if (!findChromium()) return 'Chromium is missing: install it, or Chrome, or name one in the setting CHROMIUM.'
  if (!hasChineseFont()) return missingFont
}

/** The command that installs both on Debian; `undefined` on other systems, and without the rights. */
export const debianInstall =
  !env.CHROMIUM && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')
    ? 'apt-get update && apt-get install --yes --no-install-recommends chromium fonts-noto-cjk fontconfig'
    : undefined
