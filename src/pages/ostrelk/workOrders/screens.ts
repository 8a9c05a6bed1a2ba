/*
 * Joins the work order pages, worded with 任务, and the progress pages.
 */
import { progressScreens, workOrderScreens } from '@/business/workOrders/screens'

export default {
  ...workOrderScreens({ plannedWord: '任务' }),
  ...progressScreens,
}
