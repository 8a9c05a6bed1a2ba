// Installs what is missing, and runs all checks and tests. The last line of the output is the number of tests that passed and
// failed.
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
/** Static checks run in the background, and their output is printed at the end. */
const staticChecks = [
  ['types', 'npx', 'vue-tsc', '--noEmit'],
  ['lint', 'npx', 'oxlint', '--deny-warnings'],
  ['format', 'npx', 'prettier', '--check', '--log-level', 'warn', '.'],
].map(([name, ...command]) => ({ name, result: runBeside(join(results, `${name}.txt`), ...command) }))
const steps = [
  ['tests', ...vitest('tests')],
  ['build', 'npx', 'vite', 'build', '--mode', 'embedded', '--logLevel', 'warn'],
  ['walks', ...vitest('walks'), '--config', 'e2e/vitest.config.ts'],
]

const failedSteps = steps.flatMap(([name, ...command]) => {
  console.log(`\n== ${name}`)
  return run(...command) ? [] : [name]
})
for (const { name, result } of staticChecks) {
  const isGood = await result
  console.log(`\n== ${name}\n${readFileSync(join(results, `${name}.txt`), 'utf8')}`)
  if (!isGood) failedSteps.push(name)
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

/** Failures are repeated at the end, for logs of which only the last lines are kept. */
function failuresOf({ testResults = [] }) {
  return testResults.flatMap(({ name, status, message, assertionResults }) => {
    const failedTests = assertionResults.filter(test => test.status === 'failed')
    const texts = failedTests.map(test => `${test.fullName}\n${test.failureMessages.join('\n')}`)
    if (!failedTests.length && status === 'failed') texts.push(message)
    return texts.map(text => `\n${relative(root, name)}: ${text.slice(0, 2000)}`)
  })
}
const failures = counts.flatMap(failuresOf)
if (failures.length) console.log(`\n== failed\n${failures.join('\n')}`)

if (failedSteps.length) console.log(`\nBroken: ${failedSteps.join(', ')}`)
console.log(`\n${sum('numPassedTests')} passed, ${sum('numFailedTests')} failed`)
process.exit(failedSteps.length ? 1 : 0)
