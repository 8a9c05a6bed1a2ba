interface Line {
  row_id: string
  /** Of a stored line. */
  id?: string
}

/** What is sent of the lines. */
// unconfirmed: that a line which was taken out is deleted by its mark
export const linesToSend = <Sent extends Line>({ lines, removed }: { lines: Sent[]; removed: Sent[] }) =>
  [...lines, ...removed.filter(({ id }) => id).map(line => ({ ...line, deleted: true }))].map(line => ({
    ...line,
    row_id: undefined,
  }))
