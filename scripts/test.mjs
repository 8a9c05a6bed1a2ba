// Installs what is missing and runs everything that must hold. Ends with the number of tests passed and failed.
import { readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { installBrowser, installPackages, root, run } from './install.mjs'

installPackages()
await installBrowser()

const results = join(root, 'test-results')
rmSync(results, { recursive: true, force: true })

const vitest = name => [
  'npx',
  'vitest',
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${join(results, name)}.json`,
]
const steps = [
  ['types', 'npx', 'vue-tsc', '--noEmit'],
  ['lint', 'npx', 'oxlint', '--deny-warnings'],
  ['format', 'npx', 'prettier', '--check', '--log-level', 'warn', '.'],
  ['tests', ...vitest('tests')],
  ['build', 'npx', 'vite', 'build', '--logLevel', 'warn'],
  ['walks', ...vitest('walks'), '--config', 'e2e/vitest.config.ts'],
]

const broken = steps.filter(([name, ...command]) => {
  console.log(`\n== ${name}`)
  return !run(...command)
})

function countsOf(name) {
  try {
    return JSON.parse(readFileSync(join(results, `${name}.json`), 'utf8'))
  } catch {
    return { numPassedTests: 0, numFailedTests: 0 }
  }
}
const counts = ['tests', 'walks'].map(countsOf)
const sum = key => counts.reduce((total, count) => total + count[key], 0)

if (broken.length) console.log(`\nBroken: ${broken.map(([name]) => name).join(', ')}`)
console.log(`\n${sum('numPassedTests')} passed, ${sum('numFailedTests')} failed`)
process.exit(broken.length ? 1 : 0)
