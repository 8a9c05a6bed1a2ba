import { isAlike } from '@/kit/typed'

interface InHand {
  lines: { row_id?: string }[]
}
/** What somebody has written in a document: lists of entries, which its service may give back in another order. */
type WrittenIn<Document> = (document: Document) => { lines: unknown[] } & Record<string, unknown[]>

/** Where each entry stands in another list that says the same; nothing: it does not. */
function placesIn(others: unknown[], entries: unknown[]): number[] | undefined {
  const open = others.map((_, at) => at)
  const places = entries.map(entry => {
    const found = open.findIndex(at => isAlike(others[at], entry))
    return found < 0 ? -1 : open.splice(found, 1)[0]
  })
  return open.length || places.includes(-1) ? undefined : places
}

/** Where each line stands in another document that says the same; nothing: it does not. */
function linePlacesIn<Document extends InHand>(other: Document, document: Document, writtenIn: WrittenIn<Document>) {
  const idsOf = ({ lines }: Document) => lines.map(({ row_id }) => row_id)
  const known = new Set(idsOf(other))
  const shared = new Set(idsOf(document).filter(id => known.has(id)))
  const [theirs, own] = [other, document].map((one): Record<string, unknown[]> => {
    const ids = idsOf(one)
    const written = writtenIn(one)
    // Where two lines of a product have exchanged their quantities, it is not the same.
    return { ...written, lines: written.lines.map((line, at) => [shared.has(ids[at]) && ids[at], line]) }
  })
  return Object.keys(own).every(name => placesIn(theirs[name], own[name])) ? placesIn(theirs.lines, own.lines) : undefined
}

/** Whether the same is written in two documents. */
export const saySame = <Document extends InHand>(one: Document, other: Document, writtenIn: WrittenIn<Document>) =>
  !!linePlacesIn(one, other, writtenIn)

/**
 * A document as it came, for whoever writes on it. If it has all that he has written, it was stored without his hearing of it: then the
 * lines that he has added are those that came, and not others beside them.
 */
export function recognised<Document extends InHand>(came: Document, written: Document, writtenIn: WrittenIn<Document>): Document {
  linePlacesIn(came, written, writtenIn)?.forEach((place, at) => (written.lines[at].row_id = came.lines[place].row_id))
  return came
}
