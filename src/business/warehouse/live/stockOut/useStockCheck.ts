import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { untilAnswered, useReply } from '@/kit/reply'
import type { Rule } from '@/utils/rules'
import type { Counted, LiveService, LyingQuantity } from '../service'
import { entryFault, type Leaving } from './rules'
import type { StockOutInHand } from './useStockOutWork'

type Place = Parameters<LiveService['queryQuantityInfo']>[0]

/** What lies where an entry is taken from, and whether the entry may be kept. */
export function useStockCheck({ service, type, workPlace }: StockOutInHand) {
  const stock = useReply<LyingQuantity, Omit<Place, 'factoryCode' | 'warehouseCode'>>(async at => {
    const { factoryCode, warehouseCode } = workPlace.place.value
    return (await service.queryQuantityInfo({ factoryCode, warehouseCode, ...at })).data
  }, {})

  /** False: the user was told what to mend. `leaving` is asked once all is known. */
  async function passes(draft: Counted, leaving: () => Leaving, rules: Rule<Leaving>[]): Promise<boolean> {
    if (!(await settled(() => [draft, workPlace.place.value])) || !(await untilAnswered(stock))) return false
    const fault = await entryFault(rules, { ...leaving(), availableQuantity: stock.data.stockQuantity }, type, service)
    if (fault) refuse(fault, { duration: 3000 })
    return !fault
  }

  return { stock, passes }
}

export type StockCheck = ReturnType<typeof useStockCheck>
