import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import { embeddedBackend } from './scripts/vite/embeddedBackend.ts'
import { codeSplitting } from './scripts/vite/files.ts'
import { iconFont } from './scripts/vite/iconFont.ts'
import { offline } from './scripts/vite/offline.ts'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  resolve: { alias: { '@': at('./src'), '@backend': at('./backend') } },
  plugins: [
    vue(),
    // Only the ready-made controls come by themselves; the app's own components are imported by name.
    components({ dirs: [], dts: at('./components.d.ts'), resolvers: [VantResolver()] }),
    embeddedBackend(),
    iconFont(),
    offline(),
  ],
  // Handhelds keep the web view they were sold with.
  build: {
    target: ['chrome74', 'safari13'],
    cssTarget: ['chrome74', 'safari13'],
    // The charts come in one file, after the screen that draws one.
    chunkSizeWarningLimit: 700,
    rolldownOptions: { output: { codeSplitting } },
  },
  server: { host: true },
  preview: { host: true },
})
