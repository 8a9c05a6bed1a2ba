import { ref } from 'vue'
import { waitForOpenCalls, trackCall } from '@/kit/notices/loading'
import { beginChoice, pickEntry } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { ignoreReportedError } from '@/kit/reportedError'
import { isNull, isSameId } from '@/utils/tool'
import type { DocumentLine, Warehouse } from './records'

const isSame = (one: Warehouse, other: Warehouse) => one.sgCode === other.sgCode && one.facCode === other.facCode

type AskWarehouses = () => Promise<Warehouse[] | null | undefined>

/**
 * All warehouses that can be chosen. `addWarehouses` loads more of them, such as for newly added lines. A failure does not
 * interrupt the user: `completeWarehouses` repeats the failed requests, and returns false if one fails again.
 */
export function useWarehouses() {
  const warehouses = ref<Warehouse[]>([])
  let failedRequests: AskWarehouses[] = []
  async function addWarehouses(ask: AskWarehouses) {
    try {
      const newWarehouses = ((await ask()) ?? []).filter(entry => !warehouses.value.some(other => isSame(entry, other)))
      warehouses.value = [...warehouses.value, ...newWarehouses]
    } catch (error) {
      failedRequests.push(ask)
      ignoreReportedError(error)
    }
  }
  async function completeWarehouses() {
    const requests = failedRequests
    failedRequests = []
    await trackCall(Promise.all(requests.map(addWarehouses)))
    return !failedRequests.length
  }
  return { warehouses, addWarehouses, completeWarehouses }
}

/** The warehouses of the factory of a line. */
const warehousesOf = ({ omFaccode }: DocumentLine, warehouses: Warehouse[]) =>
  warehouses.filter(({ facCode }) => isNull(omFaccode) || isNull(facCode) || isSameId(facCode, omFaccode))

/** The warehouses that the lines of a document share. */
export interface WarehouseContext {
  /** All warehouses that can be chosen. */
  warehouses: Warehouse[]
  /** See `useWarehouses`. */
  completeWarehouses?: () => Promise<boolean>
}

/** Lets the user pick a warehouse for a line. */
export async function pickWarehouse(title: string, line: DocumentLine, context: WarehouseContext, currentCode?: string) {
  const isAwaited = beginChoice()
  // The warehouses of a stored document may still be loading.
  if (!context.warehouses.length) await waitForOpenCalls()
  const isComplete = !context.completeWarehouses || (await context.completeWarehouses())
  if (!isAwaited()) return undefined
  const options = warehousesOf(line, context.warehouses)
  if (!options.length && isComplete) showError('暂无数据')
  return pickEntry(title, options, ({ sgCode, sgName }) => ({ value: sgCode, label: sgName }), currentCode)
}
