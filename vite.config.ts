import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import { embeddedBackend } from './scripts/vite/embeddedBackend.ts'
import { codeSplitting } from './scripts/vite/files.ts'
import { iconFont } from './scripts/vite/iconFont.ts'
import { dataLicenses, licenseFile } from './scripts/vite/licenses.ts'
import { offline } from './scripts/vite/offline.ts'

const pathOf = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  resolve: { alias: { '@': pathOf('./src'), '@backend': pathOf('./backend') } },
  plugins: [
    vue(),
    // Only the controls of the library are imported automatically. The app's own components are imported by name.
    components({ dirs: [], dts: pathOf('./components.d.ts'), resolvers: [VantResolver()] }),
    embeddedBackend(),
    iconFont(),
    dataLicenses(),
    offline(),
  ],
  // Handhelds keep the web view with which they were sold.
  build: {
    license: { fileName: licenseFile },
    target: ['chrome74', 'safari13'],
    cssTarget: ['chrome74', 'safari13'],
    // The chart library is one large file, which is loaded after the screen that needs it.
    chunkSizeWarningLimit: 700,
    rolldownOptions: { output: { codeSplitting } },
  },
  server: { host: true },
  preview: { host: true },
})
