import type { Preferences } from './types'

const mark = 'preference:'

export const preferences: Preferences = {
  get: async (key) => localStorage.getItem(mark + key) ?? '',
  set: (key, value) => localStorage.setItem(mark + key, value),
  remove: (key) => localStorage.removeItem(mark + key),
}
