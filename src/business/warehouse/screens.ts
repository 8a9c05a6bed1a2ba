import { movesByMaterial, type StockMoveEdition } from './moves/edition'
import { stockMoveScreens } from './moves/screens'
import type { NumberEdition } from './numbers/edition'
import { numberScreens } from './numbers/screens'
import { placeLookups } from './places'
import type { InventoryService } from './service'
import { defaultStockIn, type StockInEdition } from './stockIn/edition'
import { stockInScreens } from './stockIn/screens'
import { stockOutOfDocument, type StockOutEdition } from './stockOut/edition'
import { stockOutScreens } from './stockOut/screens'
import type { StockQueryEdition } from './stockQuery/edition'
import { stockQueryScreens } from './stockQuery/screens'
import { stockTakeChecks } from './stockTake/checks'
import type { StockTakeEdition } from './stockTake/edition'
import { stockTakeScreens } from './stockTake/screens'

/** Settings in which an edition differs from the default, by family of screens. */
interface Differences {
  moves?: Partial<StockMoveEdition>
  stockQuery?: Partial<StockQueryEdition>
  stockTake?: Partial<StockTakeEdition>
  stockOut?: Partial<StockOutEdition>
  stockIn?: Partial<StockInEdition>
  numbers?: Partial<NumberEdition>
}

/**
 * Screens of the warehouse as most editions have them. Editions with screens or forms of their own add them in the table of their
 * folder.
 *
 * The newer warehouse of vantrel and lumbrisk, with "_G3" in its addresses, is in `live`: the service stores each entry for a
 * document immediately, forms show the stored data, and one request posts it.
 */
export function warehouseScreens(service: InventoryService, differences: Differences = {}) {
  const { moves, stockQuery, stockTake, stockOut, stockIn, numbers } = differences
  const places = placeLookups(service)
  return {
    ...stockMoveScreens({ ...movesByMaterial, service, places, ...moves }),
    ...stockQueryScreens({ service, places, ...stockQuery }),
    ...stockTakeScreens({ service, checks: stockTakeChecks, ...stockTake }),
    ...stockOutScreens({ ...stockOutOfDocument(service), ...stockOut }),
    ...stockInScreens({ ...defaultStockIn(service), ...stockIn }),
    ...numberScreens({ service, unreadable: '条码信息获取失败', ...numbers }),
  }
}
