import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'google-chrome', 'google-chrome-stable', 'chromium-browser']

/** The installed Chromium: the one that the setting CHROMIUM names, or the first on the path. */
export const findChromium = () =>
  process.env.CHROMIUM ??
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find((file) => existsSync(file))

/** Other systems than Linux bring their own. */
const hasChineseFont = () => process.platform !== 'linux' || !!spawnSync('fc-list', [':lang=zh']).stdout?.length

/** What the journeys need and the machine lacks, told for people; nothing when all is there. */
export function missingForBrowser() {
  if (!findChromium()) return 'Chromium is missing: install it, or name it in the setting CHROMIUM.'
  if (!hasChineseFont()) return 'A font with Chinese characters is missing: install one, such as fonts-noto-cjk.'
}

/** How to get them where Debian's packages may be installed. */
export const debianInstall =
  process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')
    ? 'apt-get update && apt-get install --yes --no-install-recommends chromium fonts-noto-cjk fontconfig'
    : undefined
