import { spawnSync } from 'node:child_process'

/** Whether this machine can write Chinese. Other systems than Linux bring a font for it. */
export const hasChineseFont = () =>
  process.platform !== 'linux' || !!spawnSync('fc-list', [':lang=zh', 'family']).stdout?.length

export const missingFont =
  'A font with Chinese characters is missing: install one, on Debian and Ubuntu with "apt install fontconfig fonts-noto-cjk".'

/** @type {boolean | undefined} */
let isLegible

/** Whether texts in drawings can be read. A font that comes later is seen by the next start. */
export const drawsText = () => (isLegible ??= hasChineseFont())
