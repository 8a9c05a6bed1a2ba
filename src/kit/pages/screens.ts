import type { AllowedComponentProps, Component, VNodeProps } from 'vue'
import type { PageLink } from './link'

/** Any way to a page, whatever it carries and answers. */
export type AnyLink = PageLink<never, unknown>

export interface Screen {
  load: () => Promise<{ default: Component }>
  properties: Record<string, unknown>
  /** The way that leads here. It says what the address carries. */
  link?: AnyLink
}

export type ScreenTable = Record<string, Screen>

type PropertiesOf<C> = C extends new (...args: never[]) => { $props: infer P }
  ? Omit<P, keyof VNodeProps | keyof AllowedComponentProps>
  : object
type Given<P> = object extends P ? [properties?: P, link?: AnyLink] : [properties: P, link?: AnyLink]

/** One line of a folder's table: the component, what it is given, and the way that leads to it. */
export function screen<C extends Component>(load: () => Promise<{ default: C }>, ...given: Given<PropertiesOf<C>>): Screen {
  const [properties = {}, link] = given
  return { load, properties: properties as Record<string, unknown>, link }
}

type Folders = Record<string, () => Promise<{ default: ScreenTable }>>

let folders: Folders = {}

/** Takes the tables of the app: for each folder of addresses a function that loads its table. */
export function setScreenFolders(tables: Folders) {
  folders = tables
}

/** Every address with its screen, for the list of addresses and the walk that opens them all. */
export async function allScreens() {
  const tables = await Promise.all(
    Object.keys(folders).map(async folder => {
      const table = (await folders[folder]()).default
      return Object.keys(table).map(path => ({ folder, address: `${folder}/${path}`, screen: table[path] }))
    }),
  )
  return tables.reduce((all, table) => all.concat(table), [])
}

/** The screen of an address, or nothing when no table has it. Rejects when a table cannot be loaded. */
export async function findScreen(path: string): Promise<Screen | undefined> {
  const owners = Object.keys(folders).filter(folder => path.startsWith(`${folder}/`))
  const folder = owners.sort((a, b) => b.length - a.length)[0]
  if (folder === undefined) return undefined
  const table = (await folders[folder]()).default
  const below = path.slice(folder.length + 1)
  return Object.prototype.hasOwnProperty.call(table, below) ? table[below] : undefined
}
