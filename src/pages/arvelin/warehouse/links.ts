import type { BatchNosQuery } from '@/business/warehouse/service'
import { materials } from '@/business/warehouse/links'
import { pageLink } from '@/kit/pages/link'
import type { ChosenBatch } from './otherStock/stockOutColumns'

/** Page on which the materials of a stock-in without a document are chosen. */
export const materialChoice: typeof materials = { ...materials, event: 'selectedMaritals' }

/** Page on which the batches of a material at one place are chosen, with the quantity to issue of each. */
export const batchChoice = pageLink<
  { params: BatchNosQuery & { unitMeasure?: number | string | null; type: string } },
  { materialNo: string; list: ChosenBatch[] }
>('../selectBatchNo/index', 'addBatchNo', { params: true })
