import { productionScreens } from '@/business/production/screens'

export default productionScreens({
  asked: productionOrderCodeStr => ({ productionOrderCodeStr }),
  shownFirst: [['受托加工单号', 'consignedProcessingOrderCode']],
})
