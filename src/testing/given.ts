import type { AnyLink } from '@/kit/pages/screens'
import type { PageLink } from '@/kit/pages/link'

/** Calls a service of the embedded backend by the ending of its path, and returns the data of its answer. */
export type Ask = (ending: string, question: object) => Promise<unknown>

/** Helpers to find the fields of a link. */
export interface FixtureContext {
  /** Address of the screen to be opened, since several screens may share a link. */
  address: string
  ask<Data>(ending: string, question?: object): Promise<Data>
  /** The first record of an answer, or of a list in it. */
  first<Entry>(ending: string, question?: object, list?: string): Promise<Entry>
}

export interface LinkFixture {
  link: AnyLink
  find: (visit: FixtureContext) => Promise<object>
}

/**
 * The fields that the previous page would pass, for the tests that open every screen by its address. It takes two calls, since
 * the compiler has to know the link before it can check the fields.
 */
export const linkFixture =
  <Fields extends object>(link: PageLink<Fields, unknown>) =>
  (find: (visit: FixtureContext) => Promise<Fields>): LinkFixture => ({ link, find })
