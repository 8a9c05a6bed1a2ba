/*
 * Supplies arguments for visiting the return pages, taken from the first stored return: its id for
 * the detail page, its factory and workshop for both pages that choose material.
 */
import { given, type Visit } from '@/testing/given'
import { returnable, returnDetail, scannedReturnable } from './links'
import type { ProductionReturn } from './records'

const factory = async ({ first }: Visit) => {
  const { factoryCode = '', supplyCode } = await first<ProductionReturn>('kzrStockIn/list-stock-in')
  return { factoryCode, supplyCode }
}

export default [
  given(returnDetail)(async ({ first }) => {
    const { id } = await first<ProductionReturn>('kzrStockIn/list-stock-in')
    return { id }
  }),
  given(returnable)(factory),
  given(scannedReturnable)(factory),
]
