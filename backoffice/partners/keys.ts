import { createHmac, randomBytes } from 'node:crypto'
import { slice, type Office } from '../office.ts'

/** Signs in the name of partners. The app doesn't know it. */
const keys = slice('partner-keys', () => ({ signing: randomBytes(32).toString('hex') }))

export const signature = (office: Office, text: string) =>
  createHmac('sha256', keys(office).signing).update(text).digest('hex')
