import { toRaw } from 'vue'
import { weighsMaterials } from '@/api/industryItem'
import { linesToSend, storedLine, type DraftLine } from '@/business/warehouse/documents/documentForm'
import type { InventoryService, ManualStockIn } from '@/business/warehouse/service'
import { decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { manualStockIn } from '@/business/warehouse/links'
import { packCount } from '../packCount'
import { chosenLine, newDocument, storedHead, type OtherStockKind } from './document'
import { materialFormColumn, type StockInRow } from './stockInColumns'

export type StockInLine = StockInRow & DraftLine

/** Typed quantities of the lines whose current quantity is calculated from the boxes. */
const typedQuantities = new WeakMap<StockInRow, StockInRow['applyQuantity']>()

/**
 * Calculates the quantity of a line from its boxes. Keeps a typed quantity, and returns true, if it fills the same number of
 * boxes, the last one perhaps in part.
 */
function applyBoxes(line: StockInRow, typedQuantity: StockInRow['applyQuantity']): boolean {
  const [boxes, size] = [decimal(line.unitNum), decimal(line.grammage)]
  const boxedQuantity = boxes.times(size)
  const keepsQuantity = boxes.mod(1).eq(0) && boxedQuantity.minus(decimal(typedQuantity)).abs().lt(size)
  if (size.gt(0)) line.applyQuantity = keepsQuantity ? typedQuantity : boxedQuantity.toNumber()
  return keepsQuantity
}

/**
 * Calculates the number of packs after the quantity or the pack size was typed. A typed number of boxes is kept when the pack
 * size changes, and the quantity is calculated instead.
 */
export function changeNum(line: StockInRow, field: keyof StockInLine, isWeighed: boolean) {
  const row = toRaw(line)
  if (field === 'grammage' && typedQuantities.has(row) && !isNull(line.unitNum))
    return void applyBoxes(line, typedQuantities.get(row))
  typedQuantities.delete(row)
  line.unitNum = packCount(line.applyQuantity, line.grammage, isWeighed).packs.toNumber()
}

export function changeUnitNum(line: StockInRow) {
  if (isNull(line.unitNum) || (decimal(line.grammage).eq(0) && !isNull(line.applyQuantity))) return
  const row = toRaw(line)
  const quantity = typedQuantities.has(row) ? typedQuantities.get(row) : line.applyQuantity
  if (applyBoxes(line, quantity)) typedQuantities.delete(row)
  else typedQuantities.set(row, quantity)
}

export const otherStockIn = (service: InventoryService): OtherStockKind<StockInLine> => ({
  type: 'OTHER_IN',
  title: '其它入库',
  columns: materialFormColumn(weighsMaterials()),
  noLinesText: '请填写物料明细',
  faultOf: ({ modelName }, message) => `物料:【${modelName}】${message}`,
  lineFrom: (item, head) => ({
    ...chosenLine(item, head),
    availableQuantity: item.availableQuantityForItemAdd ?? 0,
    applyQuantity: '',
    batchNo: '',
    grammage: '',
    unitNum: '',
  }),
  key: 'stockInId',
  lineKeyField: 'materialNo',
  figures: ['applyQuantity', 'grammage', 'unitNum'],
  async open(stockInId) {
    if (!stockInId) return newDocument(service)
    const { data } = await service.getStockInDetail({ stockInId })
    if (!data) return null
    const { stockInDetailExpVOList, ...head } = data
    return { head: storedHead(head), lines: (stockInDetailExpVOList ?? []).map(storedLine), removedLines: [] }
  },
  // unconfirmed: that manual documents are saved with these calls, and the fields of the body
  save({ head, ...lines }, isDraft, stockInId) {
    const status = isDraft ? 'draft' : 'todo'
    const body: ManualStockIn = { ...head, type: 'OTHER_IN', status, stockInDetailCommandList: linesToSend(lines) }
    return stockInId ? service.updateStockInWork({ ...body, stockInId }) : service.createStockIn(body)
  },
  link: manualStockIn,
})
