import type { AnyLink } from '@/kit/pages/screens'
import type { PageLink } from '@/kit/pages/link'

/** Asks a service of the embedded backend by the ending of its address, and gives the data of its answer. */
export type Ask = (ending: string, question: object) => Promise<unknown>

/** What the fields of a link are found with. */
export interface Visit {
  /** Of the screen that is opened: several may share a link. */
  address: string
  ask<Data>(ending: string, question?: object): Promise<Data>
  /** The first record of an answer, or of a list in it. */
  first<Entry>(ending: string, question?: object, list?: string): Promise<Entry>
}

export interface GivenFields {
  link: AnyLink
  find: (visit: Visit) => Promise<object>
}

/**
 * What the page before would hand over, for the tests that open every screen by its address. In two steps, since the compiler has to
 * know the link before it reads what is given.
 */
export const given =
  <Fields extends object>(link: PageLink<Fields, unknown>) =>
  (find: (visit: Visit) => Promise<Fields>): GivenFields => ({ link, find })
