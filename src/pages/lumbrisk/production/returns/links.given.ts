/*
 * Supplies the links of the return pages with test parameters taken from the first stored return.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { returnable, returnDetail, scannedReturnable } from './links'
import type { ProductionReturn } from './records'

/**
 * Both selection pages take the same query, so they share this one.
 */
const factory = async ({ first }: FixtureContext) => {
  const { factoryCode = '', supplyCode } = await first<ProductionReturn>('kzrStockIn/list-stock-in')
  return { factoryCode, supplyCode }
}

export default [
  linkFixture(returnDetail)(async ({ first }) => {
    const { id } = await first<ProductionReturn>('kzrStockIn/list-stock-in')
    return { id }
  }),
  linkFixture(returnable)(factory),
  linkFixture(scannedReturnable)(factory),
]
