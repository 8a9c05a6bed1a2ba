// Installs what is missing, builds the app and serves it together with the embedded backend.
import { installPackages, run } from './install.mjs'

installPackages()
if (!run('npx', 'vite', 'build', '--logLevel', 'warn')) process.exit(1)
run('npx', 'vite', 'preview')
