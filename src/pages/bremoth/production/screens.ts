/*
 * Combines the shared moulding and piece screens with the settings of bremoth.
 */
import { plainPieces } from '@/business/production/pieces/edition'
import { deviceModeReporting } from '@/business/production/report/classes/edition'
import { mouldingProduction, pieceScreens } from '@/business/production/screens'

export default {
  ...mouldingProduction(deviceModeReporting, {
    // The page number is sent under two keys, and the order code goes out as `code`.
    feedingQuery: ({ workShopCode, productionOrderCode: code }, page) => ({
      currentPage: page,
      pageNo: page,
      pageSize: 10,
      workShopCode,
      code,
    }),
  }),
  ...pieceScreens({ ...plainPieces, formatUserName: name => [name] }),
}
