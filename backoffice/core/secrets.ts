import { createHash, randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'

const derive = promisify<string, string, number, Buffer>(scrypt)

const length = 32

const newSalt = () => randomBytes(16).toString('hex')

/** The text to store for a password. Hashing is slow on purpose, and runs beside the main thread. */
export async function hashOf(password: string): Promise<string> {
  const salt = newSalt()
  return `${salt}:${(await derive(password, salt, length)).toString('hex')}`
}

/** Like `hashOf`, but blocks the thread: only for the start of the server. */
export function hashNow(password: string): string {
  const salt = newSalt()
  return `${salt}:${scryptSync(password, salt, length).toString('hex')}`
}

/** Whether a password has this hash. */
export async function matches(password: string, hash: string): Promise<boolean> {
  const [salt, digest] = hash.split(':')
  return Boolean(digest) && timingSafeEqual(await derive(password, salt, length), Buffer.from(digest, 'hex'))
}

/** The salt of a hash. It is new for each password that a user sets, and says nothing about the password. */
export const saltOf = (hash: string) => hash.split(':')[0]

/** For secrets that nobody can guess, such as tokens. */
export const digest = (text: string) => createHash('sha256').update(text).digest('hex')
