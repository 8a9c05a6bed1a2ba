import type { AllowedComponentProps, Component, VNodeProps } from 'vue'
import type { PageLink } from './link'

/** A link to any page. */
export type AnyLink = PageLink<never, unknown>

export interface Screen {
  load: () => Promise<{ default: Component }>
  properties: Record<string, unknown>
  /** The link that leads to the screen. It defines the fields of the address. */
  link?: AnyLink
}

export type ScreenTable = Record<string, Screen>

type PropertiesOf<C> = C extends new (...args: never[]) => { $props: infer P }
  ? Omit<P, keyof VNodeProps | keyof AllowedComponentProps>
  : object
type ScreenArguments<P> = object extends P ? [properties?: P, link?: AnyLink] : [properties: P, link?: AnyLink]

/** An entry in the table of a folder: the component, its props, and the link that leads to it. */
export function screen<C extends Component>(
  load: () => Promise<{ default: C }>,
  ...screenArguments: ScreenArguments<PropertiesOf<C>>
): Screen {
  const [properties = {}, link] = screenArguments
  return { load, properties: properties as Record<string, unknown>, link }
}

type Folders = Record<string, () => Promise<{ default: ScreenTable }>>

let folders: Folders = {}

/** Sets the tables of the app: for each folder of addresses a function that loads its table. */
export function setScreenFolders(tables: Folders) {
  folders = tables
}

/** All screens with their addresses, for the list of addresses and the test that opens them all. */
export async function allScreens() {
  const tables = await Promise.all(
    Object.keys(folders).map(async folder => {
      const table = (await folders[folder]()).default
      return Object.keys(table).map(path => ({ folder, address: `${folder}/${path}`, screen: table[path] }))
    }),
  )
  return tables.reduce((all, table) => all.concat(table), [])
}

/** The screen of an address. Undefined if no table has it; rejects if a table cannot be loaded. */
export async function findScreen(path: string): Promise<Screen | undefined> {
  const matchingFolders = Object.keys(folders).filter(folder => path.startsWith(`${folder}/`))
  const folder = matchingFolders.sort((a, b) => b.length - a.length)[0]
  if (folder === undefined) return undefined
  const table = (await folders[folder]()).default
  const subPath = path.slice(folder.length + 1)
  return Object.prototype.hasOwnProperty.call(table, subPath) ? table[subPath] : undefined
}
