/*
 * Gives the tests of linked pages parameters that fit, taken from the first rows that the lists
 * return.
 */
import { linkFixture } from '@/testing/given'
import { orderForm, rejectionForm } from './links'
import type { OutsourcingTask, Rejection } from './records'

export default [
  linkFixture(orderForm)(async ({ first }) => ({
    type: 'create',
    list: [await first<OutsourcingTask>('isto/web/workTask/getPageInfo')],
  })),
  linkFixture(rejectionForm)(async ({ first }) => {
    // The form is opened by the id alone, so the rest of the row is dropped.
    const { id } = await first<Rejection>('isto/web/outsourceRejection/queryPage')
    return { id }
  }),
]
