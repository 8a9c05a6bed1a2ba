// Installs what the project needs on a machine that has only Node.js. This file must not import any package.
import { spawn, spawnSync } from 'node:child_process'
import { closeSync, existsSync, openSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

/** Runs a command with its output in the console. Returns whether it succeeded. */
export function run(command, ...args) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' })
  if (error) console.error(error.message)
  return status === 0
}

/** Runs a command in the background, with its output in a file. Resolves to whether it succeeded. */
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

/** Whether the installed packages are those of the lock file. */
function isUpToDate() {
  const required = JSON.parse(read('package-lock.json')).packages
  const installed = JSON.parse(read('node_modules/.package-lock.json') || '{"packages":{}}').packages
  return Object.keys(required).every(
    path => !path || required[path].optional || installed[path]?.version === required[path].version,
  )
}

export function installPackages() {
  if (isUpToDate()) return
  console.log('Installing packages …')
  if (!run('npm', 'ci', '--no-fund', '--no-audit')) process.exit(1)
}

/** Installs Chromium, in which the tests run, and a font with Chinese characters for screenshots. */
export async function installBrowser() {
  const { browserPath } = await import('./browser.mjs')
  if (browserPath()) return
  console.log('Installing a browser …')
  const isDebian = existsSync('/etc/debian_version') && process.getuid?.() === 0
  const isInstalled = isDebian
    ? run('apt-get', 'update', '-qq') &&
      run('apt-get', 'install', '-y', '-qq', '--no-install-recommends', 'chromium-headless-shell', 'fonts-noto-cjk')
    : run('npx', 'playwright', 'install', 'chromium')
  if (!isInstalled) {
    console.error('No browser could be installed. Install Chromium, or name one in the setting CHROMIUM.')
    process.exit(1)
  }
}
