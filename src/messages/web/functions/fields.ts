import { engine } from '@/engine/page'

/** A field of a web page as a text: anything may stand there. */
export const text = (value: unknown, otherwise = '') =>
  (typeof value === 'string' || typeof value === 'number') && value !== '' ? String(value) : otherwise

export const say = (msg: string, duration = 3000) => engine.toast({ msg, duration, location: 'middle' })
