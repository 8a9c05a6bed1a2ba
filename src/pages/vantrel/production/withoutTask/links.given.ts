/*
 * Opens the form for reports without a task with the first product that getItemInfo returns.
 */
import { linkFixture } from '@/testing/given'
import { reportWithoutTask } from './links'
import type { Product } from './service'

export default [
  linkFixture(reportWithoutTask)(async ({ first }) => ({
    row: await first<Product>('ime/web/kzrMeWorkOrderProduction/getItemInfo'),
  })),
]
