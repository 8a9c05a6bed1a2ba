// The app with the embedded backend, for commands that may be the first on a machine: nothing but Node.js is imported at once.
import { installPackages } from './install.mjs'

/** Installs what is missing, builds the app and serves it. */
export async function serveApp(options) {
  installPackages()
  const { build, preview } = await import('vite')
  await build({ mode: 'embedded', logLevel: 'warn' })
  return preview({ mode: 'embedded', ...options })
}

/** The same for a program that drives it. */
export const serveToBrowser = () => serveApp({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
