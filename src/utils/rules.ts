/**
 * A validation rule: a function that returns a truthy value if the state is wrong, and the message for that. Messages are in the
 * order of the rules.
 */
export type Rule<T> = [fails: (state: T) => unknown, message: string | ((state: T) => string)]

const messageOf = <T>([, message]: Rule<T>, state: T) => (typeof message === 'function' ? message(state) : message)

/** All messages, for forms that show them at once. */
export const failures = <T>(rules: readonly Rule<T>[], state: T): string[] =>
  rules.filter(([fails]) => fails(state)).map(rule => messageOf(rule, state))

/** The first entry that breaks a rule, with its message. */
export function firstFaulty<T>(rules: readonly Rule<T>[], entries: readonly T[]): { entry: T; fault: string } | undefined {
  for (const entry of entries) {
    const fault = firstFailure(rules, entry)
    if (fault) return { entry, fault }
  }
  return undefined
}

/** Like `firstFaulty`, but checks each rule for all entries before the next rule. */
export function firstFaultyByRule<T>(rules: readonly Rule<T>[], entries: readonly T[]) {
  for (const rule of rules) {
    const faultyEntry = firstFaulty([rule], entries)
    if (faultyEntry) return faultyEntry
  }
  return undefined
}

export function firstFailure<T>(rules: readonly Rule<T>[], state: T): string | undefined {
  const brokenRule = rules.find(([fails]) => fails(state))
  return brokenRule && messageOf(brokenRule, state)
}

/** A rule with the place in the form where its message is shown. */
export type PlacedRule<T, Place extends string> = [at: Place, ...rule: Rule<T>]

/** The first message, for one place in the form or for the whole form. */
export const faultAt = <T, Place extends string>(rules: readonly PlacedRule<T, Place>[], form: T, at?: Place) =>
  firstFailure(
    rules.filter(([place]) => !at || place === at).map(([, ...rule]): Rule<T> => rule),
    form,
  )
