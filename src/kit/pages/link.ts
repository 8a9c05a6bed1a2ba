/** Names of the fields that are not optional. */
type RequiredNames<Fields> = { [Name in keyof Fields]-?: object extends Pick<Fields, Name> ? never : Name }[keyof Fields] & string

/**
 * Contract between a page and those that open it: its address, the fields it is given, and its answer. The fields are part of the
 * address, and arrive as texts, records and lists.
 */
export interface PageLink<Fields extends object, Answer = true> {
  address: string
  /** Name of the answer, for the pages that wait for it. */
  event: string
  /** Fields without which the page cannot work. */
  needs: string[]
  /** Text that the user sees if a field is missing, or true for the usual one. */
  missingTexts: Record<string, string | true>
  /** Carries the types for the compiler, and never has a value. */
  readonly types?: (fields: Fields) => Answer
}

export const pageLink = <Fields extends object, Answer = true>(
  address: string,
  event = '',
  ...[needs]: [RequiredNames<Fields>] extends [never] ? [] : [needs: Record<RequiredNames<Fields>, string | true>]
): PageLink<Fields, Answer> => ({ address, event, needs: Object.keys(needs ?? {}), missingTexts: needs ?? {} })

export type LinkFields<Link> = Link extends PageLink<infer Fields, unknown> ? Fields : never
