import { duringLoading } from '@/kit/notices/loading'
import { useReply } from '@/kit/reply'
import { storedNumber } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
import type { Quantity } from '../records'
import type { SalesUnit, UnitFacts, UnitService } from '../service'

/** What is counted in any unit, as far as orders and returns call it the same. */
interface CountedProduct {
  omProductmodel: string
  omUnit?: string
  meteringCoefficient?: Quantity | null
  fzCoefficient?: Quantity | null
}

const ofOrder = { salesUnit: 'salesUnit', salesUnitName: 'salesUnitName', salesUnitMeasure: 'salesUnitMeasure' }

/**
 * The unit in which a line is counted. How many main units it has is asked each time another one is chosen; what the user has typed by
 * the time of the answer stays. `changed`: it is known by now. `names`: in which fields the unit stands, if not in those of an order.
 */
export function useUnitFacts(
  line: CountedProduct,
  { getUnitInfo }: Pick<UnitService, 'getUnitInfo'>,
  changed: () => void,
  names: Partial<typeof ofOrder> = {},
) {
  const { omProductmodel: itemCode } = line
  const fields = { ...ofOrder, ...names }

  // They are needed before the line is taken, but he may go on typing until then.
  const facts = useReply<UnitFacts, string>(
    async salesUnitCode => (await duringLoading(getUnitInfo({ itemCode, salesUnitCode }), true)).data ?? {},
    {},
    ({ coefficient, meteringCoefficient, fixedUnit, meteringCode, meteringName, meteringUnitMeasure }) => {
      Object.assign(line, { fixedUnit, meteringCode, meteringName, meteringUnitMeasure })
      if (!isNull(coefficient)) Object.assign(line, { coefficient })
      if (storedNumber(meteringCoefficient) && isNull(line.meteringCoefficient))
        Object.assign(line, { meteringCoefficient, hasCoefficient: true })
      changed()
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
    /** What did not come is asked for once more, unless he has typed it. */
    complete: () => void (facts.state === 'failed' && isNull(line.meteringCoefficient) && facts.again()),
  }
}
