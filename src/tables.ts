import type { ScreenTable } from './kit/pages/screens'

const lazyTables = import.meta.glob<{ default: ScreenTable }>(['./pages/**/screens.ts', '!./pages/{launch,login}/*'])
/** Loaded with the app, since every start leads through these screens and each further request would delay it on a slow network. */
const startTables = import.meta.glob<ScreenTable>('./pages/{launch,login}/screens.ts', { eager: true, import: 'default' })

const folderOf = (file: string) => file.slice(1).replace('/screens.ts', '')

/** The screen tables by the folder of addresses that each serves. A table is loaded when its folder is first opened. */
export const tables = Object.fromEntries([
  ...Object.keys(lazyTables).map(file => [folderOf(file), lazyTables[file]] as const),
  ...Object.keys(startTables).map(file => [folderOf(file), async () => ({ default: startTables[file] })] as const),
])
