import type { ArrivalLine, ItemPrice } from '@/business/purchasing/records'
import { neededIf, useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'
import { service } from '../service'
import { follow } from './lineFigures'
import type { PricedLine, StandardArrival } from './records'

/** The lines of an arrival cost what the supplier's list says, unless somebody has typed a price. */
export function usePriceList(lines: () => ArrivalLine[]) {
  const typed = new Set<string | undefined>()
  /** The user has turned to another supplier: as long as he stays, the prices at which lines were stored do not count. */
  let isOther = false
  const priced = () => lines().filter(({ id }) => isOther || !id)
  const list = useReply<ItemPrice[], string>(
    async vendorCode => (await service.getPrice({ vendorCode })).data?.purchasePriceDetailForms ?? [],
    [],
    () => priced().forEach(price),
  )

  function price(line: PricedLine) {
    if (typed.has(line.row_id)) return
    const known = list.data.find(({ itemCode }) => itemCode === line.itemCode)
    line.arrivalPrice = known ? known.purchasePrice || 0 : ''
    follow(line, 'arrivalPrice')
  }

  /** He is back with the supplier of the `stored` arrival. */
  function takeAgreed({ purchaseArrivalDetailInfoVOS: known = [] }: StandardArrival) {
    for (const line of lines() as PricedLine[]) {
      const agreed: PricedLine | undefined = known.find(({ id }) => isSameId(id, line.id))
      if (!agreed || typed.has(line.row_id)) continue
      line.arrivalPrice = agreed.arrivalPrice
      follow(line, 'arrivalPrice')
    }
  }

  return {
    list,
    /** For what is sent: where no price follows the list, nobody waits for it. */
    due: neededIf(() => priced().length > 0, list),
    price,
    /** The price of this line is the user's own. */
    typedFor: (line: ArrivalLine) => void typed.add(line.row_id),
    turnTo(vendorCode: string, stored: StandardArrival | null) {
      isOther = vendorCode !== stored?.vendorCode
      if (stored && !isOther) takeAgreed(stored)
      // No price of another supplier stays, also when his own do not come.
      list.reset()
      priced().forEach(price)
      return list.ask(vendorCode)
    },
  }
}
