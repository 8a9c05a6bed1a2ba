export interface ColumnSetting {
  label: string
  show: boolean
}

/** Columns with the order and visibility that the user selected. Columns that were added later stand at the end. */
export function arrangeColumns<Column extends { label: string }>(
  columns: readonly Column[],
  settings: readonly ColumnSetting[],
): Column[] {
  const arrangedColumns = settings.flatMap(({ label, show }) =>
    columns.filter(column => column.label === label).map(column => ({ ...column, show })),
  )
  return [...arrangedColumns, ...columns.filter(({ label }) => !settings.some(setting => setting.label === label))]
}

/** Copy of the list with one entry moved up or down by one. Unchanged at the end of the list. */
export function moveEntry<Entry extends { label: string }>(
  list: readonly Entry[],
  label: string | undefined,
  by: 1 | -1,
): Entry[] {
  const index = list.findIndex(entry => entry.label === label)
  const newOrder = [...list]
  if (index >= 0 && list[index + by]) newOrder.splice(index + by, 0, ...newOrder.splice(index, 1))
  return newOrder
}
