import { spawnSync } from 'node:child_process'

/** Whether this machine has a font with Chinese characters. All systems but Linux bring one. */
export const hasChineseFont = () =>
  process.platform !== 'linux' || !!spawnSync('fc-list', [':lang=zh', 'family']).stdout?.length

export const missingFont =
  'A font with Chinese characters is missing: install one, on Debian and Ubuntu with "apt install fontconfig fonts-noto-cjk".'

/** @type {boolean | undefined} */
let isLegible

/** Whether drawings can have texts. A font that is installed later counts from the next start on. */
export const drawsText = () => (isLegible ??= hasChineseFont())
