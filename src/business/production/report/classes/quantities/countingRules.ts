import { decimal } from '@/utils/decimal'
import type { LinkedFigures } from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import type { PalletsAndShots } from '../../../common/palletsAndShots'
import type { ProcessSystem, Quantity, ReportedLine } from '../../../records'

/** Line whose quantities can also be counted by pallets and by mould shots. */
export interface CountedLine extends ReportedLine, PalletsAndShots, Pick<LinkedFigures, 'calculatedFields'> {
  /** Quantity in the main unit of one auxiliary unit. Only some editions send it. */
  unitWeight?: Quantity
}

export type TypedFigure =
  | 'mainQuantity'
  | 'secondQuantity'
  | 'coefficient'
  | 'palletsPerNum'
  | 'palletsNum'
  | 'surplusPalletsNum'
  | 'startModule'
  | 'endModule'
  | 'modeNum'
  | 'modeWeight'

/** Rules that link the figures of a line. The switches come from its process. */
export interface CountingRules extends Pick<ProcessSystem, 'repMode' | 'repPallets' | 'hasReportModule'> {
  placesOf: (unitName?: string) => number
  /** Whether the products go to a full inspection first. Before that, pallets and mould shots are not counted. */
  isChecked: boolean
  /**
   * Weight of a mould shot according to the task. If it is set, the weight in the line is computed from its quantity. Otherwise
   * it is typed.
   */
  modeWeight?: Quantity
  /** Message about an invalid typed figure. */
  faultOf?: (field: TypedFigure, figure: Quantity | undefined) => string | undefined
  /** Whether partly filled pallets count as pallets, so that there is no rest. */
  countsStartedPallets?: boolean
  /**
   * Whether the main quantity is not computed from the auxiliary one, unless the unit has a fixed coefficient. The weight of 10
   * boxes has to be typed then.
   */
  neverEstimates?: boolean
}

const coefficientFault = '系数需大于0'

/** Rule of bremoth. */
export const positiveCoefficient: CountingRules['faultOf'] = (field, figure) =>
  field === 'coefficient' && !isNull(figure) && decimal(figure).lte(0) ? coefficientFault : undefined

const leastOnPallets: Partial<Record<TypedFigure, number>> = { palletsPerNum: 1, palletsNum: 1, surplusPalletsNum: 0 }
/** Rules of quondel. A coefficient of 0 counts as none. */
export const wholePallets: CountingRules['faultOf'] = (field, figure) => {
  const value = decimal(figure)
  if (field === 'coefficient') return value.lt(0) ? coefficientFault : undefined
  const least = leastOnPallets[field]
  return least === undefined || (value.gte(least) && value.mod(1).eq(0)) ? undefined : '请输入整数'
}

/** Rules for tenants of the standard edition that work with moulds, whatever the switches of the process. */
export const palletsOfTask: Omit<CountingRules, 'isChecked'> = {
  repMode: '0',
  repPallets: '1',
  hasReportModule: '0',
  placesOf: () => 6,
  countsStartedPallets: true,
  neverEstimates: true,
}
