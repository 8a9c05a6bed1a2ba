// Prints every screen address that the app knows, one a line.
import { createServer } from 'vite'

const server = await createServer({
  server: { middlewareMode: true, hmr: false, ws: false },
  appType: 'custom',
  logLevel: 'error',
  optimizeDeps: { noDiscovery: true, include: [] },
})
try {
  const { addresses } = await server.ssrLoadModule('/src/addresses.ts')
  console.log((await addresses()).join('\n'))
} finally {
  await server.close()
}
