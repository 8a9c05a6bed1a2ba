/*
 * Sets up the shared production pages with `shelfReporting`, its own task query and one first
 * field.
 */
import { shelfReporting } from '@/business/production/report/classes/edition'
import { mouldingProduction } from '@/business/production/screens'

export default mouldingProduction(shelfReporting, {
  taskQuery: productionOrderCodeStr => ({ productionOrderCodeStr }),
  firstFields: [['受托加工单号', 'consignedProcessingOrderCode']],
})
