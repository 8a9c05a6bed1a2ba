import type { AllocationProcessRecord } from '../records'
import { arvelinWorkOrders, type RelatedStepQuery } from '../service'

/** Steps of an order with the workers who have reported on them. `text` filters by the name of a step or worker. */
export const workersOfOrder = async (orderCode: string, text?: string) =>
  (await arvelinWorkOrders.queryProcessRecordByOrderCode({ orderCode, ...(text && { nameAndProcessName: text }) })).data ?? []

/** Steps of a product with the workers of a workshop, for a report without a work order. */
export async function workersOfProduct({ workshopCode, ...product }: RelatedStepQuery & { workshopCode: string }) {
  const steps = (await arvelinWorkOrders.queryListByItemInfo(product)).data ?? []
  return Promise.all(
    steps.map(async ({ opCode, opDesc }): Promise<AllocationProcessRecord> => {
      const workers = (await arvelinWorkOrders.queryAccountList({ opCode, workshopCode })).data ?? []
      const userListToShow = workers.map(({ realName, account }) => ({ repWorkName: realName, repWorkAccount: account }))
      return { processCode: opCode, processName: opDesc, userListToShow }
    }),
  )
}
