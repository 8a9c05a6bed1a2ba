import { progressScreens, workOrderScreens } from '@/business/workOrders/screens'

export default {
  ...workOrderScreens({ planned: '任务' }),
  ...progressScreens,
}
