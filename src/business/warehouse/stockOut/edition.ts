import type { PlaceLookups } from '@/components/places'
import type { LinkFields } from '@/kit/pages/link'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { stockOutWork } from '../links'
import { labelledPlace, options } from '../places'
import type { InventoryService, StockOutBatchEntry, StockOutType, StockOutWork, StockOutWorkLine } from '../service'
import { withProposals } from './proposal'
import { applyBatchTotal, hasBatches, prepareLine } from './work'

/** How an edition issues the goods of documents. */
export interface StockOutEdition {
  service: InventoryService
  /** Lookups for the places from which a line can be issued. */
  places(line: StockOutWorkLine, type?: StockOutType): PlaceLookups
  /** Loads the lines of a document. `previousWork`: the result of the last call. */
  loadWork(query: LinkFields<typeof stockOutWork>, previousWork?: StockOutWork | null): Promise<StockOutWork | null>
  prepare(line: StockOutWorkLine): StockOutWorkLine
  /** What the user can change in a listed batch: only its quantity, or also the batch itself. Undefined if nothing. */
  changeablePart?: 'quantity' | 'batch'
  /** Rules for the quantity that is issued from a batch. */
  quantityRules: Rule<Partial<StockOutBatchEntry>>[]
  /** Message for a batch that is not in stock at the place of its line. */
  notInStockText: string
  /** Message for a scanned code that is not a batch. Undefined for the default message. */
  unreadable?: string
  /** Caption of the batch number on the page for selecting batches. */
  batchCaption: string
  /** Address of the page for selecting the pieces of a batch. Only set if a page of another edition is used. */
  serialOutPage?: string
  /** Address of the page that only shows the pieces of a batch. Only set if a page of another edition is used. */
  serialPage?: string
  /** Success message after booking. Without one, the page returns to the list at once. */
  successText?(msg: string): string
}

/** Place lookups for a line: its own factories, and the places there that have its material. */
export function linePlaces(service: InventoryService, line: StockOutWorkLine, find = labelledPlace(service)): PlaceLookups {
  const stockOutCreateRelationId = line.id
  return {
    factories: async () => options(line.factoryVOList, 'factoryCode', 'factoryName'),
    async warehouses({ factoryCode }) {
      const { data } = await service.getWarehouseByFactoryCode({ factoryCode, stockOutCreateRelationId })
      return options(data, 'warehouseCode', 'warehouseName')
    },
    async shelfAreas({ factoryCode, warehouseCode }) {
      const { data } = await service.getShelfAreaByWarehouseCode({ factoryCode, stockOutCreateRelationId, warehouseCode })
      return options(data, 'shelfAreaCode', 'shelfAreaName')
    },
    async shelves({ factoryCode, warehouseCode, shelfAreaCode }) {
      const place = { factoryCode, shelfAreaCode, stockOutCreateRelationId, warehouseCode }
      return options((await service.getShelfByShelfAreaCode(place)).data, 'shelfCode', 'shelfName')
    },
    find,
  }
}

/** Default: the user enters the batches and quantities. */
export const stockOutOfDocument = (service: InventoryService): StockOutEdition => ({
  service,
  places: line => linePlaces(service, line),
  loadWork: async ({ item }) => (item ? (await service.queryWorkInfo({ stockOutNo: item.stockOutNo })).data : null),
  prepare: prepareLine,
  quantityRules: [],
  notInStockText: '此二维码的批次号信息不属于此仓库内',
  batchCaption: '采购单号',
})

/** kelvarn, lumbrisk and vantrel: the service proposes the batches, and the user can confirm them by scanning their labels. */
export const stockOutOfProposal = (service: InventoryService): StockOutEdition => ({
  ...stockOutOfDocument(service),
  async loadWork({ item }, previousWork) {
    const work = item && (await service.queryWorkInfoApp({ stockOutNo: item.stockOutNo })).data
    return work ? withProposals(work, previousWork) : null
  },
  prepare(line) {
    const preparedLine = prepareLine(line)
    if (hasBatches(preparedLine)) applyBatchTotal(preparedLine)
    return preparedLine
  },
  changeablePart: 'quantity',
  quantityRules: [
    [
      ({ quantity, availableQuantity }) => decimal(quantity).gt(decimal(availableQuantity)),
      ({ batchNo }) => `批次：${batchNo} 本次出库数量不可超过可用库存数量，请修改！`,
    ],
  ],
  notInStockText: '此二维码的批次号信息 非该物料批次码或不属于此仓库',
})
