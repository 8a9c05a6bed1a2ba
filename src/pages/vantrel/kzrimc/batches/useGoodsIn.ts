/*
 * Holds the limits and the batch numbers for goods that come in. A lookup first takes over stored
 * numbers, then draws as many as the lines still lack, and its reply is spread over the lines. The
 * numbers drawn so far and the last supplier are shared by all lookups of one call.
 */
import { inOrderUnits, type Delivered, type LookedUp } from '@/business/purchasing/delivered'
import { someDelivered, withinOrder, withinOverCharge } from '@/business/purchasing/quantities'
import { untilAnswered, useReply } from '@/kit/reply'
import { storedNumber } from '@/utils/decimal'
import { usePurchasePower } from '../usePurchasePower'
import { giveNumbers, numbersNeeded, takeStoredNumbers, type Numbering } from './numbering'

const withinAllowance = withinOverCharge(
  ({ overChargeRate }) => `总数量超出允许范围,超收比例为${storedNumber(overChargeRate) ?? 0}%!`,
)

/** How goods come in: within what the tenant allows beyond an order, and by batches, which may get their numbers by themselves. */
export function useGoodsIn({ keyOf, draw }: Numbering) {
  const power = usePurchasePower()
  const isAutomatic = () => String(power.data.autoBatchNo) === '1'

  let supplier: string | undefined
  const given: string[] = []
  const lookUp = useReply<string[], LookedUp>(
    async ({ lines, stored = [], vendorCode, fill }) => {
      supplier = vendorCode
      fill(() => takeStoredNumbers(lines, stored, given))
      // Counted after the stored numbers are in, since lines with the same key share one: by
      // material, two lines of one item need one number, or none if a third has it.
      const count = isAutomatic() ? numbersNeeded(lines, keyOf) : 0
      return count ? draw(count, vendorCode) : []
    },
    [],
    (drawn, { lines, fill }) => {
      // Kept across lookups, so that a later one can tell numbers drawn here from typed ones; only
      // the former give way to stored ones.
      given.push(...drawn)
      if (isAutomatic()) fill(() => giveNumbers(lines, drawn, keyOf))
    },
  )
  const delivered: Delivered = {
    ...inOrderUnits,
    // Read anew at each call: until the tenant's settings have come, the order itself is the
    // limit.
    rules: () => [someDelivered, power.data.overCharge === 'Y' ? withinAllowance : withinOrder],
    // With batches, the quantity is their sum and not typed.
    isTyped: ({ batchNoInfoList }) => !batchNoInfoList?.length,
    ready: () => untilAnswered(power),
    lookUp,
  }
  return { delivered, isAutomatic, drawOne: async () => (await draw(1, supplier))[0] }
}

export type GoodsIn = ReturnType<typeof useGoodsIn>
