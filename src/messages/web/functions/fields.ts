import { engine } from '@/engine/page'

/** Reads a field of a web page's call as text. If it is empty or of another type, `otherwise` is returned. */
export const text = (value: unknown, otherwise = '') =>
  (typeof value === 'string' || typeof value === 'number') && value !== '' ? String(value) : otherwise

export const showToast = (msg: string, duration = 3000) => engine.toast({ msg, duration, location: 'middle' })
