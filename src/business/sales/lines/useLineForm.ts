import { propertiesText } from '@/components/batches/properties'
import { useReply } from '@/kit/reply'
import { isCalculated } from '@/utils/linkedFigures'
import { isNull, isSameId } from '@/utils/tool'
import type { LineOrder, SalesEdition } from '../edition'
import type { FigureField, SalesOrderLine } from '../records'
import { changeQuantity } from './counting/changeQuantity'
import { number, type CountedField } from './counting/countedFields'
import { isInAuxiliary } from './counting/eitherUnit'
import type { Places } from './currency'
import type { ChangedFigure, PriceFigure } from './figures'
import { changePrice, changeShotPrice, takeCustomerName, turnGift } from './prices'
import { useSalesUnit } from './useSalesUnit'

export interface LineContext {
  edition: SalesEdition
  order: LineOrder
  places: Places
  /** Applies a change without marking the form as edited by the user. */
  fill: (change: () => unknown) => void
}

/** State of the form for one order line. Recalculates the line after each entry. */
export function useLineForm(line: SalesOrderLine, { edition, order, places, fill }: LineContext) {
  const { units, counting } = edition
  const applyChange = (change: Partial<SalesOrderLine>) => void Object.assign(line, change)
  const unit = units && useSalesUnit(line, edition, units, places)

  fill(() => {
    if (isNull(line.omExpectedtime)) line.omExpectedtime = order.omExpectedtime
    if (isNull(line.omPropertyValues)) line.omPropertyValues = propertiesText(line.productPropertyList ?? [])
  })

  const lastPrice = useReply(
    async () => {
      const priceQuery = { custCode: order.custCode, itemCode: line.omProductmodel }
      return (await units!.batchQueryProductPriceInfo({ orderList: [priceQuery] })).data
    },
    [],
    lastPrices => {
      const price = lastPrices.find(({ omProductmodel }) => isSameId(omProductmodel, line.omProductmodel))?.omUnitprice
      // The last price is per main unit.
      if (!isNull(price) && isSameId(line.salesUnit, line.omUnit)) fill(() => (line.oldSalesUnitPrice = price))
    },
  )
  if (units && isNull(line.omProductinfoid)) void lastPrice.ask()

  function count(countedField: CountedField) {
    if (unit && countedField !== 'omPackagesize') {
      unit.noteEnteredQuantity(countedField)
      return unit.recount()
    }
    // It is unknown whether a stored weight was entered, so it is recalculated. If the price
    // is per weight, the user has to check that.
    const storedWeight = isCalculated(line, 'secondQuantity') ? undefined : line.fzQuantity
    applyChange(changeQuantity(line, countedField, counting, places))
    const hasFollowed = !isNull(storedWeight) && isCalculated(line, 'secondQuantity')
    return hasFollowed && isInAuxiliary(line) && number(line.fzQuantity) !== number(storedWeight)
      ? `数量为${line.omQuantity}，辅单位数量已调整为${line.fzQuantity}，请核对`
      : undefined
  }

  /** The line before it became a gift. */
  let paidLine: SalesOrderLine | undefined
  return {
    line,
    edition,
    unit,
    count,
    changePrice(changedFigure: ChangedFigure, field: FigureField<SalesOrderLine>) {
      if (changedFigure !== 'taxRate') unit?.keepEntered(changedFigure === 'discount' ? 'discount' : 'price')
      applyChange(changePrice(line, changedFigure, line[field], edition, places))
    },
    changeShotPrice() {
      unit?.keepEntered('price')
      applyChange(changeShotPrice(line, edition, places))
    },
    turnGift(isOn: boolean) {
      if (isOn) paidLine = { ...line }
      applyChange(turnGift(isOn, line, edition, places, paidLine))
      if (!isOn) unit?.renewPrice()
    },
    takeCustomerName(name: string) {
      unit?.keepEntered('discount')
      applyChange(takeCustomerName(line, name, edition, places))
    },
    /** Name of the field that holds a price or an amount. */
    fieldOf: (figure: PriceFigure) => counting.fields[figure],
  }
}

export type LineWork = ReturnType<typeof useLineForm>
