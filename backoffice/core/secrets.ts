import { createHash, randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'

const derive = promisify<string, string, number, Buffer>(scrypt)

const length = 32

const newSalt = () => randomBytes(16).toString('hex')

/** What is stored of a password: enough to check it, too little to learn it. It takes long on purpose, beside the main thread. */
export async function hashOf(password: string): Promise<string> {
  const salt = newSalt()
  return `${salt}:${(await derive(password, salt, length)).toString('hex')}`
}

/** Like `hashOf`, for the start of the server: everything else waits meanwhile. */
export function hashNow(password: string): string {
  const salt = newSalt()
  return `${salt}:${scryptSync(password, salt, length).toString('hex')}`
}

/** Whether a password is the one of which this hash is stored. */
export async function matches(password: string, hash: string): Promise<boolean> {
  const [salt, digest] = hash.split(':')
  return Boolean(digest) && timingSafeEqual(await derive(password, salt, length), Buffer.from(digest, 'hex'))
}

/** Differs for each password that a user has set, and tells nothing of it. */
export const saltOf = (hash: string) => hash.split(':')[0]

/** For secrets that nobody can guess, such as tokens. */
export const digest = (text: string) => createHash('sha256').update(text).digest('hex')
