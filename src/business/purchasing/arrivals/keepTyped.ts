import type { PurchaseArrival } from '../records'

/** What the user has changed of a record since it came. */
function changesOf<Shown extends object>(shown: Shown, came: Partial<Shown> = {}): Partial<Shown> {
  const isChanged = ([field, value]: [string, unknown]) => JSON.stringify(value) !== JSON.stringify(came[field as keyof Shown])
  return Object.fromEntries(Object.entries(shown).filter(isChanged)) as Partial<Shown>
}

/** Lines that come anew, with what was changed of them since they `came` last. */
export const keepTypedLines = <Line extends { id: string }>(loaded: Line[] = [], shown: Line[] = [], came: Line[] = []): Line[] =>
  loaded.map(line => {
    const isIt = ({ id }: Line) => id === line.id
    const typed = shown.find(isIt)
    return typed ? { ...line, ...changesOf(typed, came.find(isIt)) } : line
  })

/** The same for a whole arrival. In another state it counts as it is stored. */
export function keepTyped(loaded: PurchaseArrival, shown?: PurchaseArrival, came?: PurchaseArrival): PurchaseArrival {
  if (!shown || !came || shown.status !== loaded.status) return loaded
  const [lines, before, first] = [loaded, shown, came].map(arrival => arrival.purchaseArrivalDetailInfoVOS ?? [])
  return { ...loaded, ...changesOf(shown, came), purchaseArrivalDetailInfoVOS: keepTypedLines(lines, before, first) }
}
