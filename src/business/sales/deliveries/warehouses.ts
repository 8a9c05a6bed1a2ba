import { ref } from 'vue'
import { allAnswered, duringLoading } from '@/kit/notices/loading'
import { beginChoice, pickEntry } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { ignoreRefusal } from '@/kit/refused'
import { isNull, isSameId } from '@/utils/tool'
import type { DocumentLine, Warehouse } from './records'

const isSame = (one: Warehouse, other: Warehouse) => one.sgCode === other.sgCode && one.facCode === other.facCode

type AskWarehouses = () => Promise<Warehouse[] | null | undefined>

/**
 * All warehouses that may deliver, or take back. Each choice of lines may bring some more: `offer` asks for them. Those that do not
 * come keep nobody from his work, and `complete` asks for them once more. False: they are still missing.
 */
export function useWarehouses() {
  const warehouses = ref<Warehouse[]>([])
  let missed: AskWarehouses[] = []
  async function offer(ask: AskWarehouses) {
    try {
      const news = ((await ask()) ?? []).filter(one => !warehouses.value.some(other => isSame(one, other)))
      warehouses.value = [...warehouses.value, ...news]
    } catch (error) {
      missed.push(ask)
      ignoreRefusal(error)
    }
  }
  async function complete() {
    const asked = missed
    missed = []
    await duringLoading(Promise.all(asked.map(offer)))
    return !missed.length
  }
  return { warehouses, offer, complete }
}

/** Those of the factory of a line. */
const offeredTo = ({ omFaccode }: DocumentLine, warehouses: Warehouse[]) =>
  warehouses.filter(({ facCode }) => isNull(omFaccode) || isNull(facCode) || isSameId(facCode, omFaccode))

/** What the lines of a document have in common. */
export interface WarehouseWays {
  /** All that may deliver, or take back. */
  warehouses: Warehouse[]
  /** As of `useWarehouses`, where they can be chosen. */
  completeWarehouses?: () => Promise<boolean>
}

/** Lets the user pick one for a line. */
export async function pickWarehouse(title: string, line: DocumentLine, ways: WarehouseWays, chosen?: string) {
  const isAwaited = beginChoice()
  // Those of a stored document may still be on their way.
  if (!ways.warehouses.length) await allAnswered()
  const isComplete = !ways.completeWarehouses || (await ways.completeWarehouses())
  if (!isAwaited()) return undefined
  const offered = offeredTo(line, ways.warehouses)
  if (!offered.length && isComplete) refuse('暂无数据')
  return pickEntry(title, offered, ({ sgCode, sgName }) => ({ value: sgCode, label: sgName }), chosen)
}
