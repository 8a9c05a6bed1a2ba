import { screen } from '@/kit/pages/screens'
import { deliveredBatch, serialOut, serials, stockInBatches, countedBatches, countedSerials } from '../links'
import type { NumberEdition } from './edition'

/** The screens on which the batches and the serial numbers of documents are entered and shown. */
export const numberScreens = (edition: NumberEdition) => ({
  'batchNumber/modifyBatchNum': screen(() => import('./StockInBatches.vue'), { edition }, stockInBatches),
  'batchNumber/inventoryBatchNum': screen(() => import('./CountedBatches.vue'), { edition }, countedBatches),
  'batchNumber/batchnumber': screen(() => import('./BatchPick.vue'), { edition }, deliveredBatch),
  'serial/serial': screen(() => import('./BatchSerials.vue'), { edition }, serials),
  'serial/inventorySerial': screen(() => import('./CountedSerials.vue'), { edition }, countedSerials),
  'serial/serialOut': screen(() => import('./SerialChoice.vue'), { edition }, serialOut),
})
