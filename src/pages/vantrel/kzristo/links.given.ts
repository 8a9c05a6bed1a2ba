/*
 * Gives the order and rejection forms the parameters to be opened with in tests, taken from
 * records that `first` finds.
 */
import { given } from '@/testing/given'
import { orderForm, rejectionForm } from './links'
import type { OutsourcingTask, Rejection } from './records'

export default [
  given(orderForm)(async ({ first }) => ({
    type: 'create',
    list: [await first<OutsourcingTask>('isto/web/workTask/getPageInfo')],
  })),
  given(rejectionForm)(async ({ first }) => {
    const { id } = await first<Rejection>('isto/web/outsourceRejection/queryPage')
    return { id }
  }),
]
