import type { ScreenTable } from './kit/pages/screens'

const later = import.meta.glob<{ default: ScreenTable }>(['./pages/**/screens.ts', '!./pages/{launch,login}/*'])
/** Every start leads through these. On a slow line each step of loading would hold it up. */
const atOnce = import.meta.glob<ScreenTable>('./pages/{launch,login}/screens.ts', { eager: true, import: 'default' })

const folderOf = (file: string) => file.slice(1).replace('/screens.ts', '')

/** The screen tables by the folder of addresses that each serves. A table is loaded when its folder is first opened. */
export const tables = Object.fromEntries([
  ...Object.keys(later).map(file => [folderOf(file), later[file]] as const),
  ...Object.keys(atOnce).map(file => [folderOf(file), async () => ({ default: atOnce[file] })] as const),
])
