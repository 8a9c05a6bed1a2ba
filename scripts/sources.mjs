// Loads the sources of the app in Node.js, for scripts that need its tables.
import { createServer } from 'vite'

/** `load` imports a module by its path. The process only ends after `close`. */
export async function openSources() {
  const server = await createServer({
    mode: 'embedded',
    server: { middlewareMode: true, hmr: false, ws: false },
    appType: 'custom',
    // The tables import the first screens, whose controls import styles. Node.js cannot load these by itself.
    ssr: { noExternal: ['vant'] },
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true, include: [] },
  })
  return { load: path => server.ssrLoadModule(path), close: () => server.close() }
}
