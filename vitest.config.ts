import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

export default mergeConfig(
  app,
  defineConfig({
    test: {
      include: ['{src,backoffice,config,scripts}/**/*.test.ts'],
      environment: 'happy-dom',
      restoreMocks: true,
    },
  }),
)
