import type { Preferences } from './types'

const prefix = 'preference:'

export const preferences: Preferences = {
  get: async (key) => localStorage.getItem(prefix + key) ?? '',
  set: (key, value) => localStorage.setItem(prefix + key, value),
  remove: (key) => localStorage.removeItem(prefix + key),
}
