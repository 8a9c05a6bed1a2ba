export interface ColumnSetting {
  label: string
  show: boolean
}

/** The columns in the order and with the marks that the user chose. Those that came later stand at the end. */
export function arranged<Column extends { label: string }>(
  columns: readonly Column[],
  settings: readonly ColumnSetting[],
): Column[] {
  const known = settings.flatMap(({ label, show }) =>
    columns.filter(column => column.label === label).map(column => ({ ...column, show })),
  )
  return [...known, ...columns.filter(({ label }) => !settings.some(setting => setting.label === label))]
}

/** The list with one entry moved a place up or down; at the end of the list it stays. */
export function moved<Entry extends { label: string }>(list: readonly Entry[], label: string | undefined, by: 1 | -1): Entry[] {
  const from = list.findIndex(entry => entry.label === label)
  const after = [...list]
  if (from >= 0 && list[from + by]) after.splice(from + by, 0, ...after.splice(from, 1))
  return after
}
