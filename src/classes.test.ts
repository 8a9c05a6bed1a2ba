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

/** The files of the app that this one imports, and those that they import. */
function importsOf(file: string, found = new Set<string>()): Set<string> {
  if (found.has(file) || !(file in files)) return found
  found.add(file)
  for (const [, path] of files[file].matchAll(/(?:from|import) '([^']+)'/g)) {
    const target = path.startsWith('@/') ? path.slice(2) : posix.join(posix.dirname(file), path)
    for (const ending of ['', '.ts', '/index.ts']) importsOf(target + ending, found)
  }
  return found
}

const rulesIn = (file: string) => {
  const styles = file.endsWith('.css') ? files[file] : /<style>([^]*)<\/style>/.exec(files[file])?.[1]
  return [...(styles ?? '').matchAll(/\.([a-z][\w-]*)/g)].map(([, name]) => name)
}

/** Styles load with their component: a rule elsewhere only applies once that was shown. */
test('each class has its rule where it is used, in a file that this one imports, or in what the app starts with', () => {
  const shared = [...importsOf('main.ts')].flatMap(rulesIn)
  const lost = Object.keys(files)
    .filter(file => file.endsWith('.vue'))
    .flatMap(file => {
      const template = /<template>([^]*)<\/template>/.exec(files[file])?.[1] ?? ''
      const used = [...template.matchAll(/(?<!:)\bclass="([^"]+)"/g)].flatMap(([, names]) => names.split(/\s+/))
      const ruled = new Set([...shared, ...[...importsOf(file)].flatMap(rulesIn)])
      return used.filter(name => !name.startsWith('van-') && !ruled.has(name)).map(name => `${file}: ${name}`)
    })
  expect(lost).toEqual([])
})
