import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { untilAnswered, useReply } from '@/kit/reply'
import type { Rule } from '@/utils/rules'
import type { Counted, LiveService, LyingQuantity } from '../service'
import { entryFault, type IssueEntry } from './rules'
import type { StockOutInHand } from './useStockOutWork'

type Place = Parameters<LiveService['queryQuantityInfo']>[0]

/** Stock on the shelf of an entry, and the check before the entry is stored. */
export function useStockCheck({ service, type, workPlace }: StockOutInHand) {
  const stock = useReply<LyingQuantity, Omit<Place, 'factoryCode' | 'warehouseCode'>>(async stockQuery => {
    const { factoryCode, warehouseCode } = workPlace.place.value
    return (await service.queryQuantityInfo({ factoryCode, warehouseCode, ...stockQuery })).data
  }, {})

  /**
   * Returns whether an entry is valid. If not, the user has been told the reason. `getEntry` is called after all lookups have
   * finished.
   */
  async function passes(draft: Counted, getEntry: () => IssueEntry, rules: Rule<IssueEntry>[]): Promise<boolean> {
    if (!(await settled(() => [draft, workPlace.place.value])) || !(await untilAnswered(stock))) return false
    const fault = await entryFault(rules, { ...getEntry(), availableQuantity: stock.data.stockQuantity }, type, service)
    if (fault) refuse(fault, { duration: 3000 })
    return !fault
  }

  return { stock, passes }
}

export type StockCheck = ReturnType<typeof useStockCheck>
