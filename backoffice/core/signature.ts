import { createHash, createHmac } from 'node:crypto'
import { buildSettings, sealKey } from '../../config/settings.ts'

export const build = buildSettings()

export const md5 = (text: string) => createHash('md5').update(text, 'utf8').digest('hex')

/** Lists and records are not signed, nor are texts that look like JSON. */
const isSigned = ([name, value]: [string, string]) =>
  name !== 'signToken' && !name.includes('[') && value !== 'undefined' && !/[{[]/.test(value)

/** The signature that a call with these fields must carry. */
export function signToken(fields: Record<string, string>): string {
  const pairs = Object.entries(fields)
    .filter(isSigned)
    .sort(([one], [other]) => (one < other ? 1 : -1))
    .map(([name, value]) => `${name}=${value}&`)
  return md5(`${fields.unionid ?? build.signPrefix}${pairs.join('')}${build.serverAuthCode}`.toLowerCase())
}

const key = sealKey()

/** Signs a text, to prove later that this server has made it. The app doesn't know the key. */
export const seal = (text: string) => createHmac('sha256', key).update(text).digest('base64url').slice(0, 20)
