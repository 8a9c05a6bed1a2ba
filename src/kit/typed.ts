import { decimal } from '@/utils/decimal'
import { isSameId, validatenull } from '@/utils/tool'

type Fields = Record<string, unknown>
interface Line extends Fields {
  filePath?: unknown
  id?: unknown
  row_id?: unknown
}

export const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null

export type Same = (one: unknown, other: unknown) => boolean
/**
 * Whether two records say the same field by field; one that leaves a field out has nothing there. The `row_id` of a line does not count,
 * since it is only its place on the screen, and neither do the fields `besides`.
 */
export function isSameInFields(one: Fields, other: Fields, isSame: Same, besides: readonly string[] = []): boolean {
  const counts = (name: string) => name !== 'row_id' && !besides.includes(name)
  // Among hundreds of lines in another order, most comparisons end at the first field: nothing is prepared for all of them.
  return (
    Object.keys(one).every(name => !counts(name) || isSame(one[name], other[name])) &&
    Object.keys(other).every(name => name in one || !counts(name) || isSame(undefined, other[name]))
  )
}

const isPlainNumber = (value: unknown) => /^-?(0|[1-9]\d*)(\.\d+)?$/.test(String(value))
/** Services write quantities as "3.000000". Other texts may be codes: "007" is not "7", nor "1.10" the same as "1.1". */
const isQuantity = (value: unknown) => typeof value === 'number' || /\.\d{4,}$/.test(String(value))
const isSameQuantity = (one: unknown, other: unknown) =>
  [one, other].every(isPlainNumber) && [one, other].some(isQuantity) && decimal(one).eq(decimal(other))

/**
 * Whether two values say the same. Fields make texts of numbers, and an empty text of what the service has left out; the service
 * may write a quantity with zeros at its end. `besides`: fields that do not count.
 */
export function isAlike(one: unknown, other: unknown, besides: readonly string[] = []): boolean {
  if (validatenull(one) || validatenull(other)) return validatenull(one) && validatenull(other)
  if (!isRecord(one) || !isRecord(other)) return String(one) === String(other) || isSameQuantity(one, other)
  return isSameInFields(one, other, (value, like) => isAlike(value, like, besides), besides)
}

/** A file gets an id only with the record that it belongs to. */
const idOf = ({ filePath, id, row_id }: Line) => [filePath, id, row_id].find(key => !validatenull(key))
/** What tells one line from the next. */
type KeyOf = (line: never) => unknown
/** Fields that follow from one another, such as a quantity and what it costs, or the levels of a place. */
export type Together = readonly (readonly string[])[]

const isLines = (value: unknown, keyOf: KeyOf): value is Line[] =>
  Array.isArray(value) && value.every(entry => isRecord(entry) && !validatenull(keyOf(entry as never)))
const sameIn = (lines: Line[], line: Line, keyOf: KeyOf) =>
  lines.find(other => isSameId(keyOf(other as never), keyOf(line as never)))

/**
 * The lines of a form after theirs came anew: in the order in which they stand there, and the new ones below. Those that the user has
 * added stay, those that he has removed stay away.
 */
function renewedLines(shown: Line[], before: Line[], now: Line[], keyOf: KeyOf, together: Together): Line[] {
  const isIn = (lines: Line[], line: Line) => !!sameIn(lines, line, keyOf)
  // Stored by a call whose answer was lost, a line that was added here comes with an id.
  for (const line of shown.filter(added => !isIn(before, added) && !isIn(now, added))) {
    const isIt = (came: Line) => !isIn(before, came) && !isIn(shown, came) && isAlike(came, { ...came, ...line, id: came.id })
    line.id = now.find(isIt)?.id ?? line.id
  }
  const staying = shown.filter(line => isIn(now, line) || !isIn(before, line))
  for (const line of staying) {
    const came = sameIn(now, line, keyOf)
    if (!came) continue
    // It is still the same line on the screen.
    if (line.row_id !== undefined) came.row_id = line.row_id
    renewTyped(line, sameIn(before, line, keyOf) ?? {}, came, keyOf, together)
  }
  return [...staying, ...now.filter(line => !isIn(shown, line) && !isIn(before, line))]
}

