import type { LineOrigin } from '@/business/sales/deliveries/records'
import { pickWarehouse, type WarehouseContext } from '@/business/sales/deliveries/warehouses'
import type { CountedField } from '@/business/sales/lines/counting/countedFields'
import type { Places } from '@/business/sales/lines/currency'
import { useUnitFacts } from '@/business/sales/lines/useUnitFacts'
import type { SalesUnit } from '@/business/sales/service'
import { storedNumber } from '@/utils/decimal'
import { setTyped, isCalculated, setCalculated } from '@/utils/linkedFigures'
import { isSameId } from '@/utils/tool'
import type { ReturnEdition } from '../edition'
import type { ReturnLine } from '../records'
import { calculateReturn } from './count'

/** What the lines of a return have in common. The values can change during editing. */
export interface ReturnContext extends WarehouseContext {
  edition: ReturnEdition
  origin: LineOrigin
  places: Places
  withMoney?: boolean
}

/** Package fields: changing them does not determine the returned quantity. */
const packageFields: CountedField[] = ['omPackagesize', 'omPackageNum']

/** Editing of one return line: each change recalculates the figures that depend on it. */
export function useReturnLine(line: ReturnLine, context: ReturnContext) {
  const { counting, sales } = context.edition
  const update = (change: Partial<ReturnLine>) => void Object.assign(line, change)

  /** The quantity that the user entered last, by which the line is recalculated. */
  let lastCountedField: CountedField = 'salesUnitQuantity'
  function count(changedField: CountedField) {
    const { change, isCut } = calculateReturn(line, changedField, context)
    update(change)
    return isCut ? '退货数量不能大于(已发货出库数量-已退货数量）' : undefined
  }

  const unitFactor = () => storedNumber(line.meteringCoefficient) || undefined
  /** The price entered last, and how many main units it is for. `units` is undefined if the unit has no known factor. */
  let enteredPrice = { price: line.returnTaxUnitPrice, units: unitFactor() }
  let pricedFactor = enteredPrice.units
  /** Converts the price to the new unit. Switching back to the first unit restores the entered price exactly. */
  function changeFactor() {
    count(lastCountedField)
    const newFactor = unitFactor()
    if (!newFactor) return
    // A price that was entered for this unit stays, whatever its factor.
    if (!isCalculated(line, 'returnTaxUnitPrice')) enteredPrice = { price: line.returnTaxUnitPrice, units: newFactor }
    // An empty price stays empty: the calculation would make it 0.
    else if (enteredPrice.units && newFactor !== pricedFactor && !counting.lacksPrice(line))
      update(counting.change(line, 'taxPrice', (Number(enteredPrice.price) / enteredPrice.units) * newFactor, context.places))
    enteredPrice.units ??= newFactor
    pricedFactor = newFactor
  }
  const unit = useUnitFacts(line, sales.units!, changeFactor, counting.names)

  return {
    line,
    context,
    names: counting.names,
    unit: {
      noteEnteredQuantity(changedField: CountedField) {
        if (!packageFields.includes(changedField)) lastCountedField = changedField
      },
      choose(newUnit: SalesUnit) {
        const isSameUnit = isSameId(newUnit.unitCode, line.returnUnit)
        if (isSameUnit && unitFactor()) return
        lastCountedField = 'salesUnitQuantity'
        if (!isSameUnit) setCalculated(line, 'returnTaxUnitPrice')
        unit.choose(newUnit)
        changeFactor()
      },
      changeFactor,
    },
    count,
    async chooseWarehouse() {
      const warehouse = await pickWarehouse('退货仓库', line, context, line.omReturnStock)
      if (!warehouse) return
      const { sgCode, sgName } = warehouse
      update({ omReturnStock: sgCode, omReturnstock: sgCode, omReturnstockName: sgName })
    },
    changePrice(changedField: 'price' | 'taxPrice' | 'taxRate') {
      const value = changedField === 'taxRate' ? line.omTaxrate : counting.figureOf(line, changedField)
      update(counting.change(line, changedField, value, context.places))
      if (changedField !== 'taxRate') {
        pricedFactor = unitFactor()
        setTyped(line, 'returnTaxUnitPrice')
      }
      // If the factor of this unit is unknown, prices of other units still follow from the earlier price.
      if (pricedFactor || !enteredPrice.units || !enteredPrice.price)
        enteredPrice = { price: line.returnTaxUnitPrice, units: pricedFactor }
    },
  }
}
