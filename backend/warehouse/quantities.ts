export type Quantity = number | string | null

/** Rounds a quantity to six decimal places, as it is stored. */
export const round = (value: number) => Number(value.toFixed(6))

export const sumOf = <Entry>(entries: Entry[], quantityOf: (entry: Entry) => Quantity | undefined) =>
  round(entries.reduce((sum, entry) => sum + Number(quantityOf(entry) ?? 0), 0))

/** Status of a document, from the requested and the completed quantity of each line. */
export function progress(lines: [requested: number, completed: number][]) {
  if (!lines.some(([, completed]) => completed)) return 'todo'
  return lines.every(([requested, completed]) => completed >= requested) ? 'done' : 'partial'
}
