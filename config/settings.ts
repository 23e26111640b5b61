import { createHash } from 'node:crypto'
import { existsSync, linkSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { BuildSettings } from './index.ts'
import manifest from './manifest.json' with { type: 'json' }

const root = join(dirname(fileURLToPath(import.meta.url)), '..')
/** Outside `.data/`: when the records are removed, open apps can still sign their calls. */
const keyFile = join(root, '.build-key')
/** Beside the records, because these have addresses that are sealed with it. */
const recordsKeyFile = join(root, '.data', 'build-key')

/** The key in a file. If several processes make it at the same time, all of them use the first one. */
function keyIn(file: string, first: () => string): string {
  if (existsSync(file)) return readFileSync(file, 'utf8')
  mkdirSync(dirname(file), { recursive: true })
  const own = `${file}-${process.pid}`
  writeFileSync(own, first(), { mode: 0o600 })
  try {
    linkSync(own, file)
  } catch (failure) {
    if (!existsSync(file)) throw failure
  } finally {
    rmSync(own)
  }
  return readFileSync(file, 'utf8')
}

/** A secret of this installation, made at the first start. */
const installationKey = () =>
  keyIn(keyFile, () => (existsSync(recordsKeyFile) ? readFileSync(recordsKeyFile, 'utf8') : crypto.randomUUID()))

/** Derives the secret for one purpose. It is the same at each start. */
const derive = (purpose: string, key = installationKey()) =>
  createHash('sha256').update(`${purpose}:${key}`).digest('hex')

/** The key that seals the addresses of pictures. */
export const sealKey = () => derive('seal', keyIn(recordsKeyFile, installationKey))

const letters = (hex: string) => hex.replace(/\d/g, (digit) => 'ghijklmnop'[Number(digit)])

/** Browsers resolve names that end in `.localhost` to this machine. */
const partnerHost = 'partners.localhost'

/** The settings that the app and the back office share. */
export function buildSettings(): BuildSettings {
  const value = (name: string, otherwise: () => string) => process.env[`APP_${name}`] ?? otherwise()
  return {
    serverAuthCode: value('serverAuthCode', () => derive('sign').slice(0, 20).toUpperCase()),
    signPrefix: value('signPrefix', () => letters(derive('prefix')).slice(0, 9)),
    smsSignSuffix: value('smsSignSuffix', () => derive('sms').slice(0, 11)),
    firewallToken: value('firewallToken', () => derive('upload').slice(0, 19)),
    serverAppid: value('serverAppid', () => manifest.appId),
    prefix: 'pelDo',
    suffix: 'Vux',
    appTypeGloble: value('appTypeGloble', () => 'taoke,mall'),
    robotServiceUrl: value('robotServiceUrl', () => '/robot-service/'),
    captchaImage: value('captchaImage', () => '/image/bg/captcha.webp'),
    keywordService: value('keywordService', () => '/partners/shop'),
    tencentMapKey: value('tencentMapKey', () => ''),
    partnerHost: value('partnerHost', () => partnerHost),
    trustedHosts: value('trustedHosts', () => partnerHost),
    couponPartner: value('couponPartner', () => '/partners/coupons/seller/app/classify'),
    foodPartner: value('foodPartner', () => '/partners/food/api/classify'),
    webMiniProgram: value('webMiniProgram', () => 'gh_5f2c1d7a90b3'),
    miniProgramGoods: value('miniProgramGoods', () => 'goods'),
    samplePicture: value('samplePicture', () => '/image/icon/app.png'),
  }
}