/** Whether all is as the service had it `before`. Lines may stand in another order: on the screen they keep their own. */
const isUntouched = (shown: unknown, before: unknown, keyOf: KeyOf): boolean =>
  isAlike(shown, before) ||
  (isLines(shown, keyOf) &&
    isLines(before, keyOf) &&
    shown.length === before.length &&
    shown.every(line => {
      const was = sameIn(before, line, keyOf)
      return !!was && isSameInFields(line, was, (value, known) => isUntouched(value, known, keyOf))
    }))

const isTexts = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every(entry => typeof entry === 'string' && entry !== '')
/** Texts such as serial numbers: theirs, but for those that the user has taken off, and below them those that he has added. */
const renewedTexts = (shown: string[], before: string[], now: string[]) => [
  ...now.filter(text => shown.includes(text) || !before.includes(text)),
  ...shown.filter(text => !before.includes(text) && !now.includes(text)),
]

/**
 * Takes into a form what came `now`. What was typed since it came `before` stays: fields, also those of its `head`, lines by their
 * ids, or by `keyOf`, and each of the texts that are a list of their own. Any other record within it, such as a place, counts as one
 * field, and so does a list without ids, or with new ones each time. Of what belongs `together` all stays once some was changed here.
 */
export function renewTyped<Form extends object>(
  form: Form,
  before: Partial<Form>,
  now: Form,
  ownKey?: KeyOf,
  together: Together = [],
): void {
  const [shown, was, came] = [form, before, now] as Fields[]
  const keyOf: KeyOf = line => ownKey?.(line) ?? idOf(line)
  const isOwn = (name: string) => ![was, came].some(other => isUntouched(shown[name], other[name], keyOf))
  const kept = together.filter(group => group.some(isOwn)).flat()
  for (const name of Object.keys({ ...was, ...came })) {
    if (kept.includes(name)) continue
    const [typed, known, found] = [shown[name], was[name] ?? [], came[name] ?? []]
    const areLines = isLines(typed, keyOf) && isLines(known, keyOf) && isLines(found, keyOf)
    if (areLines && (!known.length || found.some(line => sameIn(known, line, keyOf))))
      shown[name] = renewedLines(typed, known, found, keyOf, together)
    else if (name === 'head' && isRecord(typed) && isRecord(known) && isRecord(found))
      renewTyped(typed, known, found, ownKey, together)
    else if (isUntouched(typed, was[name], keyOf)) shown[name] = came[name]
    else if (isTexts(typed) && isTexts(known) && isTexts(found)) shown[name] = renewedTexts(typed, known, found)
  }
}

/** Whether what was typed stands where somebody else has changed something, so that nobody sees the change. */
export function hidesChange(shown: unknown, before: unknown, now: unknown, isSame: Same, ownKey?: KeyOf): boolean {
  if (isSame(before, now) || isSame(shown, now)) return false
  const keyOf: KeyOf = line => ownKey?.(line) ?? idOf(line)
  // Texts that both have added stand there side by side.
  if ([shown, before, now].every(isTexts)) return false
  if (isLines(shown, keyOf) && isLines(before, keyOf) && isLines(now, keyOf))
    return shown.some(line => {
      const [was, came] = [before, now].map(lines => sameIn(lines, line, keyOf))
      // Where both have added it, the rest was taken over: what differs has been typed here.
      return !!came && (was ? hidesChange(line, was, came, isSame, ownKey) : !isSame(line, came))
    })
  if ([shown, before, now].some(value => !isRecord(value) || Array.isArray(value))) return true
  return Object.keys(now as Fields).some(name => {
    // As records, since some fields do not count.
    const [typed, known, came] = ([shown, before, now] as Fields[]).map(record => ({ [name]: record[name] }))
    return !isSame(known, came) && hidesChange(typed[name], known[name], came[name], isSame, ownKey)
  })
}
