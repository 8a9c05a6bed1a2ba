import { firstFailure, type Rule } from '@/utils/rules'

/** Field of a form that is generated from columns. */
export interface FormColumn<Row> {
  label: string
  prop: keyof Row & string
  /** "select": the page lets the user pick the value from a list. Without a type the field is a text input. */
  type?: 'select' | 'date' | 'number'
  placeholder?: string
  /** Marks the field as required. The check itself belongs to `rules`. */
  required?: boolean
  readonly?: boolean
  /** Whether the field does not apply. It is then neither shown nor checked. */
  hide?: boolean
  rules?: Rule<Row>[]
  /** Text to show for the field, such as the name of a code. */
  formatter?: (row: Row) => unknown
}

/** First error message, with its row. A column is checked in all rows before the next column. Undefined if all is valid. */
export const firstFault = <Row>(columns: readonly FormColumn<Row>[], rows: readonly Row[]) =>
  columns
    .filter(({ hide }) => !hide)
    .flatMap(({ rules = [] }) => rows.map(row => ({ row, message: firstFailure(rules, row) })))
    .find(({ message }) => message)
