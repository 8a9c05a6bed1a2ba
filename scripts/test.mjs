// Installs what is missing and runs everything that must hold. Ends with the number of tests passed and failed.
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { join, relative } from 'node:path'
import { installBrowser, installPackages, root, run, runBeside } from './install.mjs'

installPackages()
await installBrowser()

const results = join(root, 'test-results')
rmSync(results, { recursive: true, force: true })
mkdirSync(results)

const vitest = name => [
  'npx',
  'vitest',
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${join(results, name)}.json`,
]
process.env.ALL_TESTS = 'yes'
/** These only read the sources: they run beside the others, and speak when they are done. */
const readings = [
  ['types', 'npx', 'vue-tsc', '--noEmit'],
  ['lint', 'npx', 'oxlint', '--deny-warnings'],
  ['format', 'npx', 'prettier', '--check', '--log-level', 'warn', '.'],
].map(([name, ...command]) => ({ name, done: runBeside(join(results, `${name}.txt`), ...command) }))
const steps = [
  ['tests', ...vitest('tests')],
  ['build', 'npx', 'vite', 'build', '--mode', 'embedded', '--logLevel', 'warn'],
  ['walks', ...vitest('walks'), '--config', 'e2e/vitest.config.ts'],
]

const broken = steps.flatMap(([name, ...command]) => {
  console.log(`\n== ${name}`)
  return run(...command) ? [] : [name]
})
for (const { name, done } of readings) {
  const isGood = await done
  console.log(`\n== ${name}\n${readFileSync(join(results, `${name}.txt`), 'utf8')}`)
  if (!isGood) broken.push(name)
}

function countsOf(name) {
  try {
    return JSON.parse(readFileSync(join(results, `${name}.json`), 'utf8'))
  } catch {
    return { numPassedTests: 0, numFailedTests: 0 }
  }
}
const counts = ['tests', 'walks'].map(countsOf)
const sum = key => counts.reduce((total, count) => total + count[key], 0)

/** Once more at the end: where only the last lines of a run are kept, they still say what failed. */
function failuresOf({ testResults = [] }) {
  return testResults.flatMap(({ name, status, message, assertionResults }) => {
    const failed = assertionResults.filter(test => test.status === 'failed')
    const texts = failed.map(test => `${test.fullName}\n${test.failureMessages.join('\n')}`)
    if (!failed.length && status === 'failed') texts.push(message)
    return texts.map(text => `\n${relative(root, name)}: ${text.slice(0, 2000)}`)
  })
}
const failures = counts.flatMap(failuresOf)
if (failures.length) console.log(`\n== failed\n${failures.join('\n')}`)

if (broken.length) console.log(`\nBroken: ${broken.join(', ')}`)
console.log(`\n${sum('numPassedTests')} passed, ${sum('numFailedTests')} failed`)
process.exit(broken.length ? 1 : 0)
