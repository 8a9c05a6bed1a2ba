/*
 * Joins the moulding production screens and the piece screens into one map; on an equal path the
 * piece screens win.
 */
import { plainPieces } from '@/business/production/pieces/edition'
import { mouldingProduction, pieceScreens } from '@/business/production/screens'
import { mouldingStockIn } from '@/business/production/stockIn/classEdition'

export default {
  ...mouldingProduction(mouldingStockIn, {
    // The page number goes out under two names: page 2 gives currentPage 2 and pageNo 2.
    feedingAsked: ({ workShopCode, productionOrderCode: code }, page) => ({
      currentPage: page,
      pageNo: page,
      pageSize: 10,
      workShopCode,
      code,
    }),
  }),
  ...pieceScreens({ ...plainPieces, askedFor: name => [name] }),
}
