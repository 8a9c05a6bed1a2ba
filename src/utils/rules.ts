/** What makes a state faulty, and the message for it. The order of a list of rules is the order of the messages. */
export type Rule<T> = [fails: (state: T) => unknown, message: string | ((state: T) => string)]

const messageOf = <T>([, message]: Rule<T>, state: T) => (typeof message === 'function' ? message(state) : message)

/** For forms that show all messages at once. */
export const failures = <T>(rules: readonly Rule<T>[], state: T): string[] =>
  rules.filter(([fails]) => fails(state)).map(rule => messageOf(rule, state))

/** Of many, the first that breaks a rule, and the message for it. */
export function firstFaulty<T>(rules: readonly Rule<T>[], entries: readonly T[]): { entry: T; fault: string } | undefined {
  for (const entry of entries) {
    const fault = firstFailure(rules, entry)
    if (fault) return { entry, fault }
  }
  return undefined
}

/** The same where each rule is looked at in all of them before the next one. */
export function firstFaultyByRule<T>(rules: readonly Rule<T>[], entries: readonly T[]) {
  for (const rule of rules) {
    const found = firstFaulty([rule], entries)
    if (found) return found
  }
  return undefined
}

export function firstFailure<T>(rules: readonly Rule<T>[], state: T): string | undefined {
  const broken = rules.find(([fails]) => fails(state))
  return broken && messageOf(broken, state)
}

/** A rule with the place of a form at which its message stands. */
export type PlacedRule<T, Place extends string> = [at: Place, ...rule: Rule<T>]

/** What is wrong first, at one place or in the whole form. */
export const faultAt = <T, Place extends string>(rules: readonly PlacedRule<T, Place>[], form: T, at?: Place) =>
  firstFailure(
    rules.filter(([place]) => !at || place === at).map(([, ...rule]): Rule<T> => rule),
    form,
  )
