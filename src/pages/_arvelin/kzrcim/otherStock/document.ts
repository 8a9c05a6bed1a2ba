import { materialLine, type WrittenKind, type WrittenLine } from '@/business/warehouse/documents/written'
import { permittedPlaces, placeOfStock } from '@/business/warehouse/places'
import type { InventoryItem, InventoryService } from '@/business/warehouse/service'
import type { FormColumn } from '@/components/form/formColumn'
import { newBaseForm, type BaseForm } from './baseForm'

/** In what goods that come in and goods that leave differ. */
export interface OtherStockKind<Line extends WrittenLine> extends WrittenKind<BaseForm, Line> {
  type: 'OTHER_IN' | 'OTHER_OUT'
  columns: readonly FormColumn<Line>[]
  /** Told of a document without materials. */
  missing: string
  faultOf(line: Line, message: string): string
}

export const newDocument = async (service: InventoryService) => ({
  head: await newBaseForm(permittedPlaces(service)),
  lines: [],
  removed: [],
})

/** A chosen material lies where the list says, else where the whole document does. */
export const chosenLine = (item: InventoryItem, head: BaseForm) => ({
  ...materialLine(item, item.factoryCode ? item : head),
  materialUnit: item.unitCode,
  stockOutDate: head.billDate,
})

// unconfirmed: that a stored document comes back with all that was entered
export const storedHead = (head: Partial<BaseForm>): BaseForm => ({
  ...head,
  ...placeOfStock(head),
  materialProperties: head.materialProperties ?? '',
  materialPropertiesName: head.materialPropertiesName ?? '',
  billDate: head.billDate ?? '',
  remark: head.remark ?? '',
})
