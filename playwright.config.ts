import { existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

// Each run keeps its traces to itself, so that several can go on side by side. Workers read it from here, too.
process.env.JOURNEYS_OUTPUT ??= ownFolder()

function ownFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'journeys-'))
  process.once('exit', () => {
    const hasTraces = existsSync(folder) && readdirSync(folder).some((name) => !name.startsWith('.'))
    if (!hasTraces) rmSync(folder, { recursive: true, force: true })
  })
  return folder
}

export default defineConfig({
  testDir: 'journeys',
  outputDir: process.env.JOURNEYS_OUTPUT,
  globalSetup: './journeys/support/build.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // The second try of a journey is named in the report, and keeps a trace: writing one each time would slow down all.
  retries: 2,
  workers: '75%',
  timeout: 120_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    // A window that still slides in can't be tapped where it will be.
    contextOptions: { reducedMotion: 'reduce' },
    // No time zone: phone and office both go by the clock of this machine, so that a day is the same one for them.
    locale: 'zh-CN',
    permissions: ['clipboard-read', 'clipboard-write'],
    trace: 'on-first-retry',
    launchOptions: { executablePath: findChromium() },
  },
})
