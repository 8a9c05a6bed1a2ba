import { propertiesText } from '@/components/batches/properties'
import { useReply } from '@/kit/reply'
import { isWorkedOut } from '@/utils/linkedFigures'
import { isNull, isSameId } from '@/utils/tool'
import type { LineOrder, SalesEdition } from '../edition'
import type { FigureField, SalesOrderLine } from '../records'
import { changeQuantity } from './counting/changeQuantity'
import { number, type Counted } from './counting/counted'
import { isInAuxiliary } from './counting/eitherUnit'
import type { Places } from './currency'
import type { Changed, Priced } from './figures'
import { changePrice, changeShotPrice, takeCustomerName, turnGift } from './prices'
import { useSalesUnit } from './useSalesUnit'

export interface LineWays {
  edition: SalesEdition
  order: LineOrder
  places: Places
  /** The panel itself fills something in: that alone is no work of the user. */
  fill: (change: () => unknown) => void
}

/** One line of an order as it is entered: what follows from each thing that the user says. */
export function useLineForm(line: SalesOrderLine, { edition, order, places, fill }: LineWays) {
  const { units, counting } = edition
  const take = (change: Partial<SalesOrderLine>) => void Object.assign(line, change)
  const unit = units && useSalesUnit(line, edition, units, places)

  fill(() => {
    if (isNull(line.omExpectedtime)) line.omExpectedtime = order.omExpectedtime
    if (isNull(line.omPropertyValues)) line.omPropertyValues = propertiesText(line.productPropertyList ?? [])
  })

  const lastPrice = useReply(
    async () => {
      const asked = { custCode: order.custCode, itemCode: line.omProductmodel }
      return (await units!.batchQueryProductPriceInfo({ orderList: [asked] })).data
    },
    [],
    found => {
      const price = found.find(({ omProductmodel }) => isSameId(omProductmodel, line.omProductmodel))?.omUnitprice
      // It is that of a main unit.
      if (!isNull(price) && isSameId(line.salesUnit, line.omUnit)) fill(() => (line.oldSalesUnitPrice = price))
    },
  )
  if (units && isNull(line.omProductinfoid)) void lastPrice.ask()

  function count(counted: Counted) {
    if (unit && counted !== 'omPackagesize') {
      unit.counts(counted)
      return unit.recount()
    }
    // Nobody knows whether a stored weight was typed. It follows, and where it is paid for, he has to see that.
    const stored = isWorkedOut(line, 'secondQuantity') ? undefined : line.fzQuantity
    take(changeQuantity(line, counted, counting, places))
    const hasFollowed = !isNull(stored) && isWorkedOut(line, 'secondQuantity')
    return hasFollowed && isInAuxiliary(line) && number(line.fzQuantity) !== number(stored)
      ? `数量为${line.omQuantity}，辅单位数量已调整为${line.fzQuantity}，请核对`
      : undefined
  }

  /** The line before it was given away. */
  let paid: SalesOrderLine | undefined
  return {
    line,
    edition,
    unit,
    count,
    changePrice(changed: Changed, field: FigureField<SalesOrderLine>) {
      if (changed !== 'taxRate') unit?.agree(changed === 'discount' ? 'discount' : 'price')
      take(changePrice(line, changed, line[field], edition, places))
    },
    changeShotPrice() {
      unit?.agree('price')
      take(changeShotPrice(line, edition, places))
    },
    turnGift(isOn: boolean) {
      if (isOn) paid = { ...line }
      take(turnGift(isOn, line, edition, places, paid))
      if (!isOn) unit?.renewPrice()
    },
    takeCustomerName(name: string) {
      unit?.agree('discount')
      take(takeCustomerName(line, name, edition, places))
    },
    /** The field of a price or an amount. */
    fieldOf: (figure: Priced) => counting.fields[figure],
  }
}

export type LineWork = ReturnType<typeof useLineForm>
