import { fromMain } from '@/business/warehouse/live/quantities'
import type { Counted, Quantity } from '@/business/warehouse/live/service'
import type { Limits, LiveStockOutEdition } from '@/business/warehouse/live/stockOut/edition'
import type { StockOutType } from '@/business/warehouse/service'
import { refuse } from '@/kit/notices/toast'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { lacksAuxiliary } from '../auxiliary'

type Typed = Limits & { quantity?: Quantity }

const byStock: Rule<Typed> = [
  ({ quantity, availableQuantity }) => availableQuantity !== undefined && decimal(quantity).gt(decimal(availableQuantity)),
  '本次出库数量不可大于批次的可出库库存数量',
]
const byNeed: Rule<Typed> = [
  ({ quantity, waitOutQuantity }) => decimal(quantity).gt(decimal(waitOutQuantity)),
  '本次出库数量不可大于批次的需出库数量',
]

const isAll = (quantity: Quantity, of: Quantity) => decimal(quantity).eq(decimal(of))

/** A quantity of 0 is none. */
const asTyped = ({ quantity, auxiliaryQuantity }: Counted): Counted => ({
  quantity: decimal(quantity).eq(0) ? '' : quantity,
  auxiliaryQuantity,
})

/**
 * lumbrisk: a typed quantity has to fit at once, and a batch keeps what was typed for it whether it is chosen or not. A production may
 * be given more than it has asked for: how much more, the service is asked when the quantity is kept.
 */
export const withinStock = (type: StockOutType): LiveStockOutEdition => ({
  placeMissing: '请先维护仓库信息!',
  typed(units, typed, known) {
    const counted = fromMain(units, typed)
    const fault = firstFailure(type === 'producePicking' ? [byStock] : [byStock, byNeed], {
      ...known,
      quantity: counted.quantity,
    })
    if (fault) {
      refuse(fault, { duration: 3000 })
      return { quantity: '', auxiliaryQuantity: '' }
    }
    const { quantity } = counted
    if (!units.auxiliaryUnitCode || !decimal(quantity).gt(0)) return counted
    // Whoever takes all gets the auxiliary quantity that was counted, not the one that was reckoned.
    const { availableQuantity, auxiliaryStockQuantity, waitOutQuantity, waitOutAuxiliaryQuantity } = known
    const whole = isAll(quantity, waitOutQuantity)
      ? waitOutAuxiliaryQuantity
      : isAll(quantity, availableQuantity)
        ? auxiliaryStockQuantity
        : undefined
    return { quantity, auxiliaryQuantity: whole ?? counted.auxiliaryQuantity }
  },
  chosen: asTyped,
  dropped: asTyped,
  auxiliaryOfBatch: [batch => lacksAuxiliary(batch), '辅数量需大于0'],
})
