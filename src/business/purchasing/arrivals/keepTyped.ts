import type { Ref } from 'vue'
import { deepClone } from '@/utils/tool'
import type { PurchaseArrival } from '../records'

/** What the user has changed of a record since it came. */
function changesOf<Shown extends object>(shown: Shown, came: Partial<Shown> = {}): Partial<Shown> {
  const isChanged = ([field, value]: [string, unknown]) => JSON.stringify(value) !== JSON.stringify(came[field as keyof Shown])
  return Object.fromEntries(Object.entries(shown).filter(isChanged)) as Partial<Shown>
}

/** Lines that come anew, with what was changed of them since they `came` last. */
export const keepTypedLines = <Line extends { id: string }>(
  loaded: Line[] = [],
  shown: Line[] = [],
  came: Line[] = [],
  keyOf = ({ id }: Line) => id,
): Line[] =>
  loaded.map(line => {
    const isIt = (other: Line) => keyOf(other) === keyOf(line)
    const typed = shown.find(isIt)
    return typed ? { ...line, ...changesOf(typed, came.find(isIt)) } : line
  })

/** The same for a whole arrival, with the lines that are not stored yet. In another state it counts as it is stored. */
function keepTyped<Arrival extends PurchaseArrival>(loaded: Arrival, shown?: Arrival, came?: Arrival): Arrival {
  if (!shown || !came || shown.status !== loaded.status) return loaded
  const [lines, before, first] = [loaded, shown, came].map(arrival => arrival.purchaseArrivalDetailInfoVOS ?? [])
  const added = before.filter(({ id }) => id === '')
  const purchaseArrivalDetailInfoVOS = [...keepTypedLines(lines, before, first), ...added]
  return { ...loaded, ...changesOf(shown, came), purchaseArrivalDetailInfoVOS }
}

/** Takes an arrival into its form each time it comes. What was typed stays. */
export function takingOver<Arrival extends PurchaseArrival>(form: Ref<Arrival | undefined>) {
  let came: Arrival | undefined
  return (loaded: Arrival) => {
    form.value = keepTyped(deepClone(loaded), form.value, came)
    came = loaded
  }
}
