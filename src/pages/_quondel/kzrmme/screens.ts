/*
 * Passes shared stock-in and batch settings to the moulding production screens.
 */
import { leftByBatch } from '@/business/production/results/edition'
import { mouldingProduction } from '@/business/production/screens'
import { shelfStockIn } from '@/business/production/stockIn/classEdition'

export default mouldingProduction(
  shelfStockIn,
  {
    // The code 'A1' becomes { productionOrderCodeStr: 'A1' }.
    asked: productionOrderCodeStr => ({ productionOrderCodeStr }),
    shownFirst: [['受托加工单号', 'consignedProcessingOrderCode']],
  },
  leftByBatch,
)
