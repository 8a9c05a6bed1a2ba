/*
 * Connects the addresses of the batch and serial number pages with components that are loaded on
 * demand. The screens of one call share a single edition object, through which they get the
 * service and the settings.
 */
import { screen } from '@/kit/pages/screens'
import type { InventoryService } from '../service'
import type { NumberEdition } from './edition'

/** The screens on which the batches and the serial numbers of documents are entered and shown. */
export function numberScreens(service: InventoryService, more: Partial<NumberEdition> = {}) {
  // `more` comes last, so an edition can replace the default message.
  const edition: NumberEdition = { service, unreadable: '条码信息获取失败', ...more }
  return {
    'batchNumber/modifyBatchNum': screen(() => import('./StockInBatches.vue'), { edition }, ['item']),
    'batchNumber/inventoryBatchNum': screen(() => import('./TakenBatches.vue'), { edition }, ['item']),
    'batchNumber/batchnumber': screen(() => import('./BatchPick.vue'), { edition }, ['opt']),
    'serial/serial': screen(() => import('./BatchSerials.vue'), { edition }),
    'serial/inventorySerial': screen(() => import('./TakenSerials.vue'), { edition }, ['item']),
    'serial/serialOut': screen(() => import('./SerialChoice.vue'), { edition }),
  }
}
