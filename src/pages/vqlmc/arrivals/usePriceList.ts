import type { ArrivalLine, ItemPrice } from '@/business/purchasing/records'
import { useReply } from '@/kit/reply'
import { service } from '../service'
import { follow } from './lineFigures'
import type { PricedLine } from './records'

/** The list of a supplier. `isOther`: the user has turned to him, so that the prices of the one before no longer count. */
interface Question {
  vendorCode: string
  isOther: boolean
}

/** The lines of an arrival cost what the supplier's list says, unless somebody has typed a price. */
export function usePriceList(lines: () => ArrivalLine[]) {
  const typed = new Set<string | undefined>()
  const list = useReply<ItemPrice[], Question>(
    async ({ vendorCode }) => (await service.getPrice({ vendorCode })).data?.purchasePriceDetailForms ?? [],
    [],
    (_, { isOther }) => lines().forEach(line => (isOther || !line.id) && price(line)),
  )

  function price(line: PricedLine) {
    if (typed.has(line.row_id)) return
    const known = list.data.find(({ itemCode }) => itemCode === line.itemCode)
    line.arrivalPrice = known ? known.purchasePrice || 0 : ''
    follow(line, 'arrivalPrice')
  }

  return {
    list,
    price,
    /** The price of this line is the user's own. */
    typedFor: (line: ArrivalLine) => void typed.add(line.row_id),
    turnTo(vendorCode: string) {
      // No price of another supplier stays, also when his own do not come.
      list.reset()
      lines().forEach(price)
      return list.ask({ vendorCode, isOther: true })
    },
  }
}
