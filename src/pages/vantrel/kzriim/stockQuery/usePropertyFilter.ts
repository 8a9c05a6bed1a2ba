/*
 * Lets the user look for batches by their properties: `choose` opens a panel with a row for each
 * known property, and `confirm` hands the filled rows to `take`, once as query fields and once as
 * readable text.
 */
import type { BatchProperty, InventoryService, ShelfStockQuery } from '@/business/warehouse/service'
import { usePickList } from '@/components/form/usePickList'
import { useSheet } from '@/components/useSheet'
import { useReply } from '@/kit/reply'

export type WantedProperty = BatchProperty & { value: string }
type Sent = NonNullable<ShelfStockQuery['batchFieldList']>

/** Looks for batches by what they say of themselves. `wanted`: what is looked for so far, which stands in the panel again. */
export function usePropertyFilter(service: InventoryService, wanted: () => Sent, take: (fields: Sent, text: string) => unknown) {
  const known = usePickList(useReply(async () => (await service.queryListByGroupType({ groupType: 2 })).data, []))
  const sheet = useSheet<{ rows: WantedProperty[] }>()

  return {
    sheet,
    async choose() {
      const given = Object.fromEntries(wanted().map(({ projectCode, projectValue }) => [projectCode, projectValue]))
      // An earlier search value goes before the property's own; without either the field starts
      // empty.
      const rows = (await known()).map(entry => ({ ...entry, value: given[entry.projectCode] ?? entry.value ?? '' }))
      if (rows.length) sheet.open({ rows })
    },
    confirm({ rows }: { rows: WantedProperty[] }) {
      // Empty rows are dropped, so clearing them all passes an empty list and an empty text.
      const filled = rows.filter(({ value }) => value)
      take(
        filled.map(({ projectCode, value }) => ({ projectCode, projectValue: value })),
        filled.map(({ projectName, value }) => `${projectName}:${value};`).join(''),
      )
      return true
    },
  }
}
