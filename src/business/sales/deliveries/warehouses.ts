import { ref } from 'vue'
import { isNull, isSameId } from '@/utils/tool'
import type { DocumentLine, Warehouse } from './records'

const isSame = (one: Warehouse, other: Warehouse) => one.sgCode === other.sgCode && one.facCode === other.facCode

/** All warehouses that may deliver, or take back. Each choice of lines may bring some more. */
export function useWarehouses() {
  const warehouses = ref<Warehouse[]>([])
  function offer(more?: Warehouse[] | null) {
    const news = (more ?? []).filter(one => !warehouses.value.some(other => isSame(one, other)))
    warehouses.value = [...warehouses.value, ...news]
  }
  return { warehouses, offer }
}

/** Those of the factory of a line. */
export const offeredTo = ({ omFaccode }: DocumentLine, warehouses: Warehouse[]) =>
  warehouses.filter(({ facCode }) => isNull(omFaccode) || isNull(facCode) || isSameId(facCode, omFaccode))
