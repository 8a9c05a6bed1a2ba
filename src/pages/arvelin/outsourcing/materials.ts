import type { BomEntry, ItemInfoRow } from './records'
import { outsourcing } from './service'

/** A material that was chosen from a bill of materials or from the list of all materials. */
export interface ChosenMaterial {
  code: string
  name: string
  spec: string
  unitNo?: string
  vendorCode: string
  vendorName: string
  /** In percent. */
  lossRate: number
  /** The whole record of the service. */
  record: object
}

export const materialOfBom = (entry: BomEntry): ChosenMaterial => ({
  code: entry.value,
  name: entry.label,
  spec: entry.itemSpec ?? '',
  vendorCode: entry.vendorCode ?? '',
  vendorName: entry.vendorName ?? '',
  lossRate: entry.lossRatePercent ?? 0,
  record: entry,
})

export const materialOfItem = (row: ItemInfoRow): ChosenMaterial => ({
  code: row.itemCode,
  name: row.itemName,
  spec: row.itemSpec ?? '',
  unitNo: row.unitCode,
  vendorCode: row.vendorCode ?? '',
  vendorName: row.vendorName ?? '',
  lossRate: row.lossRate ?? 0,
  record: row,
})

export const bomOf = (itemCode: string, processCode?: string) =>
  outsourcing.getItemBomListNew({ itemCode, processCode, needQuerySupplier: '1', needQueryLossRate: '1' })

/** Default material to issue for a product: the first one in its bill of materials, or the product itself if there is none. */
export async function defaultMaterial(product: { productCode: string; productName?: string; operationNo?: string }) {
  const { productCode, productName = '', operationNo } = product
  const [first] = (await bomOf(productCode, operationNo)).data ?? []
  if (first) return materialOfBom(first)
  const itemQuery = { itemCodeEq: productCode, processCode: operationNo, needQueryLossRate: '1' } as const
  const [item] = (await outsourcing.queryListItemInfoPage(itemQuery)).data?.list ?? []
  return materialOfItem({ ...item, itemCode: productCode, itemName: productName })
}
