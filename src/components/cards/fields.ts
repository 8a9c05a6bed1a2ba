import { shortenNumbers } from '@/utils/decimal'

/** Rows of a card: the label, and the name of a field or a function that computes the value. */
export type Fields<Row> = [label: string, value: (keyof Row & string) | ((row: Row) => unknown)][]

export const fieldValue = <Row>(row: Row, value: Fields<Row>[number][1]) =>
  typeof value === 'function' ? value(row) : row[value]

/** Label without the colon that only some labels end with. */
export const plainLabel = (label: string) => label.replace(/[：:]$/, '')

/** Matches the labels of quantities, rates and amounts, which services pad with zeros. Codes may end in zeros of their own. */
const figureLabel = /(数|量|额|率|价|价格|库存|可用)([（(].+[）)])?[：:]?$/

/** Value to show under a label: a figure loses its padding zeros. */
export const textUnderLabel = <Value>(label = '', value: Value) => (figureLabel.test(label) ? shortenNumbers(value) : value)
