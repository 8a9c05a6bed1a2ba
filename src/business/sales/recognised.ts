import { isSameList } from '@/kit/news'
import { isAlike } from '@/kit/typed'
import { isSameId, randomLenNum } from '@/utils/tool'

interface Line {
  id?: string
  /** Tells it from the others on the screen, and what was typed in it from what came. */
  row_id?: string
  omProductinfoid?: string
  omProductmodel: string
}
interface InHand {
  lines: Line[]
}

/**
 * Gives the lines of a document the same `row_id` each time it comes, though its service may turn them round, and write them with new
 * ids whenever somebody stores it. The product tells them apart. Where it stands there twice, the id does, or else what is written.
 * `ownId`: the field with the id of the line itself; otherwise `omProductinfoid` says which ordered line it is of.
 */
export function recogniser<Row extends Line>(writtenInLine: (line: Row) => unknown, ownId: 'id' | 'omProductinfoid' = 'id') {
  /** As they came last, also those that the user has removed since. */
  let known: Row[] = []
  const productOf = (line: Row) => (ownId === 'id' && line.omProductinfoid) || line.omProductmodel
  const ways: ((line: Row, other: Row) => boolean)[] = [
    (line, other) => isSameId(line[ownId], other[ownId]),
    // One that was added here may have been stored by a call whose answer was lost.
    (line, other) => isAlike(writtenInLine(line), writtenInLine(other)),
    // Of a product that two have added there are two lines, but what was ordered is delivered only once.
    (line, other) => known.includes(other) || isSameId(line.omProductinfoid, other.row_id),
  ]

  return function recognised<Document extends { lines: Row[] }>(came: Document, { lines: shown }: { lines: Row[] }): Document {
    const added = shown.filter(line => !known.some(({ row_id }) => row_id === line.row_id))
    const open = [...known, ...added]
    const rows = new Map<Row, string | undefined>()
    for (const isSame of ways)
      for (const line of came.lines.filter(one => !rows.has(one))) {
        const at = open.findIndex(other => isSameId(productOf(line), productOf(other)) && isSame(line, other))
        if (at >= 0) rows.set(line, open.splice(at, 1)[0].row_id)
      }
    known = came.lines.map(line => ({ ...line, row_id: rows.get(line) ?? randomLenNum(8, true) }))
    return { ...came, lines: known }
  }
}

/** What somebody has written in a document. */
type WrittenIn<Document> = (document: Document) => { lines: unknown[] } & Record<string, unknown[]>

/** Whether the same is written in two documents. */
export function saySame<Document extends InHand>(one: Document, other: Document, writtenIn: WrittenIn<Document>): boolean {
  const idsOf = ({ lines }: Document) => lines.map(({ id, omProductinfoid }) => [id, omProductinfoid].join())
  const known = new Set(idsOf(one))
  const shared = new Set(idsOf(other).filter(id => known.has(id)))
  const [theirs, own] = [one, other].map((document): Record<string, unknown[]> => {
    const ids = idsOf(document)
    const written = writtenIn(document)
    // Where two lines of a product have exchanged their quantities, it is not the same.
    return { ...written, lines: written.lines.map((line, at) => [shared.has(ids[at]) && ids[at], line]) }
  })
  // The services may give each list back in another order.
  return Object.keys(own).every(name => isSameList(theirs[name], own[name], isAlike))
}
