import { fromMain } from '@/business/warehouse/live/quantities'
import type { QuantityPair, Quantity } from '@/business/warehouse/live/service'
import type { Limits, LiveStockOutEdition } from '@/business/warehouse/live/stockOut/edition'
import type { StockOutType } from '@/business/warehouse/service'
import { showError } from '@/kit/notices/toast'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { lacksAuxiliary } from '../auxiliary'

type CheckedQuantity = Limits & { quantity?: Quantity }

const byStock: Rule<CheckedQuantity> = [
  ({ quantity, availableQuantity }) => availableQuantity !== undefined && decimal(quantity).gt(decimal(availableQuantity)),
  '本次出库数量不可大于批次的可出库库存数量',
]
const byNeed: Rule<CheckedQuantity> = [
  ({ quantity, waitOutQuantity }) => decimal(quantity).gt(decimal(waitOutQuantity)),
  '本次出库数量不可大于批次的需出库数量',
]

const isAll = (quantity: Quantity, total: Quantity) => decimal(quantity).eq(decimal(total))

/** Keeps the typed quantities, with an empty one instead of 0. */
const zeroAsEmpty = ({ quantity, auxiliaryQuantity }: QuantityPair): QuantityPair => ({
  quantity: decimal(quantity).eq(0) ? '' : quantity,
  auxiliaryQuantity,
})

/**
 * Rules of lumbrisk: a quantity is checked as soon as it is typed, and a batch keeps its quantity whether it is selected or not.
 * Production may receive more than it has requested: the service checks the excess when the quantity is saved.
 */
export const editionWithinStock = (type: StockOutType): LiveStockOutEdition => ({
  missingPlaceText: '请先维护仓库信息!',
  quantitiesOfInput(units, typedQuantity, limits) {
    const converted = fromMain(units, typedQuantity)
    const fault = firstFailure(type === 'producePicking' ? [byStock] : [byStock, byNeed], {
      ...limits,
      quantity: converted.quantity,
    })
    if (fault) {
      showError(fault, { duration: 3000 })
      return { quantity: '', auxiliaryQuantity: '' }
    }
    const { quantity } = converted
    if (!units.auxiliaryUnitCode || !decimal(quantity).gt(0)) return converted
    // If everything is issued, the stored auxiliary quantity applies, not the calculated one.
    const { availableQuantity, auxiliaryStockQuantity, waitOutQuantity, waitOutAuxiliaryQuantity } = limits
    const storedAuxiliary = isAll(quantity, waitOutQuantity)
      ? waitOutAuxiliaryQuantity
      : isAll(quantity, availableQuantity)
        ? auxiliaryStockQuantity
        : undefined
    return { quantity, auxiliaryQuantity: storedAuxiliary ?? converted.auxiliaryQuantity }
  },
  quantitiesOfSelected: zeroAsEmpty,
  quantitiesOfDeselected: zeroAsEmpty,
  batchAuxiliaryRule: [batch => lacksAuxiliary(batch), '辅数量需大于0'],
})
