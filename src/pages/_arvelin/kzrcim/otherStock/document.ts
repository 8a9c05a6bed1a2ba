import { placeOfStock } from '@/business/warehouse/places'
import type { InventoryItem } from '@/business/warehouse/service'
import type { FormColumn } from '@/components/form/formColumn'
import type { Place } from '@/components/places'
import { randomLenNum } from '@/utils/tool'
import type { BaseForm } from './baseForm'

/** A material of a document that is written by hand. */
export interface OtherStockLine extends Place {
  row_id: string
  /** Of a stored line. */
  id?: string
  materialNo: string
  modelName?: string
}

export interface OtherStock<Line> {
  head: BaseForm
  lines: Line[]
  /** Those that the user took out. */
  removed: Line[]
}

/** In what goods that come in and goods that leave differ. */
export interface OtherStockKind<Line extends OtherStockLine> {
  type: 'OTHER_IN' | 'OTHER_OUT'
  title: string
  columns: readonly FormColumn<Line>[]
  /** Told of a document without materials. */
  missing: string
  faultOf(line: Line, message: string): string
  lineFrom(item: InventoryItem, head: BaseForm): Line
  /** The field of the address that names a stored document. */
  key: 'stockInId' | 'stockOutNo'
  load(key: string): Promise<OtherStock<Line> | null>
  save(document: OtherStock<Line>, isDraft: boolean): Promise<unknown>
  /** What the page that opened the form waits for. */
  event: string
}

/** What a line takes over from its material. It lies where the list says, else where the whole document does. */
export const materialLine = (item: InventoryItem, head: BaseForm) => ({
  ...item,
  ...placeOfStock(item.factoryCode ? item : head),
  row_id: randomLenNum(5, true),
  id: undefined,
  materialNo: item.itemCode,
  modelName: item.itemName,
  modelSpec: item.itemSpec,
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

export const storedLine = <Stored extends Partial<Place>>(line: Stored) => ({
  ...line,
  ...placeOfStock(line),
  row_id: randomLenNum(5, true),
})
