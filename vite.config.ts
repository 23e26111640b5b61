import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import { chunks } from './config/chunks.ts'
import { icons } from './config/icons.mjs'
import { pages } from './config/pages.ts'
import { buildSettings } from './config/settings.ts'
import { tapsAreLinks } from './config/taps.ts'

const path = (relative: string) => fileURLToPath(new URL(relative, import.meta.url))

export default defineConfig({
  plugins: [
    vue({ template: { transformAssetUrls: false, compilerOptions: { nodeTransforms: [tapsAreLinks] } } }),
    pages(),
    icons(),
  ],
  publicDir: 'assets',
  resolve: {
    alias: { '@icons': path('./config/icons.json'), '@config': path('./config/index.ts'), '@': path('./src') },
  },
  define: { __BUILD_SETTINGS__: JSON.stringify(buildSettings()), __VUE_OPTIONS_API__: 'false' },
  server: {
    // Others may reach this server, too: they get what the app is made of, and nothing else that lies here.
    fs: { allow: ['src', 'config', 'assets', 'node_modules', 'index.html', 'page.html', '.cache/icons.woff2'] },
  },
  build: {
    assetsDir: 'code',
    assetsInlineLimit: 0,
    modulePreload: { polyfill: false },
    // What others wrote wants to be named wherever copies go: packages here, icons in assets/icon-licences.md.
    license: { fileName: 'licences.md' },
    // The library for charts, which comes when the first one is shown.
    chunkSizeWarningLimit: 600,
    rolldownOptions: {
      input: { phone: path('./index.html'), page: path('./page.html') },
      // They do something when they are loaded, and nothing that anybody needs who doesn't use them.
      treeshake: {
        moduleSideEffects: [{ test: /dompurify|src.kit.(.*index\.ts|shorts|.*\.vue$)/, sideEffects: false }],
      },
      output: { codeSplitting: { groups: chunks } },
    },
  },
})
