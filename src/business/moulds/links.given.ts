import { given, type Visit } from '@/testing/given'
import { putaway, repairWork, requestDetail, requestForm, spotCheck, spotCheckHandling, stockDocument, upkeep } from './links'
import type { Id } from './records'

type Listed = { id: Id }
const order = async ({ first }: Visit, repairStatus: string) =>
  (await first<Listed>('moldRepair/queryPage', { repairStatus }, 'records')).id

export default [
  given(requestForm)(async visit => ({ rowId: await order(visit, '1') })),
  given(requestDetail)(async visit => ({ rowId: await order(visit, '5'), isDetail: 'Y' })),
  given(repairWork)(async visit => ({ rowId: await order(visit, '2'), type: 'maintain' })),
  given(spotCheck)(async ({ first }) => ({ id: (await first<Listed>('routineImplementHead/queryPageIn', { status: '1' })).id })),
  given(spotCheckHandling)(async ({ first }) => {
    const { id, routineId } = await first<Listed & { routineId: Id }>('routineHandleHead/queryPageIn')
    return { id, routineId }
  }),
  given(upkeep)(async ({ first }) => ({
    id: (await first<Listed>('maintainExecuteHead/queryPage', { maintainStatus: '2' }, 'records')).id,
  })),
  given(putaway)(async ({ first }) => ({ id: (await first<Listed>('moldPutaway/queryPage', {}, 'records')).id })),
  given(stockDocument)(async ({ address, first }) => ({
    id: (await first<Listed>(address.includes('stock-in') ? 'stockInHead/queryPageIn' : 'stockOutHead/queryPage')).id,
  })),
]
