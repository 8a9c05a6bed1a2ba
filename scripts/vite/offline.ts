import { readFile } from 'node:fs/promises'
import { transformWithOxc, type Plugin } from 'vite'

const source = new URL('../../src/offline.js', import.meta.url)
/**
 * What a start leads through, and the tabs: without a network, too, a user has to be able to sign out. And what forms load late:
 * an update takes the old files away, and with them what is half filled in.
 */
const startsWith = /\/src\/(pages\/(launch|login|kzrhome)\/|components\/dates\/DayCalendar|kit\/notices\/ChoicePicker)/

/** Adds the worker that lets the app start without a network, with the list of the files that this build made. */
export function offline(): Plugin {
  return {
    name: 'offline',
    apply: 'build',
    // Before that, the build still has scripts that hold nothing but styles, and leaves them out.
    enforce: 'post',
    generateBundle: {
      // Vite still writes into the files before.
      order: 'post',
      async handler(_, bundle) {
        const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
        const first = new Set<string>()
        const take = (name: string) => {
          const chunk = chunks.find(({ fileName }) => fileName === name)
          if (!chunk || first.has(name)) return
          first.add(name)
          chunk.viteMetadata?.importedCss.forEach(css => first.add(css))
          chunk.imports.forEach(take)
        }
        const needed = chunks.filter(({ moduleIds }) => moduleIds.some(id => startsWith.test(id)))
        // The start page names the entry, by which the worker knows whether it is that of this build.
        for (const { fileName } of [...chunks.filter(({ isEntry }) => isEntry), ...needed]) take(fileName)
        const sizes = Object.values(bundle).map(file => [
          `/${file.fileName}`,
          Buffer.byteLength(file.type === 'chunk' ? file.code : file.source),
        ])
        const files = JSON.stringify({ sizes: Object.fromEntries(sizes), first: [...first].map(name => `/${name}`) })
        const code = (await readFile(source, 'utf8')).replace('__APP_FILES__', files)
        const { code: lowered } = await transformWithOxc(code, 'offline.js', { target: ['chrome74', 'safari13'] })
        this.emitFile({ type: 'asset', fileName: 'offline.js', source: lowered })
      },
    },
  }
}
