import type { ArrivalLine, PurchaseArrival } from '../records'

type Field = keyof ArrivalLine

/** An arrival that comes anew, with what the user has changed of it meanwhile. */
export function keepTyped(loaded: PurchaseArrival, shown: PurchaseArrival | undefined, delivered: Field): PurchaseArrival {
  if (!shown) return loaded
  const { purchaseType, shipDate } = shown
  return {
    ...loaded,
    purchaseType,
    shipDate,
    purchaseArrivalDetailInfoVOS: keepTypedLines(loaded.purchaseArrivalDetailInfoVOS, shown.purchaseArrivalDetailInfoVOS, [
      delivered,
      'arrivalQuantity',
      'storageCode',
      'storageName',
    ]),
  }
}

export function keepTypedLines<Line extends { id: string }>(
  loaded: Line[] = [],
  shown: Line[] = [],
  typed: (keyof Line)[],
): Line[] {
  return loaded.map(line => {
    const before = shown.find(({ id }) => id === line.id)
    return before ? { ...line, ...Object.fromEntries(typed.map(field => [field, before[field]])) } : line
  })
}
