import { readdirSync } from 'node:fs'
import type { Plugin, ViteDevServer } from 'vite'
import type { Vitest } from 'vitest/node'

const isSource = (url = '') => /^\/(src|backend|node_modules|@id|@fs)\//.test(url)
const isTest = (url = '') => /\.screen\.test\.ts/.test(url)

/** So many test files open most screens. */
const many = 20

function readSources({ environments, config }: ViteDevServer) {
  const names = readdirSync(`${config.root}/src`, { recursive: true, encoding: 'utf8' })
  const sources = names.filter(name => /\.(ts|vue)$/.test(name) && !name.endsWith('.test.ts'))
  return Promise.all(sources.map(name => environments.client.warmupRequest(`/src/${name}`)))
}

/**
 * Each test file loads the app anew, in some 1,500 modules that one server has to answer for. The browser keeps them for the run,
 * unless somebody is about to change them. Before many tests begin the server reads all sources, or the first ones would wait for it.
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
          const set = response.setHeader.bind(response)
          response.setHeader = (name, value) => set(name, value === 'no-cache' ? 'max-age=3600' : value)
        }
        if (isTest(request.url) && vitest.state.getPaths().length > many) await (reading ??= readSources(server))
        next()
      })
    },
  }
}
