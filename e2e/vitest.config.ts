import { availableParallelism } from 'node:os'
import { defineConfig, mergeConfig } from 'vitest/config'
import app from '../vite.config.ts'

// The walk through all screens imports the tables of the app, so the walks need its configuration.
export default mergeConfig(
  app,
  defineConfig({
    root: import.meta.dirname,
    mode: 'embedded',
    envDir: '..',
    test: {
      include: ['*.walk.ts'],
      // The tables import the first screens, whose controls import styles. Node.js cannot load these by itself.
      server: { deps: { inline: ['vant'] } },
      // Each walk has a browser and a backend of its own, so more workers than processors are no faster.
      maxWorkers: availableParallelism(),
      // High limits, since a busy machine is slow, and passing walks do not wait for them.
      testTimeout: 600_000,
      hookTimeout: 600_000,
      expect: { poll: { timeout: 120_000 } },
    },
  }),
)
