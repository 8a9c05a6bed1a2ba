import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { waitOrRetry, useReply } from '@/kit/reply'
import type { Rule } from '@/utils/rules'
import type { QuantityPair, LiveService, StockAtPlace } from '../service'
import { entryFault, type IssueEntry } from './rules'
import type { LiveStockOutState } from './useStockOutWork'

type Place = Parameters<LiveService['queryQuantityInfo']>[0]

/** Stock on the shelf of an entry, and the check before the entry is stored. */
export function useStockCheck({ service, type, workPlace }: LiveStockOutState) {
  const stock = useReply<StockAtPlace, Omit<Place, 'factoryCode' | 'warehouseCode'>>(async stockQuery => {
    const { factoryCode, warehouseCode } = workPlace.place.value
    return (await service.queryQuantityInfo({ factoryCode, warehouseCode, ...stockQuery })).data
  }, {})

  /**
   * Returns whether an entry is valid. If not, the user has been told the reason. `getEntry` is called after all lookups have
   * finished.
   */
  async function passes(draft: QuantityPair, getEntry: () => IssueEntry, rules: Rule<IssueEntry>[]): Promise<boolean> {
    if (!(await waitForLookups(() => [draft, workPlace.place.value])) || !(await waitOrRetry(stock))) return false
    const fault = await entryFault(rules, { ...getEntry(), availableQuantity: stock.data.stockQuantity }, type, service)
    if (fault) showError(fault, { duration: 3000 })
    return !fault
  }

  return { stock, passes }
}

export type StockCheck = ReturnType<typeof useStockCheck>
