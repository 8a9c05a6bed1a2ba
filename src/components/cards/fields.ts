import { storedText } from '@/utils/decimal'

/** What a card shows of a record: a label, and the field or what is made of the record. */
export type Fields<Row> = [label: string, value: (keyof Row & string) | ((row: Row) => unknown)][]

export const fieldValue = <Row>(row: Row, value: Fields<Row>[number][1]) =>
  typeof value === 'function' ? value(row) : row[value]

/** Some labels are written with a colon and others without: on a card none of them shows it. */
export const plainLabel = (label: string) => label.replace(/[：:]$/, '')

/** Quantities, rates and amounts stand under such a label. A service fills them up with zeros; a code may end in some of its own. */
const countedLabel = /(数|量|额|率|价|价格|库存|可用)([（(].+[）)])?[：:]?$/

/** A value as it reads under its label. */
export const shownUnder = <Value>(label = '', value: Value) => (countedLabel.test(label) ? storedText(value) : value)
