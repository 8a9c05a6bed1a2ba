/*
 * Tells the shared document code how outgoing goods are opened, listed, checked and saved. A
 * number loads the stored document, no number starts a new one. Each line is checked against what
 * is available at its own place, not at that of the head.
 */
import { linesToSend } from '@/business/warehouse/documents/linesToSend'
import { saveOtherStockOut } from '@/business/warehouse/otherStockOut'
import type { InventoryService } from '@/business/warehouse/service'
import type { Place } from '@/components/places'
import { documentOf, materialLine, newDocument, type OtherStockKind } from './document'
import { lineFault, type OtherStockOutLine } from './stockOutRules'

/**
 * Only the four codes go into a request, not the names or whatever else a line or head carries.
 */
const codes = ({ factoryCode, warehouseCode, shelfAreaCode, shelfCode }: Place) => ({
  factoryCode,
  warehouseCode,
  shelfAreaCode,
  shelfCode,
})

/** What lies of the material at the place of its line. */
export async function availableAt(service: InventoryService, line: OtherStockOutLine) {
  const { data } = await service.getAvailableQuantity({ materialNo: line.materialNo, ...codes(line), outSouring: 'N' })
  // No answer counts as 0, which `lineFault` then reports as a fault of the line.
  return data?.availableQuantity ?? 0
}

export const otherStockOut = (service: InventoryService): OtherStockKind<OtherStockOutLine> => ({
  title: '其他出库',
  key: 'stockOutNo',
  async open(stockOutNo) {
    if (!stockOutNo) return newDocument('OTHER_OUT')
    // Where the service knows no such document, null is returned and not an empty document, so the
    // two can be told apart.
    const { data } = await service.stockOutQueryInfo({ stockOutNo })
    if (!data) return null
    const { stockOutDetailVoList, ...head } = data
    return documentOf(head, stockOutDetailVoList)
  },
  materialsFor: codes,
  // The quantities come after the spread, so none is taken over from the source.
  lineFrom: (source, head) => ({ ...materialLine(source, head), stockOutQuantity: '', auxiliaryStockOutQuantity: '' }),
  firstNumber: 1,
  faultsOf: line => lineFault(line, () => availableAt(service, line)),
  save: (document, stockOutNo, isDraft) =>
    saveOtherStockOut({ ...document.basicForm, stockOutNo }, linesToSend(document), isDraft ? 'draft' : 'confirmed'),
  event: 'refresh',
})
