import { existsSync, readdirSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { browserPath } from './scripts/browser.mjs'
import { testServer } from './scripts/vite/testServer.ts'
import packages from './package.json' with { type: 'json' }
import app from './vite.config.ts'

const controls = readdirSync('node_modules/vant/es').filter(name => existsSync(`node_modules/vant/es/${name}/style`))

// Whoever runs a few tests hears soon of what never shows. All of them keep the machine busy, and wait.
const patience = process.env.ALL_TESTS ? {} : { actionTimeout: 60_000 }

export default mergeConfig(
  app,
  defineConfig({
    test: {
      // Most wait a lot for their page.
      maxWorkers: Math.ceil(availableParallelism() * 1.5),
      // A busy machine takes longer; while tests pass, a limit costs nothing.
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
            // The first screens come with their tables, and their controls import styles, which Node.js alone cannot.
            server: { deps: { inline: ['vant'] } },
          },
        },
        {
          extends: true,
          mode: 'embedded',
          plugins: [testServer()],
          // Found late, a package makes the page reload in the middle of a test.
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
            // Else the controls run as for their own tests, where all fields have one id, and no label finds its own.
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
              provider: playwright({ launchOptions: { executablePath: browserPath() }, ...patience }),
              instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
            },
          },
        },
      ],
    },
  }),
)
