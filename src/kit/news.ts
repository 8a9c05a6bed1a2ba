import { validatenull } from '@/utils/tool'
import { isAlike, isRecord, isSameInFields, type EqualityCheck } from './mergeForm'

const listOf = (value: unknown): unknown[] => (validatenull(value) ? [] : [value].flat())

/** Whether two lists have the same entries in any order. Duplicates count. */
export function isSameList(one: unknown[], other: unknown[], isSame: EqualityCheck): boolean {
  const remaining = [...other]
  const removeMatch = (entry: unknown) => {
    // Tries the ends first: lists of hundreds of entries mostly come in the same order or reversed.
    const matchIndex = [0, remaining.length - 1, ...remaining.keys()].find(index => isSame(entry, remaining[index]))
    if (matchIndex !== undefined) remaining.splice(matchIndex, 1)
    return matchIndex !== undefined
  }
  return one.length === other.length && one.every(removeMatch)
}

/**
 * Whether two records are equal apart from the order of their lines, such as what was sent and what the service has. Ignores
 * `ignoredFields`.
 */
export function isSameInAnyOrder(
  one: unknown,
  other: unknown,
  ignoredFields: readonly string[] = [],
  isSameValue: EqualityCheck = isAlike,
): boolean {
  const isSame: EqualityCheck = (entry, like) => isSameInAnyOrder(entry, like, ignoredFields, isSameValue)
  if (Array.isArray(one) || Array.isArray(other)) return isSameList(listOf(one), listOf(other), isSame)
  if (!isRecord(one) || !isRecord(other)) return isSameValue(one, other)
  return isSameInFields(one, other, isSame, ignoredFields)
}

/** Seconds of a time, which may also be a timestamp in milliseconds. Undefined for any other value. */
function secondsOf(value: unknown): number | undefined {
  if (/^1\d{12}$/.test(String(value))) return (Number(value) / 1000) % 60
  const [, seconds] = /^(?:[\d/-]+[ T])?\d\d?:\d\d:(\d\d)(?:[.+Z-].*)?$/.exec(String(value)) ?? []
  return seconds === undefined ? undefined : Number(seconds)
}
/** Whether both values are times set by a machine: those that people type have no seconds. */
function areTimestamps(one: unknown, other: unknown) {
  const seconds = [one, other].map(secondsOf)
  return seconds.every(value => value !== undefined) && seconds.some(Boolean)
}

/** The file of a signed link: its address with the query fields that name the file, without those of the signature. */
function fileOf(link: unknown): string | undefined {
  const [, address, query] = /^((?:\w+:\/)?\/[^?]*)\?(.*)$/.exec(String(link)) ?? []
  const namesFile = (field: string) => /(id|path|name|file)=/i.test(field) && !/key/i.test(field)
  return address && [address, ...query.split('&').filter(namesFile)].join()
}

const isSameExceptStamps: EqualityCheck = (one, other) =>
  isAlike(one, other) || areTimestamps(one, other) || (!!fileOf(one) && fileOf(one) === fileOf(other))

/**
 * Whether a record has changed between two answers of a service. The order of lines, timestamps and the signatures of links do
 * not count, since services write them anew with each answer; neither do `ignoredFields`, which change by themselves.
 */
export const hasChanged = (previous: unknown, current: unknown, ignoredFields: readonly string[] = []) =>
  !isSameInAnyOrder(previous, current, ignoredFields, isSameExceptStamps)

/**
 * A user who was told to review changes and taps again within this time has reviewed them, and the form is sent. Otherwise
 * nothing could be sent where a service changes an unknown field with each answer, such as a counter of readers.
 */
const reviewTime = 2 * 60_000
export const wasPromptedRecently = (promptedAt: number) => Date.now() - promptedAt < reviewTime
