import { existsSync, readFileSync } from 'node:fs'
import { relative } from 'node:path'
import type { Plugin } from 'vite'

export const licenseFile = 'licenses.md'

/**
 * Adds the licences of foreign data, such as the outlines of a map, to the list of licences that Vite writes for the packages. The
 * licence stands beside the data: `regions.LICENSE` belongs to `regions.json`.
 */
export function dataLicenses(): Plugin {
  let root = ''
  return {
    name: 'data-licenses',
    apply: 'build',
    configResolved(config) {
      root = config.root
    },
    generateBundle: {
      // Earlier, the list of the packages does not exist yet.
      order: 'post',
      handler(_, bundle) {
        const list = bundle[licenseFile]
        if (list?.type !== 'asset') return this.error('Vite has not listed the licences of the packages.')
        for (const id of this.getModuleIds()) {
          const file = id.replace(/\.\w+$/, '.LICENSE')
          if (file === id || !existsSync(file)) continue
          list.source += `\n## ${relative(root, id)}\n\n${readFileSync(file, 'utf8').trim()}\n`
        }
      },
    },
  }
}
