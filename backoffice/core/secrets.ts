import { createHash, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

const derive = (secret: string, salt: string) => scryptSync(secret, salt, 32)

/** What is kept of a password: enough to know it again, too little to learn it. */
export function sealed(secret: string): string {
  const salt = randomBytes(16).toString('hex')
  return `${salt}:${derive(secret, salt).toString('hex')}`
}

export function fits(secret: string, kept: string): boolean {
  const [salt, digest] = kept.split(':')
  return Boolean(digest) && timingSafeEqual(derive(secret, salt), Buffer.from(digest, 'hex'))
}

/**
 * Tells one kept secret from the next of the same owner, and nothing of it. Wrong tries at the old one don't count for the
 * new.
 */
export const nameOf = (kept: string) => kept.split(':')[0]

/** For secrets that nobody can guess, such as tokens. */
export const digest = (text: string) => createHash('sha256').update(text).digest('hex')
