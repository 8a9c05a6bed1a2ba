import { isAlike } from '@/kit/typed'

interface InHand {
  lines: { row_id?: string }[]
}

/**
 * A document as it came, for whoever writes on it. If it has all that he has written, it was stored without his hearing of it: then the
 * lines that he has added are those that came, and not others beside them.
 */
export function recognised<Document extends InHand>(
  came: Document,
  written: Document,
  writtenIn: (document: Document) => unknown,
): Document {
  if (isAlike(writtenIn(came), writtenIn(written)))
    came.lines.forEach(({ row_id }, at) => Object.assign(written.lines[at], { row_id }))
  return came
}
