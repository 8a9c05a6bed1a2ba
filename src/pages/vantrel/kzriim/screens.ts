/*
 * Assembles the warehouse screens from shared builders around one inventory service, so lists,
 * moves and stock-outs all use the same address. Order matters in the exported table: a later
 * spread or key replaces an earlier one with the same path, so the two lists at the end win over
 * whatever the builders bring.
 */
import { stockOutNoLabel } from '@/business/warehouse/documents/documentLabels'
import { emptyMove, movesByPlace, startAtFirstFactory, stockMoveByPlaceScreens } from '@/business/warehouse/moves'
import { permittedPlaces, placeLookups } from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import {
  otherList,
  pickingListWithNumber,
  stockOutList,
  stockOutOfProposal,
  stockOutOfProposalScreens,
  strategy,
  type StockOutListEdition,
} from '@/business/warehouse/stockOut'
import { zeroStockList } from '@/business/warehouse/stockQuery'
import { keyWordOf } from './scannedMaterial'

const service = createInventoryService('/iwms/iim/web/', 'gatewayApi')
const places = permittedPlaces(service)
/**
 * What stands after the spread replaces the entries of the same name in movesByPlace.
 */
const moves = {
  ...movesByPlace,
  service,
  places,
  listPlaces: placeLookups(service),
  start: startAtFirstFactory(places, emptyMove),
  deleteLine: service.deleteStockMoveDetail,
}

/**
 * An empty message falls back as well: '' gives 操作成功.
 */
const thanks = (msg: string) => msg || '操作成功'
const otherStock: StockOutListEdition = {
  ...otherList,
  read: stockOutNoLabel('请扫描正确的二维码!'),
  readKey: stockOutNoLabel('没有单据，请重新扫码!'),
  status: strategy,
  opensOnly: isScan => isScan,
}

export default {
  ...warehouseScreens(service, { stockQuery: { zeroStockList, keyWordOf }, stockIn: { thanks } }),
  ...stockMoveByPlaceScreens(moves),
  ...stockOutOfProposalScreens({ ...stockOutOfProposal(service), batchCaption: '批次号', thanks }),
  'producePicking/index': stockOutList(service, pickingListWithNumber),
  'otherStock/index': stockOutList(service, otherStock),
}
