import { placeOfStock } from '@/business/warehouse/places'
import type { InventoryItem } from '@/business/warehouse/service'
import { emptyPlace, type Place } from '@/components/places'
import { formatDate } from '@/utils/dates'
import { randomLenNum } from '@/utils/tool'

type Quantity = number | string | null

/** What leaves of one material, and from where. All that came with the material is sent back with it. */
export interface OtherStockOutLine extends Place, Pick<InventoryItem, 'unitMeasure' | 'auxiliaryUnitMeasure' | 'coefficient'> {
  row_id: string
  /** Of a stored line. */
  id?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  sourceBillNo?: string
  unitName?: string
  auxiliaryUnitName?: string
  /** "0": the main quantity does not follow the auxiliary one. */
  fixedUnit?: string
  stockOutQuantity?: Quantity
  auxiliaryStockOutQuantity?: Quantity
  deleted?: boolean
}

export interface OtherStockOut {
  /** The place is proposed for materials that come without one. */
  basicForm: Place & { type?: string; billDate?: string }
  lines: OtherStockOutLine[]
  /** Lines that the user took out. */
  removed: OtherStockOutLine[]
}

export const newDocument = (): OtherStockOut => ({
  basicForm: { type: 'OTHER_OUT', ...emptyPlace(), billDate: formatDate() },
  lines: [],
  removed: [],
})

interface StoredDocument extends Partial<Place> {
  type?: string
  billDate?: string
  stockOutDetailVoList?: (Partial<Place> & { id: string; materialNo: string })[] | null
}

export const documentOf = ({ stockOutDetailVoList, ...head }: StoredDocument): OtherStockOut => ({
  basicForm: { ...head, ...placeOfStock(head) },
  lines: (stockOutDetailVoList ?? []).map(line => ({ ...line, ...placeOfStock(line), row_id: randomLenNum(5, true) })),
  removed: [],
})

export const lineFrom = (source: InventoryItem, proposed: Place): OtherStockOutLine => ({
  ...source,
  ...placeOfStock(source.factoryCode && source.factoryName ? source : proposed),
  row_id: randomLenNum(5, true),
  // Only a stored line has one.
  id: undefined,
  materialNo: source.itemCode,
  modelName: source.itemName,
  modelSpec: source.itemSpec,
  sourceBillNo: source.stockOutNo,
  stockOutQuantity: '',
  auxiliaryStockOutQuantity: '',
  deleted: false,
})
