import { toRaw } from 'vue'
import { subIndustryItemB } from '@/api/industryItem'
import { linesToSend, storedLine, type WrittenLine } from '@/business/warehouse/documents/written'
import type { InventoryService, WrittenStockIn } from '@/business/warehouse/service'
import { decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { writtenStockIn } from '@/business/warehouse/links'
import { packCount } from '../packCount'
import { chosenLine, newDocument, storedHead, type OtherStockKind } from './document'
import { materialFormColumn, type StockInRow } from './stockInColumns'

export type StockInLine = StockInRow & WrittenLine

/** Lines whose quantity follows from their boxes, with the one that was typed before. */
const typed = new WeakMap<StockInRow, StockInRow['applyQuantity']>()

/**
 * Boxes that were counted say how much there is, unless the typed quantity fills just as many, the last one perhaps in part: then it
 * stays, and the answer is true.
 */
function takeBoxes(line: StockInRow, quantity: StockInRow['applyQuantity']): boolean {
  const [boxes, size] = [decimal(line.unitNum), decimal(line.grammage)]
  const counted = boxes.times(size)
  const fits = boxes.mod(1).eq(0) && counted.minus(decimal(quantity)).abs().lt(size)
  if (size.gt(0)) line.applyQuantity = fits ? quantity : counted.toNumber()
  return fits
}

/** The quantity or the size of a pack was entered: the packs follow. Boxes that were counted stay with another size. */
export function changeNum(line: StockInRow, field: keyof StockInLine, isWeighed: boolean) {
  const row = toRaw(line)
  if (field === 'grammage' && typed.has(row) && !isNull(line.unitNum)) return void takeBoxes(line, typed.get(row))
  typed.delete(row)
  line.unitNum = packCount(line.applyQuantity, line.grammage, isWeighed).packs.toNumber()
}

export function changeUnitNum(line: StockInRow) {
  if (isNull(line.unitNum) || (decimal(line.grammage).eq(0) && !isNull(line.applyQuantity))) return
  const row = toRaw(line)
  const quantity = typed.has(row) ? typed.get(row) : line.applyQuantity
  if (takeBoxes(line, quantity)) typed.delete(row)
  else typed.set(row, quantity)
}

export const otherStockIn = (service: InventoryService): OtherStockKind<StockInLine> => ({
  type: 'OTHER_IN',
  title: '其它入库',
  columns: materialFormColumn(subIndustryItemB()),
  missing: '请填写物料明细',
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
  by: 'materialNo',
  figures: ['applyQuantity', 'grammage', 'unitNum'],
  async open(stockInId) {
    if (!stockInId) return newDocument(service)
    const { data } = await service.getStockInDetail({ stockInId })
    if (!data) return null
    const { stockInDetailExpVOList, ...head } = data
    return { head: storedHead(head), lines: (stockInDetailExpVOList ?? []).map(storedLine), removed: [] }
  },
  // unconfirmed: that documents written by hand are saved here, and how
  save({ head, ...lines }, isDraft, stockInId) {
    const status = isDraft ? 'draft' : 'todo'
    const body: WrittenStockIn = { ...head, type: 'OTHER_IN', status, stockInDetailCommandList: linesToSend(lines) }
    return stockInId ? service.updateStockInWork({ ...body, stockInId }) : service.createStockIn(body)
  },
  link: writtenStockIn,
})
