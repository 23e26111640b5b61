import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import { icons } from './config/icons.mjs'
import { pages } from './config/pages.ts'
import { buildSettings } from './config/settings.ts'

const path = (relative: string) => fileURLToPath(new URL(relative, import.meta.url))

export default defineConfig({
  plugins: [vue({ template: { transformAssetUrls: false } }), pages(), icons()],
  publicDir: 'assets',
  resolve: { alias: { '@config': path('./config/index.ts'), '@': path('./src') } },
  define: { __BUILD_SETTINGS__: JSON.stringify(buildSettings()) },
  build: {
    target: 'es2023',
    assetsDir: 'code',
    assetsInlineLimit: 0,
    rolldownOptions: { input: { phone: path('./index.html'), page: path('./page.html') } },
  },
})
