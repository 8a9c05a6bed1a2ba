import { decimal } from '@/utils/decimal'
import { isSameId, validatenull } from '@/utils/tool'

type Fields = Record<string, unknown>
interface Line extends Fields {
  filePath?: unknown
  id?: unknown
  row_id?: unknown
}

export const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null

export type EqualityCheck = (one: unknown, other: unknown) => boolean
/**
 * Compares two records field by field; a missing field is the same as an undefined one. Ignores `ignoredFields` and the `row_id`
 * of lines, which is only their key on the screen.
 */
export function isSameInFields(
  one: Fields,
  other: Fields,
  isSame: EqualityCheck,
  ignoredFields: readonly string[] = [],
): boolean {
  const counts = (name: string) => name !== 'row_id' && !ignoredFields.includes(name)
  // Lines in another order mostly differ in their first field, so nothing is computed before that comparison.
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
 * Whether two values are equal apart from their notation: input fields turn numbers into texts and missing values into empty
 * texts, and services write quantities with trailing zeros. Ignores `ignoredFields`.
 */
export function isAlike(one: unknown, other: unknown, ignoredFields: readonly string[] = []): boolean {
  if (validatenull(one) || validatenull(other)) return validatenull(one) && validatenull(other)
  if (!isRecord(one) || !isRecord(other)) return String(one) === String(other) || isSameQuantity(one, other)
  return isSameInFields(one, other, (value, like) => isAlike(value, like, ignoredFields), ignoredFields)
}

/** What identifies a line. A file has an id only once its record is saved, so its path comes first. */
const idOf = ({ filePath, id, row_id }: Line) => [filePath, id, row_id].find(key => !validatenull(key))
/** Returns what identifies a line. */
type KeyOf = (line: never) => unknown
/** Groups of fields that depend on one another, such as a quantity and its price, or the levels of a storage place. */
export type FieldGroups = readonly (readonly string[])[]

const isLines = (value: unknown, keyOf: KeyOf): value is Line[] =>
  Array.isArray(value) && value.every(entry => isRecord(entry) && !validatenull(keyOf(entry as never)))
const matchingLine = (lines: Line[], line: Line, keyOf: KeyOf) =>
  lines.find(other => isSameId(keyOf(other as never), keyOf(line as never)))

/**
 * Merges the lines of a list: those of the form in their order, then the new ones of the service. Lines that the user has added
 * stay, and those that they have removed do not come back.
 */
function mergedLines(local: Line[], base: Line[], remote: Line[], keyOf: KeyOf, fieldGroups: FieldGroups): Line[] {
  const isIn = (lines: Line[], line: Line) => !!matchingLine(lines, line, keyOf)
  // A line that was added here may have been saved by a call whose answer was lost. It then takes over its new id.
  for (const line of local.filter(entry => !isIn(base, entry) && !isIn(remote, entry))) {
    const isSavedCopy = (remoteLine: Line) =>
      !isIn(base, remoteLine) && !isIn(local, remoteLine) && isAlike(remoteLine, { ...remoteLine, ...line, id: remoteLine.id })
    line.id = remote.find(isSavedCopy)?.id ?? line.id
  }
  const remainingLines = local.filter(line => isIn(remote, line) || !isIn(base, line))
  for (const line of remainingLines) {
    const remoteLine = matchingLine(remote, line, keyOf)
    if (!remoteLine) continue
    // The line keeps its key on the screen.
    if (line.row_id !== undefined) remoteLine.row_id = line.row_id
    mergeForm(line, matchingLine(base, line, keyOf) ?? {}, remoteLine, keyOf, fieldGroups)
  }
  return [...remainingLines, ...remote.filter(line => !isIn(local, line) && !isIn(base, line))]
}

/** Whether a value is still that of the merge base. The order of lines does not count, since the form keeps its own. */
const isUntouched = (local: unknown, base: unknown, keyOf: KeyOf): boolean =>
  isAlike(local, base) ||
  (isLines(local, keyOf) &&
    isLines(base, keyOf) &&
    local.length === base.length &&
    local.every(line => {
      const baseLine = matchingLine(base, line, keyOf)
      return !!baseLine && isSameInFields(line, baseLine, (value, baseValue) => isUntouched(value, baseValue, keyOf))
    }))

const isTexts = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every(entry => typeof entry === 'string' && entry !== '')
/**
 * Merges lists of texts such as serial numbers: those of the service without the ones that the user has removed, then those that
 * the user has added.
 */
const mergedTexts = (local: string[], base: string[], remote: string[]) => [
  ...remote.filter(text => local.includes(text) || !base.includes(text)),
  ...local.filter(text => !base.includes(text) && !remote.includes(text)),
]

/**
 * Three-way merge of a form: takes over what the service has now (`remote`) and keeps what the user has typed since the last
 * state of the service (`base`). Fields are merged one by one, also those of a `head`; lines by their ids or by `ownKey`; lists
 * of texts entry by entry. Any other nested record, such as a place, counts as one field, and so does a list without ids or with
 * new ids each time. Once the user has changed one field of a group, the whole group stays.
 */
export function mergeForm<Form extends object>(
  form: Form,
  base: Partial<Form>,
  remote: Form,
  ownKey?: KeyOf,
  fieldGroups: FieldGroups = [],
): void {
  const [localFields, baseFields, remoteFields] = [form, base, remote] as Fields[]
  const keyOf: KeyOf = line => ownKey?.(line) ?? idOf(line)
  const isEdited = (name: string) => ![baseFields, remoteFields].some(other => isUntouched(localFields[name], other[name], keyOf))
  const editedGroupFields = fieldGroups.filter(group => group.some(isEdited)).flat()
  for (const name of Object.keys({ ...baseFields, ...remoteFields })) {
    if (editedGroupFields.includes(name)) continue
    const [localValue, baseValue, remoteValue] = [localFields[name], baseFields[name] ?? [], remoteFields[name] ?? []]
    const areLines = isLines(localValue, keyOf) && isLines(baseValue, keyOf) && isLines(remoteValue, keyOf)
    if (areLines && (!baseValue.length || remoteValue.some(line => matchingLine(baseValue, line, keyOf))))
      localFields[name] = mergedLines(localValue, baseValue, remoteValue, keyOf, fieldGroups)
    else if (name === 'head' && isRecord(localValue) && isRecord(baseValue) && isRecord(remoteValue))
      mergeForm(localValue, baseValue, remoteValue, ownKey, fieldGroups)
    else if (isUntouched(localValue, baseFields[name], keyOf)) localFields[name] = remoteFields[name]
    else if (isTexts(localValue) && isTexts(baseValue) && isTexts(remoteValue))
      localFields[name] = mergedTexts(localValue, baseValue, remoteValue)
  }
}

/**
 * Whether there is a merge conflict: the user has typed over a value that somebody else has changed meanwhile, so that the form
 * does not show the change.
 */
export function hasConflict(local: unknown, base: unknown, remote: unknown, isSame: EqualityCheck, ownKey?: KeyOf): boolean {
  if (isSame(base, remote) || isSame(local, remote)) return false
  const keyOf: KeyOf = line => ownKey?.(line) ?? idOf(line)
  // Lists of texts have no conflicts: the merged list has the entries of both sides.
  if ([local, base, remote].every(isTexts)) return false
  if (isLines(local, keyOf) && isLines(base, keyOf) && isLines(remote, keyOf))
    return local.some(line => {
      const [baseLine, remoteLine] = [base, remote].map(lines => matchingLine(lines, line, keyOf))
      // A line that both sides have added has no base: after the merge it differs only in what was typed here.
      return !!remoteLine && (baseLine ? hasConflict(line, baseLine, remoteLine, isSame, ownKey) : !isSame(line, remoteLine))
    })
  if ([local, base, remote].some(value => !isRecord(value) || Array.isArray(value))) return true
  return Object.keys(remote as Fields).some(name => {
    // Compared as records, so that `isSame` can ignore fields by their names.
    const [localField, baseField, remoteField] = ([local, base, remote] as Fields[]).map(record => ({ [name]: record[name] }))
    return !isSame(baseField, remoteField) && hasConflict(localField[name], baseField[name], remoteField[name], isSame, ownKey)
  })
}
