/*
 * Supplies parameters for the `operationReport` link: the first operation that the backend finds
 * for SC2601, reduced to four fields.
 */
import { linkFixture } from '@/testing/given'
import { operationReport } from './links'
import type { Operation } from './service'

export default [
  linkFixture(operationReport)(async ({ first }) => {
    const { orderCode, opCode, batchCode, processCode } = await first<Operation>(
      'me/productionOrderDetail/queryOpByProcessCode',
      { code: 'SC2601' },
    )
    return { orderCode, opCode, batchCode, processCode }
  }),
]
