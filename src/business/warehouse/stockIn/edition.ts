import type { Place, PlaceLookups } from '@/components/places'
import { labelledPlace, placesToFill } from '../places'
import type { InventoryService, StockInPendingLine, StockInType } from '../service'
import { scanInError } from './checks'
import { prepareLines, type StockInLine } from './pending'

/** Place where goods are put, with the supplier who stores them and the factories that may receive them, if any are given. */
export type GoodsToPlace = Place & Pick<StockInPendingLine, 'supplyCode' | 'supplyName' | 'factoryVOList'>

/** How an edition receives goods and puts them away. */
export interface StockInEdition {
  service: InventoryService
  /** Lookups for the places where goods may be put. */
  places(type: StockInType | undefined, goods: GoodsToPlace): PlaceLookups
  /** Looks up scanned place labels on the page that puts away a single material. */
  findPlace: PlaceLookups['find']
  /** Returns the first fault that prevents a scanned material from being put away. `lines`: all pending lines of its document. */
  scanInFault(lines: readonly StockInPendingLine[], currentLine: StockInPendingLine): string | undefined
  /** Address of the page for entering the batches of a line. Only set if a page of another edition is used. */
  batchPage?: string
  /** Address of the page for the pieces of a batch. Only set if a page of another edition is used. */
  serialPage?: string
  /** Prepares the loaded lines of a document for editing. */
  prepare(lines: StockInPendingLine[]): StockInLine[]
  /** Whether a line can be swiped to delete it. The last line always stays: if it can be swiped, the user gets a message. */
  mayDelete(lines: readonly StockInLine[]): boolean
  /** Whether a deleted line also has to be deleted by the service, which may have stored batches of it. */
  isStored(line: StockInPendingLine): boolean
  /** Success message after booking. Without one, the page returns to the list at once. */
  successText?(msg: string): string
  /** Page that opens after a scanned material has been booked. */
  nextPage: string
  /** Addresses that the receipt page of a purchase order requests besides the user's permission. */
  orderUrls(id: string): string[]
}

export const defaultStockIn = (service: InventoryService): StockInEdition => ({
  service,
  places: () => placesToFill(service),
  findPlace: labelledPlace(service),
  scanInFault: scanInError,
  prepare: prepareLines,
  mayDelete: lines => lines.length > 1,
  isStored: ({ batchNoStockVOList }) => !!batchNoStockVOList,
  nextPage: './index',
  orderUrls: id => [`/mc/purchaseOrder/${id}`],
})
