import type { Place, PlaceLookups } from '@/components/places'
import { labelledPlace, placesToFill } from '../places'
import type { InventoryService, StockInPendingLine, StockInType } from '../service'
import { scanInError } from './checks'
import { prepareLines, type StockInLine } from './pending'

/** What is put somewhere, the supplier with whom it may lie, and the factories that take it. */
export type GoodsToPlace = Place & Pick<StockInPendingLine, 'supplyCode' | 'supplyName' | 'factoryVOList'>

/** How an edition puts goods away. */
export interface StockInEdition {
  service: InventoryService
  /** Where goods may be put. */
  places(type: StockInType | undefined, goods: GoodsToPlace): PlaceLookups
  /** Where the labels of places are looked up when a scanned material is put away. */
  findPlace: PlaceLookups['find']
  /** What keeps a scanned material from being put away, of all that its document waits for. */
  scanInFault(lines: readonly StockInPendingLine[], inHand: StockInPendingLine): string | undefined
  /** The pages on which the batches of a line and the pieces of a batch are entered. */
  batches?: string
  serials?: string
  /** The lines of a document as the service has them, made ready to be worked on. */
  prepare(lines: StockInPendingLine[]): StockInLine[]
  /** Whether lines can be swiped to take one out. The only one has to stay; where it can be swiped, the user is told so. */
  mayDelete(lines: readonly StockInLine[]): boolean
  /** Whether the service holds something of a line that is taken out. */
  isStored(line: StockInPendingLine): boolean
  /** What the user reads once the goods are booked; without it the list appears at once. */
  thanks?(msg: string): string
  /** The page that follows the one of a scanned material. */
  next: string
  /** What the page of a purchase order that is received reads beside the user's permission. */
  orderUrls(id: string): string[]
}

export const plainStockIn = (service: InventoryService): StockInEdition => ({
  service,
  places: () => placesToFill(service),
  findPlace: labelledPlace(service),
  scanInFault: scanInError,
  prepare: prepareLines,
  mayDelete: lines => lines.length > 1,
  isStored: ({ batchNoStockVOList }) => !!batchNoStockVOList,
  next: './index',
  orderUrls: id => [`/mc/purchaseOrder/${id}`],
})
