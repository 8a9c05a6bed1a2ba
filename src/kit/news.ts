import { validatenull } from '@/utils/tool'
import { isAlike, isFigure } from './typed'

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null

/** Where two answers say something else. */
interface Difference {
  /** A field of one line; with a "+" at its end, a list that has other lines. */
  at: string
  /** The same field of all lines; null: people may count there, or nobody knows which line is which. */
  field: string | null
  /** Somebody must have done it, such as another quantity or one more line. */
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

function inLists(one: unknown[], other: unknown[], besides: readonly string[], at: string, field: string | null): Difference[] {
  const [before, now] = [byKey(one), byKey(other)]
  return [...new Set([...before.keys(), ...now.keys()])].flatMap(key => {
    let [was, is] = [before.get(key) ?? [], now.get(key) ?? []]
    // Lines without ids, or with one that several have.
    if (was.length > 1 || is.length > 1) [was, is] = [withoutSame(was, is, besides), withoutSame(is, was, besides)]
    if (was.length !== is.length) return [{ at: `${at}/+`, field: null, isWork: true }]
    const isKnown = was.length === 1 && isRecord(was[0]) && keyOf(was[0]) != null
    return was.flatMap((entry, place) => differences(entry, is[place], besides, `${at}/${key}/${place}`, isKnown ? field : null))
  })
}

/**
 * Where two answers to the same question say something else, whatever the order of their lines: line by line, since what is written anew
 * in one may be a colleague's work in the next. `besides`: fields that do not count.
 */
export function differences(
  one: unknown,
  other: unknown,
  besides: readonly string[] = [],
  at = '',
  field: string | null = '',
): Difference[] {
  if (isAlike(one, other, besides)) return []
  if (Array.isArray(one) || Array.isArray(other)) return inLists(listOf(one), listOf(other), besides, at, field)
  if (!isRecord(one) || !isRecord(other)) {
    const isCount = [one, other].some(value => /^-?\d{1,8}(\.\d+)?$/.test(String(value)))
    return [{ at, field: isCount ? null : field, isWork: [one, other].some(isFigure) }]
  }
  const names = Object.keys({ ...one, ...other }).filter(name => name !== 'row_id' && !besides.includes(name))
  return names.flatMap(name =>
    differences(one[name], other[name], besides, `${at}/${name}`, field === null ? null : `${field}/${name}`),
  )
}

/** Whether two records say the same, such as what was sent and what the service has: it may give the lines in another order. */
export const isSameInAnyOrder = (one: unknown, other: unknown) => !differences(one, other).length

/** Asked sooner, a time or a signature may still be of the same second. */
const second = 1100
/** What services write anew with each answer, by page: nobody who opens one after the other waits again to find that out. */
const handwriting = new Set<string>()

/**
 * Tells what somebody has changed from what a service writes anew with each answer, such as a time or the signature of a link: asked
 * for once more, only that differs again. `page`: its address. `besides`: fields that change by themselves.
 */
export function newsOf(page = '', besides: readonly string[] = []) {
  const restless = new Set<string>()
  const known = new Set<string>()
  const isRestless = ({ at, field }: Difference) => restless.has(at) || (field !== null && handwriting.has(page + field))
  const newsIn = (seen: unknown, now: unknown) => differences(seen, now, besides).filter(one => !isRestless(one))

  return {
    /** Nothing in it has to be taken over. */
    isSame: (seen: unknown, now: unknown) => differences(seen, now).every(one => !one.isWork && isRestless(one)),
    /** The user has to look at it before he sends something. */
    isNews(seen: unknown, now: unknown) {
      const found = newsIn(seen, now)
      for (const { at } of found) known.add(at)
      return found.length > 0
    },
    /** Gives the answer to go by. `found`: the one that has come, `askedAt`: when it was asked for. */
    async ask<Answer>(seen: Answer, found: Answer, again: () => Promise<Answer>, askedAt = Date.now()): Promise<Answer> {
      let now = found
      for (const time of [askedAt, askedAt + second]) {
        const open = newsIn(seen, now)
        // A figure that is another one each time, such as a count of readers, must not keep a form from being sent for ever.
        if (!open.length || open.some(({ at, isWork }) => isWork && !known.has(at))) break
        await new Promise(resolve => setTimeout(resolve, time - Date.now()))
        const isLast = Date.now() >= askedAt + second
        now = await again()
        const changed = new Set(differences(found, now).map(({ at }) => at))
        for (const { at, field } of open.filter(one => changed.has(one.at))) {
          restless.add(at)
          if (field !== null) handwriting.add(page + field)
        }
        if (isLast) break
      }
      return now
    },
  }
}
