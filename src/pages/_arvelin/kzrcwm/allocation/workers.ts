import type { AllocationProcessRecord } from '../records'
import { arvelinWorkOrders, type RelatedAsked } from '../service'

/** The steps of an order with those who have reported there. `text`: only the steps and workers with such a name. */
export const workersOfOrder = async (orderCode: string, text?: string) =>
  (await arvelinWorkOrders.queryProcessRecordByOrderCode({ orderCode, ...(text && { nameAndProcessName: text }) })).data ?? []

/** The steps of a product with those who work there, for a report without a work order. */
export async function workersOfProduct({ workshopCode, ...product }: RelatedAsked & { workshopCode: string }) {
  const steps = (await arvelinWorkOrders.queryListByItemInfo(product)).data ?? []
  return Promise.all(
    steps.map(async ({ opCode, opDesc }): Promise<AllocationProcessRecord> => {
      const workers = (await arvelinWorkOrders.queryAccountList({ opCode, workshopCode })).data ?? []
      const userListToShow = workers.map(({ realName, account }) => ({ repWorkName: realName, repWorkAccount: account }))
      return { processCode: opCode, processName: opDesc, userListToShow }
    }),
  )
}
