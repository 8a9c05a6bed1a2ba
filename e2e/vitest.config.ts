import { availableParallelism } from 'node:os'
import { defineConfig, mergeConfig } from 'vitest/config'
import app from '../vite.config.ts'

// The walk through all screens asks the app's own tables what there is.
export default mergeConfig(
  app,
  defineConfig({
    root: import.meta.dirname,
    mode: 'embedded',
    envDir: '..',
    test: {
      include: ['*.walk.ts'],
      // The first screens come with their tables, and their controls import styles, which Node.js alone cannot.
      server: { deps: { inline: ['vant'] } },
      // Each has a browser and a backend of its own: more at once are no faster.
      maxWorkers: availableParallelism(),
      // A busy machine takes longer; while walks pass, a limit costs nothing.
      testTimeout: 600_000,
      hookTimeout: 600_000,
      expect: { poll: { timeout: 120_000 } },
    },
  }),
)
