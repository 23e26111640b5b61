import { existsSync } from 'node:fs'
import { createRequire } from 'node:module'
import { delimiter, isAbsolute, join, resolve } from 'node:path'
import { hasChineseFont, missingFont } from '../backoffice/drawing/font.mjs'

const { env, platform } = process

const onPath = (names) => (env.PATH ?? '').split(delimiter).flatMap((folder) => names.map((name) => join(folder, name)))

/** Where systems have browsers that aren't on the path. */
const places = {
  darwin: ['Google Chrome', 'Chromium', 'Microsoft Edge'].map(
    (name) => `/Applications/${name}.app/Contents/MacOS/${name}`,
  ),
  win32: ['Google/Chrome/Application/chrome.exe', 'Microsoft/Edge/Application/msedge.exe'].flatMap((file) =>
    [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA].map((folder) => join(folder ?? '', file)),
  ),
}

/** The one that `npx playwright install` brings. */
function ownOfPlaywright() {
  try {
    return createRequire(import.meta.url)('@playwright/test').chromium.executablePath()
  } catch {
    return ''
  }
}

/** The installed Chromium: the one that the setting CHROMIUM names, or else the first there is. */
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

/** What the journeys need and the machine lacks, told for people; nothing when all is there. */
export function missingForBrowser() {
  if (env.CHROMIUM && !findChromium()) return `There is no browser at ${env.CHROMIUM}, as the setting CHROMIUM says.`
  if (!findChromium()) return 'Chromium is missing: install it, or Chrome, or name one in the setting CHROMIUM.'
  if (!hasChineseFont()) return missingFont
}

/** How to get them where Debian's packages may be installed. */
export const debianInstall =
  !env.CHROMIUM && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')
    ? 'apt-get update && apt-get install --yes --no-install-recommends chromium fonts-noto-cjk fontconfig'
    : undefined
