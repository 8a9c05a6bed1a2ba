/** What a card shows of a record: a label, and the field or what is made of the record. */
export type Fields<Row> = [label: string, value: (keyof Row & string) | ((row: Row) => unknown)][]

export const fieldValue = <Row>(row: Row, value: Fields<Row>[number][1]) =>
  typeof value === 'function' ? value(row) : row[value]
