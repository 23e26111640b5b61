import { createHmac, randomBytes } from 'node:crypto'
import { slice, type Office } from '../office.ts'

/** Known to this server only, so the app can't sign anything in a partner's name. */
const keys = slice('partner-keys', () => ({ signing: randomBytes(32).toString('hex') }))

export const signature = (office: Office, text: string) =>
  createHmac('sha256', keys(office).signing).update(text).digest('hex')
