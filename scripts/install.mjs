// Brings what the project needs onto a machine that has only Node.js. Uses nothing but Node.js itself.
import { spawn, spawnSync } from 'node:child_process'
import { closeSync, existsSync, openSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

/** Runs a command where its output can be seen. Answers whether it went well. */
export function run(command, ...args) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' })
  if (error) console.error(error.message)
  return status === 0
}

/** Runs a command beside others, with its output in a file. Says whether it went well. */
export function runBeside(file, command, ...args) {
  const output = openSync(file, 'w')
  const child = spawn(command, args, { cwd: root, stdio: ['ignore', output, output], shell: process.platform === 'win32' })
  closeSync(output)
  return new Promise(resolve => {
    child.on('error', error => (console.error(error.message), resolve(false)))
    child.on('close', code => resolve(code === 0))
  })
}

const read = path => (existsSync(join(root, path)) ? readFileSync(join(root, path), 'utf8') : '')

/** The packages that are installed must be those that the lock file names. */
function packagesFit() {
  const wanted = JSON.parse(read('package-lock.json')).packages
  const installed = JSON.parse(read('node_modules/.package-lock.json') || '{"packages":{}}').packages
  return Object.keys(wanted).every(path => !path || wanted[path].optional || installed[path]?.version === wanted[path].version)
}

export function installPackages() {
  if (packagesFit()) return
  console.log('Installing packages …')
  if (!run('npm', 'ci', '--no-fund', '--no-audit')) process.exit(1)
}

/** Tests run in Chromium, and need a font with Chinese characters where screens are looked at. */
export async function installBrowser() {
  const { browserPath } = await import('./browser.mjs')
  if (browserPath()) return
  console.log('Installing a browser …')
  const isDebian = existsSync('/etc/debian_version') && process.getuid?.() === 0
  const done = isDebian
    ? run('apt-get', 'update', '-qq') &&
      run('apt-get', 'install', '-y', '-qq', '--no-install-recommends', 'chromium-headless-shell', 'fonts-noto-cjk')
    : run('npx', 'playwright', 'install', 'chromium')
  if (!done) {
    console.error('No browser could be installed. Install Chromium, or name one in the setting CHROMIUM.')
    process.exit(1)
  }
}
