import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

export default mergeConfig(
  app,
  defineConfig({
    test: {
      restoreMocks: true,
      // On a busy machine the first test of a file waits long for its imports.
      testTimeout: 20_000,
      projects: [
        { extends: true, test: { name: 'app', include: ['src/**/*.test.ts'], environment: 'happy-dom' } },
        { extends: true, test: { name: 'node', include: ['{backoffice,config,scripts}/**/*.test.ts'] } },
      ],
    },
  }),
)
