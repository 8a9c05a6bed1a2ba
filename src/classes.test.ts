/*
 * Reads the .vue, .css and .ts files below this folder into memory and checks with regular
 * expressions, not a parser, that classes in templates have a loaded rule. Keys are relative paths
 * with forward slashes, and import targets are brought into the same form, so a lookup in `files`
 * decides whether a target belongs to the app.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { posix } from 'node:path'
import { expect, test } from 'vitest'

const folder = import.meta.dirname
const files = Object.fromEntries(
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map(name => name.replaceAll('\\', '/'))
    .filter(name => /\.(vue|css|ts)$/.test(name))
    .map(name => [name, readFileSync(posix.join(folder, name), 'utf8')]),
)

/** All files of the app that a file imports, directly or indirectly. */
function importsOf(file: string, visited = new Set<string>()): Set<string> {
  // Packages and wrong guesses of an ending stop here, and so do import cycles.
  if (visited.has(file) || !(file in files)) return visited
  visited.add(file)
  for (const [, path] of files[file].matchAll(/(?:from|import) '([^']+)'/g)) {
    const target = path.startsWith('@/') ? path.slice(2) : posix.join(posix.dirname(file), path)
    // An import may omit its ending: '@/api/request' is tried as 'api/request', 'api/request.ts'
    // and 'api/request/index.ts'.
    for (const ending of ['', '.ts', '/index.ts']) importsOf(target + ending, visited)
  }
  return visited
}

const rulesIn = (file: string) => {
  const styles = file.endsWith('.css') ? files[file] : /<style>([^]*)<\/style>/.exec(files[file])?.[1]
  return [...(styles ?? '').matchAll(/\.([a-z][\w-]*)/g)].map(([, name]) => name)
}

/** Styles are loaded with their component: a rule in another component applies only once that was shown. */
test('each class has its rule in the file that uses it, in one of its imports or in the files of the start', () => {
  const startClasses = [...importsOf('main.ts')].flatMap(rulesIn)
  const missingClasses = Object.keys(files)
    .filter(file => file.endsWith('.vue'))
    .flatMap(file => {
      const template = /<template>([^]*)<\/template>/.exec(files[file])?.[1] ?? ''
      // The lookbehind skips `:class`, whose value is an expression and not a list of names.
      const usedClasses = [...template.matchAll(/(?<!:)\bclass="([^"]+)"/g)].flatMap(([, names]) => names.split(/\s+/))
      const definedClasses = new Set([...startClasses, ...[...importsOf(file)].flatMap(rulesIn)])
      return usedClasses.filter(name => !name.startsWith('van-') && !definedClasses.has(name)).map(name => `${file}: ${name}`)
    })
  expect(missingClasses).toEqual([])
})
