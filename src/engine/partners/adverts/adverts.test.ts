import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { loadSettings } from '../../device/settings'
import { createChrome } from '../../phone/chrome'
import type { PhoneContext } from '../../phone/world'
import { createAdverts } from '.'

beforeEach(() => {
  vi.useFakeTimers()
  // The test environment doesn't have this function.
  vi.stubGlobal('reportError', console.error)
})
afterEach(() => void vi.unstubAllGlobals())

it.each([
  [14, false],
  [15, true],
])('a video that the back key closes after %i seconds brings a reward: %s', async (seconds, rewarded) => {
  const settings = loadSettings()
  const chrome = createChrome(document.body, settings)
  const video = createAdverts({ chrome, settings, online: () => true } as PhoneContext).rewardVideo({ placement: '' })
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  chrome.back()
  expect(await video).toEqual({ shown: true, rewarded })
})
