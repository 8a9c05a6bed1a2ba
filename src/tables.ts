import type { ScreenTable } from './kit/pages/screens'

const files = import.meta.glob<{ default: ScreenTable }>('./pages/**/screens.ts')

/** The screen tables by the folder of addresses that each serves. A table is loaded when its folder is first opened. */
export const tables = Object.fromEntries(Object.keys(files).map(file => [file.slice(1).replace('/screens.ts', ''), files[file]]))
