// Serves the app with the embedded backend. Packages are imported dynamically, since they may not be installed yet.
import { installPackages } from './install.mjs'

/** Installs what is missing, builds the app and serves it. */
export async function serveApp(options) {
  installPackages()
  const { build, preview } = await import('vite')
  await build({ mode: 'embedded', logLevel: 'warn' })
  return preview({ mode: 'embedded', ...options })
}

/** Serves the app on a free local port, for scripts that control a browser. */
export const serveToBrowser = () => serveApp({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
