import { brotliCompressSync, constants } from 'node:zlib'
import { build, type Rolldown } from 'vite'
import { beforeAll, expect, test, vi } from 'vitest'

const sources = new Map<string, Rolldown.ModuleInfo>()
const files = new Map<string, Rolldown.OutputChunk | Rolldown.OutputAsset>()
const sizes = new Map<string, number>()

beforeAll(async () => {
  vi.stubEnv('NODE_ENV', 'production')
  const keepSources: Rolldown.Plugin = {
    name: 'keep-sources',
    buildEnd() {
      for (const id of this.getModuleIds()) sources.set(id, this.getModuleInfo(id)!)
    },
  }
  const built = await build({ mode: 'embedded', logLevel: 'warn', plugins: [keepSources], build: { write: false } })
  for (const file of (built as Rolldown.RolldownOutput).output) {
    if (!/^assets\/.*\.(js|css)$/.test(file.fileName)) continue
    files.set(file.fileName, file)
    const params = { [constants.BROTLI_PARAM_QUALITY]: 9 }
    sizes.set(file.fileName, brotliCompressSync(file.type === 'chunk' ? file.code : file.source, { params }).length / 1000)
  }
  // A busy machine takes minutes.
}, 600_000)

const chunks = () => [...files.values()].filter(file => file.type === 'chunk')
const sizeOf = (names: Iterable<string>) => [...names].reduce((sum, name) => sum + sizes.get(name)!, 0)
const fileOf = (id: string) => chunks().find(({ moduleIds }) => moduleIds.includes(id))!.fileName
const source = (path: string) => [...sources.keys()].find(id => id.endsWith(path))!

/** A file with all that the browser loads along with it. */
function withImports(name: string) {
  const loaded = new Set([name])
  for (const each of loaded) {
    const file = files.get(each)!
    if (file.type === 'chunk') for (const other of [...file.imports, ...file.viteMetadata!.importedCss]) loaded.add(other)
  }
  return loaded
}

const signIn = () => withImports(chunks().find(({ isEntry }) => isEntry)!.fileName)

function withSources(id: string) {
  const found = new Set([id])
  for (const each of found) sources.get(each)?.importedIds.forEach(other => found.add(other))
  return found
}

/** Every screen with the table that names it. */
function screens() {
  const tables = [...sources.keys()].filter(id => /\/src\/pages\/.*\/screens\.ts$/.test(id))
  return tables.flatMap(table => {
    const named = [...withSources(table)].flatMap(id => sources.get(id)?.dynamicallyImportedIds ?? [])
    return [...new Set(named)].filter(id => id.endsWith('.vue')).map(screen => ({ table, screen }))
  })
}

// One of them would run before what it stands on, and its screens would not open.
test('no file waits for another one that waits for it', () => {
  const others = (name: string) => {
    const file = files.get(name)!
    return file.type === 'chunk' ? file.imports : []
  }
  const waiting = chunks().filter(({ fileName }) => others(fileName).some(other => withImports(other).has(fileName)))
  expect(waiting.map(({ name, moduleIds }) => ({ name, moduleIds }))).toEqual([])
})

test('the sign-in comes with the first files, and they are few and small', () => {
  const first = signIn()
  expect([...first]).toContain(fileOf(source('/pages/login/Login.vue')))
  expect(first.size).toBeLessThanOrEqual(8)
  expect(sizeOf(first)).toBeLessThanOrEqual(80)
})

test('the first visit to any screen brings few and small files', () => {
  const known = signIn()
  // While the user signs in or reads the menu, "我的" comes, and with it what most screens are made of.
  const ahead = ['/kzrhome/screens.ts', '/workbench/Workbench.vue', '/person/Person.vue'].flatMap(path => [
    ...withImports(fileOf(source(path))),
  ])
  const visits = screens().map(({ table, screen }) => {
    const seen = screen.endsWith('/Workbench.vue') ? known : new Set([...known, ...ahead])
    const needed = new Set([table, screen].flatMap(id => [...withImports(fileOf(id))]))
    return { screen, brings: [...needed].filter(name => !seen.has(name)) }
  })
  expect(visits.length).toBeGreaterThan(100)
  const menu = visits.find(({ screen }) => screen.endsWith('/Workbench.vue'))!.brings
  expect(sizeOf(menu)).toBeLessThanOrEqual(20)
  expect(visits.filter(({ brings }) => brings.length > 8 || sizeOf(brings) > 60)).toEqual([])
})

test('a changed word in a screen leaves most files as they are', () => {
  // A file is named after its content, so each that names a renamed one is renamed too.
  const all = chunks()
  const naming = new Map<string, string[]>()
  function filesNaming(name: string) {
    const word = name.replace('assets/', '')
    const found = naming.get(name) ?? all.filter(({ code }) => code.includes(word)).map(({ fileName }) => fileName)
    naming.set(name, found)
    return found
  }
  const renamedWith = (name: string) => {
    const renamed = new Set([name])
    for (const each of renamed) for (const other of filesNaming(each)) renamed.add(other)
    return renamed
  }
  const shares = [...new Set(screens().map(({ screen }) => screen))].map(screen => ({
    screen,
    share: sizeOf(renamedWith(fileOf(screen))) / sizeOf(files.keys()),
  }))
  expect(shares.filter(({ share }) => share > 0.3)).toEqual([])
})
