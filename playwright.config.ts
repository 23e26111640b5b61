import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

// Each run keeps its traces to itself, so that several can go on side by side. Workers read it from here, too.
process.env.JOURNEYS_OUTPUT ??= mkdtempSync(join(tmpdir(), 'journeys-'))

export default defineConfig({
  testDir: 'journeys',
  outputDir: process.env.JOURNEYS_OUTPUT,
  globalSetup: './journeys/support/build.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // A journey that needs a second try is named in the report.
  retries: process.env.CI ? 1 : 0,
  workers: '75%',
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    permissions: ['clipboard-read', 'clipboard-write'],
    trace: 'retain-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
