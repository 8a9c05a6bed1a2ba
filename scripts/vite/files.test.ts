/*
 * Builds the app once in memory and checks how its code is divided into files. The hook fills the
 * shared maps with the module graph, the scripts and styles, and their compressed sizes, and the
 * tests only read them. Helpers translate between the two levels: from a source to the file that
 * contains it, and from a file to everything that loads with it. The limits on number, size and
 * renaming apply to these sets of files.
 */
import { readFileSync } from 'node:fs'
import { brotliCompressSync, constants } from 'node:zlib'
import { build, type Rolldown } from 'vite'
import { beforeAll, expect, test, vi } from 'vitest'
import { licenseFile } from './licenses.ts'

const sources = new Map<string, Rolldown.ModuleInfo>()
const files = new Map<string, Rolldown.OutputChunk | Rolldown.OutputAsset>()
/**
 * Thousands of bytes after brotli at quality 9, the quality that `compress` uses as well.
 */
const sizes = new Map<string, number>()
let licenses = ''

beforeAll(async () => {
  // Vitest sets `NODE_ENV` to `test`, which Vite would otherwise keep for this build.
  vi.stubEnv('NODE_ENV', 'production')
  const keepSources: Rolldown.Plugin = {
    name: 'keep-sources',
    buildEnd() {
      for (const id of this.getModuleIds()) sources.set(id, this.getModuleInfo(id)!)
    },
  }
  const output = await build({ mode: 'embedded', logLevel: 'warn', plugins: [keepSources], build: { write: false } })
  for (const file of (output as Rolldown.RolldownOutput).output) {
    // The list of licences lies outside `assets/`, so it has to be read before the next line skips
    // such files.
    if (file.fileName === licenseFile) licenses = String((file as Rolldown.OutputAsset).source)
    if (!/^assets\/.*\.(js|css)$/.test(file.fileName)) continue
    files.set(file.fileName, file)
    const params = { [constants.BROTLI_PARAM_QUALITY]: 9 }
    sizes.set(file.fileName, brotliCompressSync(file.type === 'chunk' ? file.code : file.source, { params }).length / 1000)
  }
  // The build takes minutes on a busy machine.
}, 600_000)

const chunks = () => [...files.values()].filter(file => file.type === 'chunk')
const sizeOf = (names: Iterable<string>) => [...names].reduce((sum, name) => sum + sizes.get(name)!, 0)
const fileOf = (id: string) => chunks().find(({ moduleIds }) => moduleIds.includes(id))!.fileName
/**
 * Styles and other parts of a component have ids with a query at the end, so the ending finds the
 * component itself.
 */
const source = (path: string) => [...sources.keys()].find(id => id.endsWith(path))!

/** A built file with all files that it imports, directly or indirectly. */
function withImports(name: string) {
  const loadedFiles = new Set([name])
  // A loop over a set also visits entries added meanwhile, so this follows imports to the end.
  // Each name is visited once, which ends circles too.
  for (const fileName of loadedFiles) {
    const file = files.get(fileName)!
    // Dynamic imports are left out, since they do not load together with the file.
    if (file.type === 'chunk') for (const other of [...file.imports, ...file.viteMetadata!.importedCss]) loadedFiles.add(other)
  }
  return loadedFiles
}

const signIn = () => withImports(chunks().find(({ isEntry }) => isEntry)!.fileName)

function withSources(id: string) {
  const sourceIds = new Set([id])
  for (const sourceId of sourceIds) sources.get(sourceId)?.importedIds.forEach(other => sourceIds.add(other))
  return sourceIds
}

/** Every screen with the table that lists it. */
function screens() {
  const tables = [...sources.keys()].filter(id => /\/src\/pages\/.*\/screens\.ts$/.test(id))
  return tables.flatMap(table => {
    // A table may get its entries from modules that it imports, so their dynamic imports count as
    // well. The ending `.vue` drops other code that is loaded late.
    const screenIds = [...withSources(table)].flatMap(id => sources.get(id)?.dynamicallyImportedIds ?? [])
    return [...new Set(screenIds)].filter(id => id.endsWith('.vue')).map(screen => ({ table, screen }))
  })
}

