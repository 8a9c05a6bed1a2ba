import type { ScreenTable } from './kit/pages/screens'
import { folders } from './pages/folders'

const lazyTables = import.meta.glob<{ default: ScreenTable }>(['./pages/**/screens.ts', '!./pages/{launch,login}/*'])
/** Loaded with the app, since every start leads through these screens and each further request would delay it on a slow network. */
const startTables = import.meta.glob<ScreenTable>('./pages/{launch,login}/screens.ts', { eager: true, import: 'default' })

function tableIn(folder: string) {
  const file = `./pages/${folder}/screens.ts`
  return lazyTables[file] ?? (async () => ({ default: startTables[file] }))
}

/** The screen tables by the folder of addresses that each serves. A table is loaded when its folder is first opened. */
export const tables = Object.fromEntries(
  Object.entries(folders).map(([address, folder]) => [`/pages/${address}`, tableIn(folder)] as const),
)
