import { materialLine, type DocumentFormKind, type DraftLine } from '@/business/warehouse/documents/documentForm'
import { permittedPlaces, placeOfStock } from '@/business/warehouse/places'
import type { InventoryItem, InventoryService } from '@/business/warehouse/service'
import type { FormColumn } from '@/components/form/formColumn'
import { newBaseForm, type BaseForm } from './baseForm'

/** What differs between a stock-in and a stock-out. */
export interface OtherStockKind<Line extends DraftLine> extends DocumentFormKind<BaseForm, Line> {
  type: 'OTHER_IN' | 'OTHER_OUT'
  columns: readonly FormColumn<Line>[]
  /** Message for a document without materials. */
  noLinesText: string
  faultOf(line: Line, message: string): string
}

export const newDocument = async (service: InventoryService) => ({
  head: await newBaseForm(permittedPlaces(service)),
  lines: [],
  removedLines: [],
})

/** Line for a chosen material. Its place is that of the listed stock, else that of the document. */
export const chosenLine = (item: InventoryItem, head: BaseForm) => ({
  ...materialLine(item, item.factoryCode ? item : head),
  materialUnit: item.unitCode,
  stockOutDate: head.billDate,
})

// unconfirmed: that a stored document is returned with all fields that were sent
export const storedHead = (head: Partial<BaseForm>): BaseForm => ({
  ...head,
  ...placeOfStock(head),
  materialProperties: head.materialProperties ?? '',
  materialPropertiesName: head.materialPropertiesName ?? '',
  billDate: head.billDate ?? '',
  remark: head.remark ?? '',
})
