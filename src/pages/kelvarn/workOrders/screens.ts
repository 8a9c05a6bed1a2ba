/*
 * Builds the work order screens with an additional card field and action, and adds a page for
 * staff wages.
 */
import { workOrderScreens } from '@/business/workOrders/screens'
import { screen } from '@/kit/pages/screens'

/**
 * Order numbers of 28 characters or more are cut to the first 27 and three dots; shorter ones stay
 * whole, and a missing one gives an empty text.
 */
export default {
  ...workOrderScreens({
    cardFields: [['销售订单号', ({ salesOrder }) => String(salesOrder ?? '').replace(/^(.{27}).+/, '$1...')]],
    actions: [{ text: '终检', does: 'inspectLast' }],
    ownPeriod: 'days',
  }),
  'staffWages/index': screen(() => import('./StaffWages.vue')),
}
