import type { ArrivalLine, ItemPrice } from '@/business/purchasing/records'
import { replyIfNeeded, useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'
import { service } from '../service'
import { updateFigures } from './lineFigures'
import type { PricedLine, StandardArrival } from './records'

/** Fills in the prices of arrival lines from the price list of the supplier. Typed prices stay. */
export function usePriceList(lines: () => ArrivalLine[]) {
  const typedRowIds = new Set<string | undefined>()
  /** Whether the selected supplier differs from the stored one. Then the price list also applies to stored lines. */
  let isOtherSupplier = false
  const linesToPrice = () => lines().filter(({ id }) => isOtherSupplier || !id)
  const list = useReply<ItemPrice[], string>(
    async vendorCode => (await service.getPrice({ vendorCode })).data?.purchasePriceDetailForms ?? [],
    [],
    () => linesToPrice().forEach(setPrice),
  )

  function setPrice(line: PricedLine) {
    if (typedRowIds.has(line.row_id)) return
    const listEntry = list.data.find(({ itemCode }) => itemCode === line.itemCode)
    line.arrivalPrice = listEntry ? listEntry.purchasePrice || 0 : ''
    updateFigures(line, 'arrivalPrice')
  }

  /** Restores the stored prices when the user has returned to the supplier of the stored arrival. */
  function restorePrices({ purchaseArrivalDetailInfoVOS: storedLines = [] }: StandardArrival) {
    for (const line of lines() as PricedLine[]) {
      const storedLine: PricedLine | undefined = storedLines.find(({ id }) => isSameId(id, line.id))
      if (!storedLine || typedRowIds.has(line.row_id)) continue
      line.arrivalPrice = storedLine.arrivalPrice
      updateFigures(line, 'arrivalPrice')
    }
  }

  return {
    list,
    /** The price list for a button that saves: waited for only if a line gets its price from the list. */
    dueList: replyIfNeeded(() => linesToPrice().length > 0, list),
    setPrice,
    /** Marks the price of a line as typed, so that the price list does not replace it. */
    markTyped: (line: ArrivalLine) => void typedRowIds.add(line.row_id),
    changeSupplier(vendorCode: string, storedArrival: StandardArrival | null) {
      isOtherSupplier = vendorCode !== storedArrival?.vendorCode
      if (storedArrival && !isOtherSupplier) restorePrices(storedArrival)
      // Removes the prices of the previous supplier, even if the new list cannot be loaded.
      list.reset()
      linesToPrice().forEach(setPrice)
      return list.ask(vendorCode)
    },
  }
}
