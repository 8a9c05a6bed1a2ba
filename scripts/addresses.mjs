// Prints every screen address that the app knows, one a line. With --one-each: one for each component.
import { createServer } from 'vite'

const server = await createServer({
  server: { middlewareMode: true, hmr: false, ws: false },
  appType: 'custom',
  // The first screens come with their tables, and their controls import styles, which Node.js alone cannot.
  ssr: { noExternal: ['vant'] },
  logLevel: 'error',
  optimizeDeps: { noDiscovery: true, include: [] },
})
try {
  const { addresses } = await server.ssrLoadModule('/src/addresses.ts')
  console.log((await addresses(process.argv.includes('--one-each'))).join('\n'))
} finally {
  await server.close()
}
