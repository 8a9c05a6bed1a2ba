import { existsSync, readdirSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { browserPath } from './scripts/browser.mjs'
import { testServer } from './scripts/vite/testServer.ts'
import packages from './package.json' with { type: 'json' }
import app from './vite.config.ts'

const controls = readdirSync('node_modules/vant/es').filter(name => existsSync(`node_modules/vant/es/${name}/style`))

// A run of a few tests fails early if an element never appears. In a full run the machine is busy, so actions have no such limit.
const limits = process.env.ALL_TESTS ? {} : { actionTimeout: 60_000 }

export default mergeConfig(
  app,
  defineConfig({
    test: {
      // More workers than processors, since most tests wait for their page.
      maxWorkers: Math.ceil(availableParallelism() * 1.5),
      // High limits, since a busy machine is slow, and passing tests do not wait for them.
      testTimeout: 300_000,
      hookTimeout: 300_000,
      projects: [
        {
          extends: true,
          mode: 'embedded',
          test: {
            name: 'plain',
            include: ['{src,backend,scripts}/**/*.test.ts'],
            exclude: ['**/*.screen.test.ts'],
            environment: 'node',
            // The tables import the first screens, whose controls import styles. Node.js cannot load these by itself.
            server: { deps: { inline: ['vant'] } },
          },
        },
        {
          extends: true,
          mode: 'embedded',
          plugins: [testServer()],
          // A package that is discovered late would reload the page in the middle of a test.
          optimizeDeps: {
            include: [
              'vue',
              'vant/es',
              ...controls.map(name => `vant/es/${name}/style/index`),
              ...Object.keys(packages.dependencies),
              'barcode-detector/ponyfill',
              'pdfjs-dist/legacy/build/pdf.mjs',
              'pdfjs-dist/legacy/build/pdf.worker.mjs',
            ],
            // Otherwise the controls run in their test mode, in which all fields have the same id and labels find the wrong one.
            rolldownOptions: { transform: { define: { 'process.env.NODE_ENV': '"development"' } } },
          },
          test: {
            name: 'screens',
            include: ['src/**/*.screen.test.ts'],
            setupFiles: ['./src/testing/setup.ts'],
            expect: { poll: { timeout: 30_000 } },
            browser: {
              enabled: true,
              headless: true,
              connectTimeout: 300_000,
              screenshotFailures: false,
              provider: playwright({ launchOptions: { executablePath: browserPath() }, ...limits }),
              instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
            },
          },
        },
      ],
    },
  }),
)
