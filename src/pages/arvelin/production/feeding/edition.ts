import { recipeFeeding, type FeedingEdition } from '@/business/production/feeding/edition'
import { decimal } from '@/utils/decimal'
import { readScan } from '@/utils/readScan'

/** Feeding by recipe, where labels can contain a record, and returned material is sent with its warehouse. */
export const labelFeeding: FeedingEdition = {
  ...recipeFeeding,
  read(code) {
    const label = readScan(code)
    return label.kind === 'record' ? String(label.record.batchNo ?? '') : code
  },
  /** If only planned materials are searched, batches that are used up are left out. */
  async find(batchQuery) {
    const batches = await recipeFeeding.find(batchQuery)
    return batchQuery.itemCodeList.length ? batches.filter(({ batchCount }) => !decimal(batchCount).eq(0)) : batches
  },
  closesRecords: false,
  returnedBatchFields: material => ({
    ...recipeFeeding.returnedBatchFields!(material),
    receiptWarehouse: material.batch.sourceWarehouseCode,
    receiptWarehouseName: material.batch.sourceWarehouse,
    productCode: material.batch.productCode || material.line?.productCode,
  }),
}
