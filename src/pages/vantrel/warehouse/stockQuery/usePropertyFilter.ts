/*
 * Lets a user filter shelf stock by batch properties: `choose` loads them and opens a sheet with
 * an editable value for each, and `confirm` passes the filled ones to `applyFilter` as query
 * fields and as text.
 */
import type { BatchProperty, InventoryService, ShelfStockQuery } from '@/business/warehouse/service'
import { usePickList } from '@/components/form/usePickList'
import { useSheet } from '@/components/useSheet'
import { useReply } from '@/kit/reply'

export type PropertyFilter = BatchProperty & { value: string }
type FilterFields = NonNullable<ShelfStockQuery['batchFieldList']>

/** Filter for the properties of batches. The panel opens with the values of `currentFilter`. */
export function usePropertyFilter(
  service: InventoryService,
  currentFilter: () => FilterFields,
  applyFilter: (fields: FilterFields, text: string) => unknown,
) {
  const loadProperties = usePickList(useReply(async () => (await service.queryListByGroupType({ groupType: 2 })).data, []))
  const sheet = useSheet<{ rows: PropertyFilter[] }>()

  return {
    sheet,
    async choose() {
      const currentValues = Object.fromEntries(
        currentFilter().map(({ projectCode, projectValue }) => [projectCode, projectValue]),
      )
      // The value in the current filter wins, then the property's own one, then an empty string. A
      // filter entry whose code is not among the loaded properties gets no row.
      const rows = (await loadProperties()).map(entry => ({
        ...entry,
        value: currentValues[entry.projectCode] ?? entry.value ?? '',
      }))
      if (rows.length) sheet.open({ rows })
    },
    confirm({ rows }: { rows: PropertyFilter[] }) {
      const filledRows = rows.filter(({ value }) => value)
      // Rows A=1, B='' and C=3 give two fields and the text `A:1;C:3;`. If no row is filled,
      // `applyFilter` still runs, with an empty list and text.
      applyFilter(
        filledRows.map(({ projectCode, value }) => ({ projectCode, projectValue: value })),
        filledRows.map(({ projectName, value }) => `${projectName}:${value};`).join(''),
      )
      return true
    },
  }
}
