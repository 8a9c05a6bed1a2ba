import { validatenull } from '@/utils/tool'
import { isAlike } from './typed'

type Fields = Record<string, unknown>
type Same = (one: unknown, other: unknown) => boolean
const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null

const listOf = (value: unknown): unknown[] => (validatenull(value) ? [] : [value].flat())

/** Each entry has its like in the other list. What stands there twice has to stand there twice. */
export function isSameList(one: unknown[], other: unknown[], isSame: Same): boolean {
  const open = [...other]
  const takeLike = (entry: unknown) => {
    // There may be hundreds: mostly they come in the same order, or turned round.
    const at = [0, open.length - 1, ...open.keys()].find(place => isSame(entry, open[place]))
    if (at !== undefined) open.splice(at, 1)
    return at !== undefined
  }
  return one.length === other.length && one.every(takeLike)
}

/**
 * Whether two records say the same, such as what was sent and what the service has: it may give the lines in another order. `besides`:
 * fields that do not count.
 */
export function isSameInAnyOrder(
  one: unknown,
  other: unknown,
  besides: readonly string[] = [],
  isSameValue: Same = isAlike,
): boolean {
  const isSame: Same = (entry, like) => isSameInAnyOrder(entry, like, besides, isSameValue)
  if (Array.isArray(one) || Array.isArray(other)) return isSameList(listOf(one), listOf(other), isSame)
  if (!isRecord(one) || !isRecord(other)) return isSameValue(one, other)
  const counts = (name: string) => name !== 'row_id' && !besides.includes(name)
  return (
    Object.keys(one).every(name => !counts(name) || isSame(one[name], other[name])) &&
    Object.keys(other).every(name => name in one || !counts(name) || isSame(undefined, other[name]))
  )
}

/** Of a time, which may also be written in milliseconds. */
function secondsOf(value: unknown): number | undefined {
  if (/^1\d{12}$/.test(String(value))) return (Number(value) / 1000) % 60
  const [, seconds] = /^(?:[\d/-]+[ T])?\d\d?:\d\d:(\d\d)(?:[.+Z-].*)?$/.exec(String(value)) ?? []
  return seconds === undefined ? undefined : Number(seconds)
}
/** People type hours and minutes. */
function areStamps(one: unknown, other: unknown) {
  const seconds = [one, other].map(secondsOf)
  return seconds.every(found => found !== undefined) && seconds.some(Boolean)
}

/** The file that a signed link leads to. What does not name it belongs to the signature. */
function fileOf(link: unknown): string | undefined {
  const [, address, query] = /^((?:\w+:\/)?\/[^?]*)\?(.*)$/.exec(String(link)) ?? []
  const namesFile = (field: string) => /(id|path|name|file)=/i.test(field) && !/key/i.test(field)
  return address && [address, ...query.split('&').filter(namesFile)].join()
}

const isWrittenAnew: Same = (one, other) =>
  isAlike(one, other) || areStamps(one, other) || (!!fileOf(one) && fileOf(one) === fileOf(other))

/**
 * Whether somebody has changed something between two answers to the same question. Services may give the lines in another order, and
 * write the time or the signature of a link anew each time. `besides`: fields that change by themselves.
 */
export const isNews = (seen: unknown, now: unknown, besides: readonly string[] = []) =>
  !isSameInAnyOrder(seen, now, besides, isWrittenAnew)

/** Behind the name of a list: how long it is. */
const length = ' length'
/** What stands under each name, wherever that is in the record. */
function valuesByField(record: unknown) {
  const values: Record<string, unknown[]> = Object.create(null)
  const put = (name: string, value: unknown) => (values[name] ??= []).push(value)
  function collect(value: unknown, name: string) {
    if (Array.isArray(value)) {
      put(name + length, value.length)
      for (const entry of value) collect(entry, name)
    } else if (isRecord(value)) for (const key of Object.keys(value)) collect(value[key], key)
    else if (!validatenull(value)) put(name, value)
  }
  collect(record, '')
  return values
}

export type NewsAtLastTap = ReturnType<typeof newsAtLastTap>
/**
 * What was news at the last tap of a button that looks before it sends. A service may write anew with each answer what nobody knows here,
 * such as how often a document was read: it does not count at the next tap, or nothing could ever be sent.
 */
export function newsAtLastTap() {
  let anew: string[] = []
  let lists: string[] = []
  return {
    /** Without the lists: what somebody has typed into one always counts. */
    values: () => anew,
    fields: () => [...anew, ...lists],
    forget: () => void (anew = lists = []),
    /** `own`: what stands in the form as it was typed over what the service had, which always counts. */
    note(seen: unknown, now: unknown, own: { known?: unknown; form?: unknown } = {}) {
      const [before, after, known, form] = [seen, now, own.known, own.form].map(valuesByField)
      const isTyped = (name: string) => !isSameList(known[name] ?? [], form[name] ?? [], isWrittenAnew)
      // A colleague changes a price in one line, and leaves the others.
      const isWritten = (name: string) =>
        before[name].length === after[name]?.length &&
        before[name].every((value, at) => !isWrittenAnew(value, after[name][at])) &&
        !isTyped(name)
      const written = Object.keys(before).filter(isWritten)
      // He may also add a line, and after a while the next one: a list has to be a longer one twice.
      const growing = written.filter(name => name.endsWith(length) && anew.includes(name))
      lists = growing.map(name => name.slice(0, -length.length))
      anew = written
    },
  }
}