// With a circular import, one file would run before its dependencies, and its screens would not open.
test('the built files do not import one another in a circle', () => {
  const importsOf = (name: string) => {
    const file = files.get(name)!
    return file.type === 'chunk' ? file.imports : []
  }
  // If a imports b and b imports a, then `withImports(b)` contains a, and both are reported.
  const circularFiles = chunks().filter(({ fileName }) => importsOf(fileName).some(other => withImports(other).has(fileName)))
  expect(circularFiles.map(({ name, moduleIds }) => ({ name, moduleIds }))).toEqual([])
})

test('the sign-in is part of the first files, which are few and small', () => {
  const first = signIn()
  expect([...first]).toContain(fileOf(source('/pages/login/Login.vue')))
  expect(first.size).toBeLessThanOrEqual(8)
  expect(sizeOf(first)).toBeLessThanOrEqual(80)
})

test('the first visit to any screen loads few and small files', () => {
  const signInFiles = signIn()
  // During the sign-in and on the menu, the app preloads the tab "我的", and with it the code that most screens share.
  const preloadedFiles = ['/home/screens.ts', '/workbench/Workbench.vue', '/person/Person.vue'].flatMap(path => [
    ...withImports(fileOf(source(path))),
  ])
  const visits = screens().map(({ table, screen }) => {
    // The menu is the first screen after the sign-in, so it is measured without the preloaded
    // files.
    const loadedFiles = screen.endsWith('/Workbench.vue') ? signInFiles : new Set([...signInFiles, ...preloadedFiles])
    const requiredFiles = new Set([table, screen].flatMap(id => [...withImports(fileOf(id))]))
    // If a screen needs files a, b and c, of which a came with the sign-in and b was preloaded, it
    // brings only c.
    return { screen, brings: [...requiredFiles].filter(name => !loadedFiles.has(name)) }
  })
  // Without this, an empty list of screens would pass the last check.
  expect(visits.length).toBeGreaterThan(100)
  const menu = visits.find(({ screen }) => screen.endsWith('/Workbench.vue'))!.brings
  expect(sizeOf(menu)).toBeLessThanOrEqual(20)
  expect(visits.filter(({ brings }) => brings.length > 8 || sizeOf(brings) > 60)).toEqual([])
})

test('a change in a screen does not rename most files', () => {
  // File names contain a hash of the content, so a renamed file also renames all files that import it.
  const all = chunks()
  const importersByFile = new Map<string, string[]>()
  function importersOf(name: string) {
    const word = name.replace('assets/', '')
    // The search in the code finds every mention of a file name, including dynamic imports, which
    // `imports` does not list. The folder is cut off, since a file may name its neighbour by a
    // relative path.
    const importers = importersByFile.get(name) ?? all.filter(({ code }) => code.includes(word)).map(({ fileName }) => fileName)
    importersByFile.set(name, importers)
    return importers
  }
  const renamedWith = (name: string) => {
    const renamedFiles = new Set([name])
    for (const renamedFile of renamedFiles) for (const other of importersOf(renamedFile)) renamedFiles.add(other)
    return renamedFiles
  }
  // A screen that several tables list counts once. If its change renames files of 90 out of 400
  // kB, the share is 0.225 and passes. Stylesheets count only in the total, since just scripts are
  // searched for importers.
  const shares = [...new Set(screens().map(({ screen }) => screen))].map(screen => ({
    screen,
    share: sizeOf(renamedWith(fileOf(screen))) / sizeOf(files.keys()),
  }))
  expect(shares.filter(({ share }) => share > 0.3)).toEqual([])
})

test('the licences of packages and of the map outlines are part of the build', () => {
  expect(licenses).toContain('## vant - ')
  // `dataLicenses` trims the text before it adds it, so the expected text is trimmed too.
  expect(licenses).toContain(readFileSync('src/business/boards/analysis/map/regions.LICENSE', 'utf8').trim())
})
