import type { DeliveredFrom } from '@/business/sales/deliveries/records'
import { pickWarehouse, type WarehouseWays } from '@/business/sales/deliveries/warehouses'
import type { Counted } from '@/business/sales/lines/counting/counted'
import type { Places } from '@/business/sales/lines/currency'
import { useUnitFacts } from '@/business/sales/lines/useUnitFacts'
import type { SalesUnit } from '@/business/sales/service'
import { storedNumber } from '@/utils/decimal'
import { give, isWorkedOut, workOut } from '@/utils/linkedFigures'
import { isSameId } from '@/utils/tool'
import type { ReturnEdition } from '../edition'
import type { ReturnLine } from '../records'
import { countReturned } from './count'

/** What the lines of a return have in common. It may change while somebody works on one. */
export interface ReturnWays extends WarehouseWays {
  edition: ReturnEdition
  from: DeliveredFrom
  places: Places
  withMoney?: boolean
}

/** They say nothing of how much comes back. */
const packages: Counted[] = ['omPackagesize', 'omPackageNum']

/** One line of a return as it is entered: what follows from each thing that the user says. */
export function useReturnLine(line: ReturnLine, ways: ReturnWays) {
  const { counting, sales } = ways.edition
  const take = (change: Partial<ReturnLine>) => void Object.assign(line, change)

  /** In which unit he has counted last. */
  let counted: Counted = 'salesUnitQuantity'
  function count(now: Counted) {
    const { change, isCut } = countReturned(line, now, ways)
    take(change)
    return isCut ? '退货数量不能大于(已发货出库数量-已退货数量）' : undefined
  }

  const factor = () => storedNumber(line.meteringCoefficient) || undefined
  /** The price he has agreed on, and for how many main units. Nothing: for the unit of the line, of which nobody knows them. */
  let agreed = { price: line.returnTaxUnitPrice, units: factor() }
  let pricedFor = agreed.units
  /** A box costs as much as what is in it. Whoever turns to another unit and back finds his price again, to the cent. */
  function changeFactor() {
    count(counted)
    const now = factor()
    if (!now) return
    // What was typed for this unit stays, whatever is in it.
    if (!isWorkedOut(line, 'returnTaxUnitPrice')) agreed = { price: line.returnTaxUnitPrice, units: now }
    // It would make 0 of an emptied price.
    else if (agreed.units && now !== pricedFor && !counting.lacksPrice(line))
      take(counting.change(line, 'taxPrice', (Number(agreed.price) / agreed.units) * now, ways.places))
    agreed.units ??= now
    pricedFor = now
  }
  const unit = useUnitFacts(line, sales.units!, changeFactor, counting.names)

  return {
    line,
    ways,
    names: counting.names,
    unit: {
      counts(now: Counted) {
        if (!packages.includes(now)) counted = now
      },
      choose(chosen: SalesUnit) {
        const isSame = isSameId(chosen.unitCode, line.returnUnit)
        if (isSame && factor()) return
        counted = 'salesUnitQuantity'
        if (!isSame) workOut(line, 'returnTaxUnitPrice')
        unit.choose(chosen)
        changeFactor()
      },
      changeFactor,
    },
    count,
    async chooseWarehouse() {
      const chosen = await pickWarehouse('退货仓库', line, ways, line.omReturnStock)
      if (!chosen) return
      const { sgCode, sgName } = chosen
      take({ omReturnStock: sgCode, omReturnstock: sgCode, omReturnstockName: sgName })
    },
    changePrice(changed: 'price' | 'taxPrice' | 'taxRate') {
      const typed = changed === 'taxRate' ? line.omTaxrate : counting.figureOf(line, changed)
      take(counting.change(line, changed, typed, ways.places))
      if (changed !== 'taxRate') {
        pricedFor = factor()
        give(line, 'returnTaxUnitPrice')
      }
      // As long as nobody knows what is in this unit, others cost what they did.
      if (pricedFor || !agreed.units || !agreed.price) agreed = { price: line.returnTaxUnitPrice, units: pricedFor }
    },
  }
}
