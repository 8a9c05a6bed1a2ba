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

/** The quantity or the size of a pack was entered: the packs follow. */
export function changeNum(line: StockInRow, isWeighed: boolean) {
  line.unitNum = packCount(line.applyQuantity, line.grammage, isWeighed).packs.toNumber()
}

/** The boxes were counted: that is how much there is, unless the quantity fills just as many, the last one perhaps in part. */
export function changeUnitNum(line: StockInRow) {
  const size = decimal(line.grammage)
  if (size.eq(0) || isNull(line.unitNum)) return
  const boxes = decimal(line.unitNum)
  const counted = boxes.times(size)
  const fits = boxes.mod(1).eq(0) && counted.minus(decimal(line.applyQuantity)).abs().lt(size)
  if (!fits) line.applyQuantity = counted.toNumber()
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
