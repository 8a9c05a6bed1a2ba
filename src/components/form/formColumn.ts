import { firstFailure, type Rule } from '@/utils/rules'

/** One field of a form that is drawn from a list of columns. */
export interface FormColumn<Row> {
  label: string
  prop: keyof Row & string
  /** "select": picked from a list by whoever shows the form. Without a type it is a line of text. */
  type?: 'select' | 'date' | 'number'
  placeholder?: string
  /** Marks the field; what is checked stands in `rules`. */
  required?: boolean
  readonly?: boolean
  /** It does not apply: neither shown nor checked. */
  hide?: boolean
  rules?: Rule<Row>[]
  /** What is shown for the field, such as the name of a code. */
  formatter?: (row: Row) => unknown
}

/** What is wrong first, and with which of the rows: a column is checked in all of them before the next one. */
export const firstFault = <Row>(columns: readonly FormColumn<Row>[], rows: readonly Row[]) =>
  columns
    .filter(({ hide }) => !hide)
    .flatMap(({ rules = [] }) => rows.map(row => ({ row, message: firstFailure(rules, row) })))
    .find(({ message }) => message)
