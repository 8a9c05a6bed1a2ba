import type { Place, PlaceLookups } from '@/components/places'
import { labelledPlace, placesToFill } from '../places'
import type { InventoryService, StockInPendingLine, StockInType } from '../service'

/** What is put somewhere, the supplier with whom it may lie, and the factories that take it. */
export type GoodsToPlace = Place & Pick<StockInPendingLine, 'supplyCode' | 'supplyName' | 'factoryVOList'>

/** How an edition puts goods away. */
export interface StockInEdition {
  service: InventoryService
  /** Where goods may be put. */
  places(type: StockInType | undefined, goods: GoodsToPlace): PlaceLookups
  /** Where the labels of places are looked up when a scanned material is put away. */
  findPlace: PlaceLookups['find']
  /** The pages on which the batches of a line and the pieces of a batch are entered. */
  batches: string
  serials: string
  /** A line without batches stays at the place it came with. */
  keepsPlace?: true
  /** A document's only line can be swiped as well, and the user is told that it has to stay. */
  offersLast?: true
  /** Whether the service holds something of a line that is taken out. */
  isStored(line: StockInPendingLine): boolean
  /** What the user reads once the goods are booked; without it the list appears at once. */
  thanks?(msg: string): string
  /** The page that follows the one of a scanned material. */
  next: string
  /** The page of a purchase order that is received asks for the order itself too. */
  readsOrder: boolean
}

export const plainStockIn = (service: InventoryService): StockInEdition => ({
  service,
  places: () => placesToFill(service),
  findPlace: labelledPlace(service),
  batches: '../batchNumber/modifyBatchNum',
  serials: '../serial/serial',
  isStored: ({ batchNoStockVOList }) => !!batchNoStockVOList,
  next: './index',
  readsOrder: true,
})
