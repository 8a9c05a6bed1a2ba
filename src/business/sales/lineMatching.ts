import { isSameList } from '@/kit/news'
import { isAlike } from '@/kit/mergeForm'
import { isSameId, randomLenNum } from '@/utils/tool'

interface Line {
  id?: string
  /** Key of the line within the form. */
  row_id?: string
  omProductinfoid?: string
  omProductmodel: string
}
interface DocumentWithLines {
  lines: Line[]
}

/**
 * Gives the lines of a document the same `row_id` each time it is loaded, though the service may change their order, and their
 * ids with each save. Lines are matched by product. If a product occurs twice, the id decides, then the entered content. `ownId`:
 * the field with the id of the line itself. If that is `id`, `omProductinfoid` refers to the ordered line.
 */
export function createLineMatcher<Row extends Line>(
  contentOfLine: (line: Row) => unknown,
  ownId: 'id' | 'omProductinfoid' = 'id',
) {
  /** The lines as last loaded, including those that the user has removed since. */
  let loadedLines: Row[] = []
  const productOf = (line: Row) => (ownId === 'id' && line.omProductinfoid) || line.omProductmodel
  const matchRules: ((line: Row, other: Row) => boolean)[] = [
    (line, other) => isSameId(line[ownId], other[ownId]),
    // A line added in this form may have been stored by a call whose answer was lost.
    (line, other) => isAlike(contentOfLine(line), contentOfLine(other)),
    // The same product is enough for a line that was loaded before. A line added in this form may be another one than a
    // colleague's, unless both are for the same ordered line, which a delivery contains only once.
    (line, other) => loadedLines.includes(other) || isSameId(line.omProductinfoid, other.row_id),
  ]

  return function matchLines<Document extends { lines: Row[] }>(
    loaded: Document,
    { lines: formLines }: { lines: Row[] },
  ): Document {
    const addedLines = formLines.filter(line => !loadedLines.some(({ row_id }) => row_id === line.row_id))
    const unmatchedLines = [...loadedLines, ...addedLines]
    const rowIds = new Map<Row, string | undefined>()
    for (const isSame of matchRules)
      for (const line of loaded.lines.filter(entry => !rowIds.has(entry))) {
        const at = unmatchedLines.findIndex(other => isSameId(productOf(line), productOf(other)) && isSame(line, other))
        if (at >= 0) rowIds.set(line, unmatchedLines.splice(at, 1)[0].row_id)
      }
    loadedLines = loaded.lines.map(line => ({ ...line, row_id: rowIds.get(line) ?? randomLenNum(8, true) }))
    return { ...loaded, lines: loadedLines }
  }
}

/** Returns the content that a user can enter in a document. */
type ContentOf<Document> = (document: Document) => { lines: unknown[] } & Record<string, unknown[]>

/** Whether two documents have the same entered content. */
export function hasSameContent<Document extends DocumentWithLines>(
  first: Document,
  second: Document,
  contentOf: ContentOf<Document>,
): boolean {
  const idsOf = ({ lines }: Document) => lines.map(({ id, omProductinfoid }) => [id, omProductinfoid].join())
  const firstIds = new Set(idsOf(first))
  const sharedIds = new Set(idsOf(second).filter(id => firstIds.has(id)))
  const [firstContent, secondContent] = [first, second].map((document): Record<string, unknown[]> => {
    const ids = idsOf(document)
    const content = contentOf(document)
    // The ids count as well, so that two lines of one product with swapped quantities are a difference.
    return { ...content, lines: content.lines.map((line, at) => [sharedIds.has(ids[at]) && ids[at], line]) }
  })
  // Services may return each list in another order.
  return Object.keys(secondContent).every(name => isSameList(firstContent[name], secondContent[name], isAlike))
}
