import { readFile } from 'node:fs/promises'
import { transformWithOxc, type Plugin } from 'vite'

const source = new URL('../../src/offline.js', import.meta.url)
/**
 * Sources that must be available offline: the pages of the start, and the tabs, where the user can sign out. Also the parts that
 * forms load late, since an update removes the old files while a form may be half filled in.
 */
const offlineSources = /\/src\/(pages\/(launch|login|home)\/|components\/dates\/DayCalendar|kit\/notices\/ChoicePicker)/

/** Adds the service worker with which the app starts offline, with the list of the files of this build. */
export function offline(): Plugin {
  return {
    name: 'offline',
    apply: 'build',
    // Earlier, the bundle still contains empty scripts for modules that consist of styles only.
    enforce: 'post',
    generateBundle: {
      // Earlier, Vite still changes the files.
      order: 'post',
      async handler(_, bundle) {
        const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
        const firstFiles = new Set<string>()
        const addWithImports = (name: string) => {
          const chunk = chunks.find(({ fileName }) => fileName === name)
          if (!chunk || firstFiles.has(name)) return
          firstFiles.add(name)
          chunk.viteMetadata?.importedCss.forEach(css => firstFiles.add(css))
          chunk.imports.forEach(addWithImports)
        }
        const requiredChunks = chunks.filter(({ moduleIds }) => moduleIds.some(id => offlineSources.test(id)))
        // The entry comes first, since the worker checks that the start page names it and so belongs to this build.
        for (const { fileName } of [...chunks.filter(({ isEntry }) => isEntry), ...requiredChunks]) addWithImports(fileName)
        const sizes = Object.values(bundle).map(file => [
          `/${file.fileName}`,
          Buffer.byteLength(file.type === 'chunk' ? file.code : file.source),
        ])
        const files = JSON.stringify({ sizes: Object.fromEntries(sizes), first: [...firstFiles].map(name => `/${name}`) })
        const code = (await readFile(source, 'utf8')).replace('__APP_FILES__', files)
        const { code: transpiledCode } = await transformWithOxc(code, 'offline.js', { target: ['chrome74', 'safari13'] })
        this.emitFile({ type: 'asset', fileName: 'offline.js', source: transpiledCode })
      },
    },
  }
}
