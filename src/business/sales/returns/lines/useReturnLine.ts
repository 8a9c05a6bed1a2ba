import { pickEntry } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import type { DeliveredFrom, Warehouse } from '../../deliveries/records'
import { offeredTo } from '../../deliveries/warehouses'
import type { Counted } from '../../lines/counting/counted'
import type { Places } from '../../lines/currency'
import { useUnitFacts } from '../../lines/useUnitFacts'
import type { SalesUnit } from '../../service'
import type { ReturnEdition } from '../edition'
import type { ReturnLine } from '../records'
import { countReturned } from './count'

/** What the lines of a return have in common. It may change while somebody works on one. */
export interface ReturnWays {
  edition: ReturnEdition
  from: DeliveredFrom
  places: Places
  warehouses: Warehouse[]
  withMoney?: boolean
}

/** They say nothing of how much comes back. */
const packages: Counted[] = ['omPackagesize', 'omPackageNum']

/** One line of a return as it is entered: what follows from each thing that the user says. */
export function useReturnLine(line: ReturnLine, ways: ReturnWays) {
  const { words, sales } = ways.edition
  const take = (change: Partial<ReturnLine>) => void Object.assign(line, change)

  /** In which unit he has counted last. */
  let counted: Counted = 'salesUnitQuantity'
  function count(now: Counted) {
    const { change, isCut } = countReturned(line, now, ways)
    take(change)
    return isCut ? '退货数量不能大于(已发货出库数量-已退货数量）' : undefined
  }

  const factor = () => storedNumber(line.meteringCoefficient) || undefined
  /** For how many main units the price is that stands there. Nothing: for the unit of the line, of which nobody knows them. */
  let pricedFor = factor()
  /** A box costs as much as what is in it, unless he has agreed on something else since he has chosen it. */
  function changeFactor() {
    count(counted)
    const now = factor()
    if (now && pricedFor && now !== pricedFor)
      take(words.change(line, 'taxPrice', (Number(line.returnTaxUnitPrice) / pricedFor) * now, ways.places))
    pricedFor = now ?? pricedFor
  }
  const unit = useUnitFacts(line, sales.units!, changeFactor, words.names)

  return {
    line,
    ways,
    names: words.names,
    unit: {
      counts(now: Counted) {
        if (!packages.includes(now)) counted = now
      },
      choose(chosen: SalesUnit) {
        if (isSameId(chosen.unitCode, line.returnUnit) && factor()) return
        counted = 'salesUnitQuantity'
        unit.choose(chosen)
        changeFactor()
      },
      changeFactor,
    },
    count,
    async chooseWarehouse() {
      const places = offeredTo(line, ways.warehouses)
      if (!places.length) return refuse('暂无数据')
      const option = ({ sgCode, sgName }: Warehouse) => ({ value: sgCode, label: sgName })
      const chosen = await pickEntry('退货仓库', places, option, line.omReturnStock)
      if (!chosen) return
      const { sgCode, sgName } = chosen
      take({ omReturnStock: sgCode, omReturnstock: sgCode, omReturnstockName: sgName })
    },
    changePrice(changed: 'price' | 'taxPrice' | 'taxRate') {
      if (changed !== 'taxRate') pricedFor = factor()
      const field = changed === 'taxRate' ? 'omTaxrate' : words.fieldOf(changed)
      take(words.change(line, changed, line[field], ways.places))
    },
  }
}
