/** The fields that are always there. */
type Needed<Given> = { [Field in keyof Given]-?: object extends Pick<Given, Field> ? never : Field }[keyof Given] & string

/**
 * A way to a page, said once for both sides: where it is, what its address carries, and what it answers. Fields come out of an
 * address as texts, records and lists.
 */
export interface PageLink<Given extends object, Answer = true> {
  address: string
  /** What the answer is called, for the pages that wait for it. */
  event: string
  /** The fields without which the page makes no sense. */
  needs: string[]
  /** What the user is told where one of them is missing, if there are words of its own for it. */
  lacking: Record<string, string | true>
  /** Only for the compiler. */
  readonly types?: (given: Given) => Answer
}

export const pageLink = <Given extends object, Answer = true>(
  address: string,
  event = '',
  ...[needs]: [Needed<Given>] extends [never] ? [] : [needs: Record<Needed<Given>, string | true>]
): PageLink<Given, Answer> => ({ address, event, needs: Object.keys(needs ?? {}), lacking: needs ?? {} })

export type GivenTo<Link> = Link extends PageLink<infer Given, unknown> ? Given : never
