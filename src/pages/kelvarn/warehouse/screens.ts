import { salesFields } from '@/business/warehouse/documents/documentLabels'
import { movesByPlace } from '@/business/warehouse/moves/edition'
import { stockMoveByPlaceScreens } from '@/business/warehouse/moves/screens'
import { placeLookups } from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { combinedPlaceRules } from '@/business/warehouse/stockOut/checks'
import { stockOutOfProposal } from '@/business/warehouse/stockOut/edition'
import { confirmedSalesList, ignoringUnreadable, pickingList } from '@/business/warehouse/stockOut/lists'
import { scanOutScreen, stockOutList, stockOutOfProposalScreens } from '@/business/warehouse/stockOut/screens'
import { zeroStockList } from '@/business/warehouse/stockQuery/edition'

const service = createInventoryService('/api/kzrim/')

const stockOut = {
  ...stockOutOfProposal(service),
  serialOut: '/pages/kzrim/serial/serialOut',
  serials: '/pages/kzrim/serial/serial',
}

export default {
  ...warehouseScreens(service, {
    stockQuery: { zeroStockList, batches: '/pages/kzrim/stockCheck/serial' },
    stockTake: { shownSerials: '/pages/kzrim/serial/inventorySerial' },
    stockIn: {
      batches: '/pages/kzrim/batchNumber/modifyBatchNum',
      serials: '/pages/kzrim/serial/serial',
      next: '/pages/kzrim/scanIn/index',
    },
    numbers: { takesAnyPiece: true },
  }),
  ...stockMoveByPlaceScreens({ ...movesByPlace, service, places: placeLookups(service) }),
  ...stockOutOfProposalScreens(stockOut),
  'shipment/index': stockOutList(service, ignoringUnreadable(confirmedSalesList, salesFields)),
  'producePicking/index': stockOutList(service, ignoringUnreadable({ ...pickingList, work: '/pages/kzrim/shipment/modify' })),
  'scanOut/index': scanOutScreen(stockOut, {
    unreadable: '扫码失败，请重新扫描！',
    placeRules: combinedPlaceRules,
    unknownStock: 0,
    next: '/pages/kzrim/scanOut/index',
  }),
}
