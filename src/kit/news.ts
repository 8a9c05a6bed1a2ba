import { validatenull } from '@/utils/tool'
import { isAlike, isRecord, isSameInFields, type Same } from './typed'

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
  return isSameInFields(one, other, isSame, besides)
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

/**
 * Who was told of news and taps again within this time has looked at what came, and his tap goes. A service may write anew with each
 * answer what nobody knows here, such as how often a document was read: nothing could ever be sent otherwise.
 */
const timeToLook = 2 * 60_000
export const hasLooked = (toldAt: number) => Date.now() - toldAt < timeToLook
