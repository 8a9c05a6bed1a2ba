/*
 * Assembles the warehouse screens from shared building blocks that all work on one inventory
 * service. General screens, moves by place and stock-out by proposal each bring a group of
 * addresses, and two lists and the scan-out screen are added one by one.
 */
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

/**
 * Used for both the proposal screens and the scan-out screen, so that these share their serial
 * pages. The two addresses follow the spread and so win over any from the edition.
 */
const stockOut = {
  ...stockOutOfProposal(service),
  serialOutPage: '/pages/kzrim/serial/serialOut',
  serialPage: '/pages/kzrim/serial/serial',
}

/**
 * Order matters: where two groups bring the same address, the later one wins, and the entries
 * written out at the end win over all groups. The picking list gets its work page on a copy, which
 * leaves the shared pickingList unchanged.
 */
export default {
  ...warehouseScreens(service, {
    stockQuery: { zeroStockList, batchPage: '/pages/kzrim/stockCheck/serial' },
    stockTake: { serialPage: '/pages/kzrim/serial/inventorySerial' },
    stockIn: {
      batchPage: '/pages/kzrim/batchNumber/modifyBatchNum',
      serialPage: '/pages/kzrim/serial/serial',
      nextPage: '/pages/kzrim/scanIn/index',
    },
    numbers: { canAddUnknownSerials: true },
  }),
  ...stockMoveByPlaceScreens({ ...movesByPlace, service, places: placeLookups(service) }),
  ...stockOutOfProposalScreens(stockOut),
  'shipment/index': stockOutList(service, ignoringUnreadable(confirmedSalesList, salesFields)),
  'producePicking/index': stockOutList(service, ignoringUnreadable({ ...pickingList, work: '/pages/kzrim/shipment/modify' })),
  'scanOut/index': scanOutScreen(stockOut, {
    unreadable: '扫码失败，请重新扫描！',
    placeRules: combinedPlaceRules,
    unknownStock: 0,
    nextPage: '/pages/kzrim/scanOut/index',
  }),
}
