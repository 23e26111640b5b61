import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

export default mergeConfig(
  app,
  defineConfig({
    test: {
      restoreMocks: true,
      // Test files follow each other in one environment, which takes a third of the time, and in any order.
      isolate: false,
      setupFiles: './vitest.setup.ts',
      sequence: { shuffle: { files: true, tests: false } },
      // On a busy machine the first test of a file waits long for its imports.
      testTimeout: 60_000,
      projects: [
        {
          extends: true,
          test: {
            name: 'app',
            include: ['src/**/*.test.ts'],
            environment: 'happy-dom',
            sequence: { groupOrder: 1 },
          },
        },
        {
          extends: true,
          test: {
            name: 'node',
            include: ['{backoffice,config,scripts}/**/*.test.ts'],
            sequence: { groupOrder: 2 },
          },
        },
      ],
    },
  }),
)
