/*
 * Describes the form for issuing goods outside the usual processes: how a document is opened, how
 * its lines are built and checked, and how it is saved. Checking a line can query the stock at its
 * own place.
 */
import { saveOtherStockOut } from '@/business/warehouse/otherStockOut'
import { placeCodes } from '@/business/warehouse/places'
import type { InventoryService } from '@/business/warehouse/service'
import { manualStockOut } from '@/business/warehouse/links'
import { stockOutTypes } from '@/business/warehouse/stockOut/stockOutTypes'
import { documentOf, newStockLine, newDocument, type OtherStockKind } from './document'
import { lineFault, type OtherStockOutLine } from './stockOutRules'

/** Returns the available stock of a material at the place of its line. */
export async function availableAt(service: InventoryService, line: OtherStockOutLine) {
  const { data } = await service.getAvailableQuantity({ materialNo: line.materialNo, ...placeCodes(line), outSouring: 'N' })
  // A missing answer counts as no stock.
  return data?.availableQuantity ?? 0
}

export const otherStockOut = (service: InventoryService): OtherStockKind<OtherStockOutLine> => ({
  title: stockOutTypes.otherStock.title,
  key: 'stockOutNo',
  lineKeyField: 'materialNo',
  figures: ['stockOutQuantity', 'auxiliaryStockOutQuantity'],
  async open(stockOutNo) {
    // Unlike a new stock-in, a new document here starts with an empty place.
    if (!stockOutNo) return newDocument('OTHER_OUT')
    const { data } = await service.stockOutQueryInfo({ stockOutNo })
    if (!data) return null
    const { stockOutDetailVoList, ...head } = data
    return documentOf(head, stockOutDetailVoList)
  },
  materialsFor: placeCodes,
  // The quantities come after the spread, so a new line starts with both empty.
  lineFrom: (source, head) => ({ ...newStockLine(source, head), stockOutQuantity: '', auxiliaryStockOutQuantity: '' }),
  firstNumber: 1,
  // Passed as a function, so `lineFault` decides whether to query the stock.
  faultsOf: line => lineFault(line, () => availableAt(service, line)),
  save: saveOtherStockOut,
  link: manualStockOut,
})
