import type { PlaceLookups } from '@/components/places'
import type { GivenTo } from '@/kit/pages/link'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { stockOutWork } from '../links'
import { labelledPlace, options } from '../places'
import type { InventoryService, StockOutBatchEntry, StockOutType, StockOutWork, StockOutWorkLine } from '../service'
import { withProposals } from './proposal'
import { hasBatches, prepareLine, takeTotalOfBatches } from './work'

/** How an edition issues the goods of its documents. */
export interface StockOutEdition {
  service: InventoryService
  /** Where a line may leave from. */
  places(line: StockOutWorkLine, type?: StockOutType): PlaceLookups
  /** `before`: as it came last. */
  loadWork(query: GivenTo<typeof stockOutWork>, before?: StockOutWork | null): Promise<StockOutWork | null>
  prepare(line: StockOutWorkLine): StockOutWorkLine
  /** What can be changed of a batch on a line: how much leaves of it, or also which one it is. */
  changes?: 'quantity' | 'batch'
  /** What is wrong with a quantity that is taken from a batch. */
  quantityRules: Rule<Partial<StockOutBatchEntry>>[]
  /** Said of a batch that does not lie where its line leaves from. */
  elsewhere: string
  /** Said of a label that is none of a batch, where anything is. */
  unreadable?: string
  /** What the number of a batch is called where batches are chosen. */
  batchCaption: string
  /** The screen on which the pieces of a batch are chosen, and the one that only shows them. */
  serialOut?: string
  serials?: string
  /** What the user reads once the goods are issued; without it the list appears at once. */
  thanks?(msg: string): string
}

/** The places of a line: its own factories, and what they hold for it. */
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

/** Most editions: the user says what leaves. */
export const stockOutOfDocument = (service: InventoryService): StockOutEdition => ({
  service,
  places: line => linePlaces(service, line),
  loadWork: async ({ item }) => (item ? (await service.queryWorkInfo({ stockOutNo: item.stockOutNo })).data : null),
  prepare: prepareLine,
  quantityRules: [],
  elsewhere: '此二维码的批次号信息不属于此仓库内',
  batchCaption: '采购单号',
})

/** kelvarn, lumbrisk and vantrel: the service proposes what to take, and the batches can be confirmed by their labels. */
export const stockOutOfProposal = (service: InventoryService): StockOutEdition => ({
  ...stockOutOfDocument(service),
  async loadWork({ item }, before) {
    const found = item && (await service.queryWorkInfoApp({ stockOutNo: item.stockOutNo })).data
    return found ? withProposals(found, before) : null
  },
  prepare(line) {
    const prepared = prepareLine(line)
    if (hasBatches(prepared)) takeTotalOfBatches(prepared)
    return prepared
  },
  changes: 'quantity',
  quantityRules: [
    [
      ({ quantity, availableQuantity }) => decimal(quantity).gt(decimal(availableQuantity)),
      ({ batchNo }) => `批次：${batchNo} 本次出库数量不可超过可用库存数量，请修改！`,
    ],
  ],
  elsewhere: '此二维码的批次号信息 非该物料批次码或不属于此仓库',
})
