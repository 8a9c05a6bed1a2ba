// Runs the app's own sources in Node.js, for commands that ask what it knows.
import { createServer } from 'vite'

/** `load` gives a module by its path; without `close` the process stays. */
export async function openSources() {
  const server = await createServer({
    mode: 'embedded',
    server: { middlewareMode: true, hmr: false, ws: false },
    appType: 'custom',
    // The first screens come with their tables, and their controls import styles, which Node.js alone cannot.
    ssr: { noExternal: ['vant'] },
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true, include: [] },
  })
  return { load: path => server.ssrLoadModule(path), close: () => server.close() }
}
