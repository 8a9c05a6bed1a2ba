import { readdirSync } from 'node:fs'
import type { Plugin, ViteDevServer } from 'vite'
import type { Vitest } from 'vitest/node'

const isSource = (url = '') => /^\/(src|backend|node_modules|@id|@fs)\//.test(url)
const isTest = (url = '') => /\.screen\.test\.ts/.test(url)

/** Number of test files above which a run opens most screens. */
const largeRun = 20

function readSources({ environments, config }: ViteDevServer) {
  const names = readdirSync(`${config.root}/src`, { recursive: true, encoding: 'utf8' })
  const sources = names.filter(name => /\.(ts|vue)$/.test(name) && !name.endsWith('.test.ts'))
  return Promise.all(sources.map(name => environments.client.warmupRequest(`/src/${name}`)))
}

/**
 * Speeds up the screen tests, each of which loads the app anew: some 1,500 modules from one server. The browser caches them for
 * the run, except in watch mode. Before a large run, the server reads all sources, so that the first tests do not wait for it.
 */
export function testServer(): Plugin {
  let vitest: Vitest
  let reading: Promise<unknown> | undefined
  return {
    name: 'test-server',
    configureVitest: context => void ({ vitest } = context),
    configureServer(server) {
      server.middlewares.use(async (request, response, next) => {
        if (!vitest.config.watch && isSource(request.url)) {
          const setHeader = response.setHeader.bind(response)
          response.setHeader = (name, value) => setHeader(name, value === 'no-cache' ? 'max-age=3600' : value)
        }
        if (isTest(request.url) && vitest.state.getPaths().length > largeRun) await (reading ??= readSources(server))
        next()
      })
    },
  }
}
