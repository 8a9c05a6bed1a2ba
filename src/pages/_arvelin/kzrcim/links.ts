import type { BatchNosQuery } from '@/business/warehouse/service'
import { materials } from '@/business/warehouse/links'
import { pageLink } from '@/kit/pages/link'
import type { ChosenBatch } from './otherStock/stockOutColumns'

/** The materials for a stock-in without a document. */
export const scannedMaterials: typeof materials = { ...materials, event: 'selectedMaritals' }

/** The batches of a material at one place, to be ticked with what leaves of each. */
export const batchChoice = pageLink<
  { params: BatchNosQuery & { unitMeasure?: number | string | null; type: string } },
  { materialNo: string; list: ChosenBatch[] }
>('../selectBatchNo/index', 'addBatchNo', { params: true })
