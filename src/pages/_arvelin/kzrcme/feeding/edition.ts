import { recipeFeeding, type FeedingEdition } from '@/business/production/feeding/edition'
import { decimal } from '@/utils/decimal'
import { readScan } from '@/utils/readScan'

/** By recipe, with labels that are records; what goes back names its warehouse. */
export const labelFeeding: FeedingEdition = {
  ...recipeFeeding,
  read(code) {
    const label = readScan(code)
    return label.kind === 'record' ? String(label.record.batchNo ?? '') : code
  },
  /** By a plan, what is used up elsewhere does not stand for a material. */
  async find(asked) {
    const found = await recipeFeeding.find(asked)
    return asked.itemCodeList.length ? found.filter(({ batchCount }) => !decimal(batchCount).eq(0)) : found
  },
  closesRecords: false,
  alsoReturned: returned => ({
    ...recipeFeeding.alsoReturned!(returned),
    receiptWarehouse: returned.batch.sourceWarehouseCode,
    receiptWarehouseName: returned.batch.sourceWarehouse,
    productCode: returned.batch.productCode || returned.line?.productCode,
  }),
}
