import { validatenull } from '@/utils/tool'
import { isAlike, isFigure } from './typed'

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null

/**
 * Where two answers say something else: a field, or with a "+" a list that has other lines. `isWork`: somebody must have done it, such as
 * another quantity or one more line.
 */
interface Difference {
  at: string
  isWork: boolean
}

const listOf = (value: unknown): unknown[] => (validatenull(value) ? [] : [value].flat())

/** What tells an entry of a list apart, wherever it stands there. A file may get an id only with its record. */
const keyOf = (entry: unknown) => (isRecord(entry) ? (entry.filePath ?? entry.id) : entry)

function byKey(list: unknown[]): Map<string, unknown[]> {
  const groups = new Map<string, unknown[]>()
  for (const entry of list) {
    const key = String(keyOf(entry))
    groups.set(key, [...(groups.get(key) ?? []), entry])
  }
  return groups
}

/** Those of a list that the other one does not have. What stands there twice has to stand there twice. */
function withoutSame(list: unknown[], other: unknown[], besides: readonly string[]): unknown[] {
  const open = [...other]
  return list.filter(entry => {
    const found = open.findIndex(one => !differences(entry, one, besides).length)
    if (found >= 0) open.splice(found, 1)
    return found < 0
  })
}

function inLists(one: unknown[], other: unknown[], besides: readonly string[], at: string): Difference[] {
  const [before, now] = [byKey(one), byKey(other)]
  return [...new Set([...before.keys(), ...now.keys()])].flatMap(key => {
    let [was, is] = [before.get(key) ?? [], now.get(key) ?? []]
    // Lines without ids, or with one that several have.
    if (was.length > 1 || is.length > 1) [was, is] = [withoutSame(was, is, besides), withoutSame(is, was, besides)]
    if (was.length !== is.length) return [{ at: `${at}/+`, isWork: true }]
    return was.flatMap((entry, place) => differences(entry, is[place], besides, `${at}/${key}/${place}`))
  })
}

/**
 * Where two answers to the same question say something else, whatever the order of their lines: line by line, since what is written anew
 * in one may be a colleague's work in the next. `besides`: fields that do not count.
 */
export function differences(one: unknown, other: unknown, besides: readonly string[] = [], at = ''): Difference[] {
  if (isAlike(one, other, besides)) return []
  if (Array.isArray(one) || Array.isArray(other)) return inLists(listOf(one), listOf(other), besides, at)
  if (!isRecord(one) || !isRecord(other)) return [{ at, isWork: [one, other].some(isFigure) }]
  const names = Object.keys({ ...one, ...other }).filter(name => name !== 'row_id' && !besides.includes(name))
  return names.flatMap(name => differences(one[name], other[name], besides, `${at}/${name}`))
}

/** Whether two records say the same, such as what was sent and what the service has: it may give the lines in another order. */
export const isSameInAnyOrder = (one: unknown, other: unknown) => !differences(one, other).length

/** Asked sooner, a time or a signature may still be of the same second. */
const second = 1100

/**
 * Tells what somebody has changed from what a service writes anew with each answer, such as a time or the signature of a link: asked
 * for once more, only that differs again. `besides`: fields that change by themselves.
 */
export function newsOf(besides: readonly string[] = []) {
  const restless = new Set<string>()
  const known = new Set<string>()
  const newsIn = (seen: unknown, now: unknown) => differences(seen, now, besides).filter(({ at }) => !restless.has(at))

  return {
    /** Nothing in it has to be taken over. */
    isSame: (seen: unknown, now: unknown) => differences(seen, now).every(({ at, isWork }) => !isWork && restless.has(at)),
    /** The user has to look at it before he sends something. */
    isNews(seen: unknown, now: unknown) {
      const found = newsIn(seen, now)
      for (const { at } of found) known.add(at)
      return found.length > 0
    },
    /** Gives the answer to go by. `found`: the one that has come, `askedAt`: when it was asked for. */
    async ask<Answer>(seen: Answer, found: Answer, again: () => Promise<Answer>, askedAt = Date.now()): Promise<Answer> {
      const open = newsIn(seen, found)
      // A figure that is another one each time, such as a count of readers, must not keep a form from being sent for ever.
      if (!open.length || open.some(({ at, isWork }) => isWork && !known.has(at))) return found
      await new Promise(resolve => setTimeout(resolve, askedAt + second - Date.now()))
      const now = await again()
      const changed = differences(found, now).map(({ at }) => at)
      for (const { at } of open) if (changed.includes(at)) restless.add(at)
      return now
    },
  }
}
