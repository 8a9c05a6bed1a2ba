export interface CellRule<Row> {
  required?: boolean
  /** 0 sets no bound, as with `minimum` and `maximum`. */
  maxlength?: number
  minimum?: number
  maximum?: number
  errorMessage?: string
  /** Replaces all other checks of the rule. It must call back synchronously, with a text or an error if the value is wrong. */
  validateFunction?(rule: CellRule<Row>, value: unknown, row: Row, callback: (fault?: string | { message: string }) => void): void
}

export interface CellColumn<Row> {
  prop: keyof Row & string
  label?: string
  hide?: boolean
  rules?: CellRule<Row>[]
}

export interface CellError {
  field: string
  message: string
}

const isFilled = (value: unknown) => value === 0 || (Array.isArray(value) ? value.length > 0 : !!value)
const lengthOf = (value: unknown) => (Array.isArray(value) ? value.length : String(value).length)

function ownMessages<Row>(rule: CellRule<Row>, value: unknown, row: Row): string[] {
  const messages: string[] = []
  const report = (fault?: string | { message: string }) => {
    if (fault) messages.push(typeof fault === 'string' ? fault : fault.message)
  }
  try {
    rule.validateFunction?.(rule, value, row, report)
  } catch (error) {
    // If a check throws, the value is not valid.
    report(error instanceof Error ? error : String(error))
  }
  return messages
}

function messagesOf<Row>({ prop, label, rules = [] }: CellColumn<Row>, row: Row): string[] {
  const value = row[prop]
  return rules.flatMap(rule => {
    if (rule.validateFunction) return ownMessages(rule, value, row)
    const { required, maxlength, minimum, maximum, errorMessage } = rule
    if (!isFilled(value)) return required ? [errorMessage || `请输入${label ?? ''}`] : []
    const faults: [fails: unknown, message: string][] = [
      [maxlength && lengthOf(value) > maxlength, `输入值最大长度为${maxlength}`],
      [minimum && Number(value) < minimum, `输入值最小为${minimum}`],
      [maximum && Number(value) > maximum, `输入值最大为${maximum}`],
    ]
    return faults.filter(([fails]) => fails).map(([, message]) => errorMessage || message)
  })
}

/**
 * The errors of an editable table, by "list." + row + "." + field. Empty if all values are valid. `customIndex` or `$index` of a
 * row is the index under which it is shown, if that differs.
 */
export async function validateCellForm<Row extends object>(
  rows: readonly Row[],
  columns: readonly CellColumn<Row>[],
): Promise<Record<string, CellError[]>> {
  const errors: Record<string, CellError[]> = {}
  for (const column of columns.filter(({ hide }) => !hide))
    rows.forEach((row, position) => {
      const { customIndex, $index } = row as { customIndex?: number; $index?: number }
      const field = `list.${customIndex ?? $index ?? position}.${column.prop}`
      const messages = messagesOf(column, row)
      if (messages.length) errors[field] = messages.map(message => ({ field, message }))
    })
  return errors
}
