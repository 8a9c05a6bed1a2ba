import { trackCall } from '@/kit/notices/loading'
import { useReply } from '@/kit/reply'
import { storedNumber } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
import type { Quantity } from '../records'
import type { SalesUnit, UnitFacts, UnitService } from '../service'

/** The fields that lines of orders and of returns have in common. */
interface CountedProduct {
  omProductmodel: string
  omUnit?: string
  meteringCoefficient?: Quantity | null
  fzCoefficient?: Quantity | null
}

const orderFieldNames = { salesUnit: 'salesUnit', salesUnitName: 'salesUnitName', salesUnitMeasure: 'salesUnitMeasure' }

/**
 * The unit in which a line is counted. When another unit is chosen, its content in main units is loaded, unless the user enters
 * it first. `onLoaded` is called after the answer. `names`: the fields of the unit, if they differ from those of an order.
 */
export function useUnitFacts(
  line: CountedProduct,
  { getUnitInfo }: Pick<UnitService, 'getUnitInfo'>,
  onLoaded: () => void,
  names: Partial<typeof orderFieldNames> = {},
) {
  const { omProductmodel: itemCode } = line
  const fields = { ...orderFieldNames, ...names }

  // The user can go on typing while this loads, but cannot confirm the line before.
  const facts = useReply<UnitFacts, string>(
    async salesUnitCode => (await trackCall(getUnitInfo({ itemCode, salesUnitCode }), true)).data ?? {},
    {},
    ({ coefficient, meteringCoefficient, fixedUnit, meteringCode, meteringName, meteringUnitMeasure }) => {
      Object.assign(line, { fixedUnit, meteringCode, meteringName, meteringUnitMeasure })
      if (!isNull(coefficient)) Object.assign(line, { coefficient })
      if (storedNumber(meteringCoefficient) && isNull(line.meteringCoefficient))
        Object.assign(line, { meteringCoefficient, hasCoefficient: true })
      onLoaded()
    },
  )

  return {
    choose({ unitCode, unitName, unitMeasure }: SalesUnit) {
      const isMain = isSameId(unitCode, line.omUnit)
      Object.assign(line, {
        [fields.salesUnit]: unitCode,
        [fields.salesUnitName]: unitName,
        [fields.salesUnitMeasure]: unitMeasure,
        meteringCoefficient: isMain ? 1 : '',
        hasCoefficient: isMain,
        coefficient: line.fzCoefficient,
      })
      facts.reset()
      if (!isMain) void facts.ask(unitCode)
    },
    /** Repeats a failed request, unless the user has entered the content of the unit. */
    complete: () => void (facts.state === 'failed' && isNull(line.meteringCoefficient) && facts.reload()),
  }
}
