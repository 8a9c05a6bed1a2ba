/*
 * Builds the quantity settings that incoming goods are checked with, and a function that fetches a
 * single batch number. A lookup takes over stored numbers, requests as many as are still missing,
 * and assigns them when the reply arrives. The supplier and the generated numbers are remembered
 * between lookups.
 */
import { inOrderUnits, type QuantitySettings, type LookupContext } from '@/business/purchasing/deliveredQuantity'
import { someDelivered, withinOrder, withinOverCharge } from '@/business/purchasing/quantities'
import { waitOrRetry, useReply } from '@/kit/reply'
import { storedNumber } from '@/utils/decimal'
import { usePurchasePower } from '../usePurchasePower'
import { assignNumbers, countMissingNumbers, adoptStoredNumbers, type Numbering } from './numbering'

const withinAllowance = withinOverCharge(
  ({ overChargeRate }) => `总数量超出允许范围,超收比例为${storedNumber(overChargeRate) ?? 0}%!`,
)

/**
 * Rules and batch numbers for incoming goods. The settings of the tenant decide whether more than the ordered quantity can be
 * delivered, and whether the service generates the batch numbers.
 */
export function useGoodsIn({ keyOf, fetchNumbers }: Numbering) {
  const power = usePurchasePower()
  const isAutomatic = () => String(power.data.autoBatchNo) === '1'

  let supplierCode: string | undefined
  // Tells numbers from the service apart from those a user typed; only the former may be replaced
  // by stored ones.
  const generatedNumbers: string[] = []
  const lookUp = useReply<string[], LookupContext>(
    async ({ lines, stored = [], vendorCode, fill }) => {
      supplierCode = vendorCode
      fill(() => adoptStoredNumbers(lines, stored, generatedNumbers))
      const count = isAutomatic() ? countMissingNumbers(lines, keyOf) : 0
      return count ? fetchNumbers(count, vendorCode) : []
    },
    [],
    (newNumbers, { lines, fill }) => {
      // Recorded even if a line has received its own number meanwhile, which `assignNumbers`
      // leaves alone.
      generatedNumbers.push(...newNumbers)
      if (isAutomatic()) fill(() => assignNumbers(lines, newNumbers, keyOf))
    },
  )
  const quantitySettings: QuantitySettings = {
    ...inOrderUnits,
    // Read at the time of the check. Settings that are not loaded have no `overCharge`, so the
    // stricter rule applies.
    rules: () => [someDelivered, power.data.overCharge === 'Y' ? withinAllowance : withinOrder],
    isTyped: ({ batchNoInfoList }) => !batchNoInfoList?.length,
    prepare: () => waitOrRetry(power),
    lookUp,
  }
  return { quantitySettings, isAutomatic, fetchNumber: async () => (await fetchNumbers(1, supplierCode))[0] }
}

export type GoodsIn = ReturnType<typeof useGoodsIn>
