export type Quantity = number | string | null

/** Quantities are kept with six places behind the point. */
export const round = (value: number) => Number(value.toFixed(6))

export const sumOf = <Entry>(entries: Entry[], quantityOf: (entry: Entry) => Quantity | undefined) =>
  round(entries.reduce((sum, entry) => sum + Number(quantityOf(entry) ?? 0), 0))

/** How far a document is: what was asked for in each line, and what of it is done. */
export function progress(lines: [wanted: number, done: number][]) {
  if (!lines.some(([, done]) => done)) return 'todo'
  return lines.every(([wanted, done]) => done >= wanted) ? 'done' : 'partial'
}
