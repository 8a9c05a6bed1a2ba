import { decimal } from '@/utils/decimal'
import type { LinkedFigures } from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import type { PalletsAndShots } from '../../../common/palletsAndShots'
import type { ProcessSystem, Quantity, ReportedLine } from '../../../records'

/** A line whose quantities may also be counted by pallets and by the shots of a mould. */
export interface CountedLine extends ReportedLine, PalletsAndShots, Pick<LinkedFigures, 'workedOut'> {
  /** How much of the main unit is in an auxiliary one. Only some editions send it. */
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

/** How the figures of a line hang together. The switches are those of its process. */
export interface CountingRules extends Pick<ProcessSystem, 'repMode' | 'repPallets' | 'hasReportModule'> {
  placesOf: (unitName?: string) => number
  /** It goes to a full inspection, before which nobody counts pallets or shots. */
  isChecked: boolean
  /** What a shot weighs by the task. A line then tells the weight that follows from its quantity; else it is as typed. */
  modeWeight?: Quantity
  /** What is wrong with a figure that somebody has typed. */
  faultOf?: (field: TypedFigure, figure: Quantity | undefined) => string | undefined
  /** A pallet counts as soon as something lies on it, and so there is no rest. */
  countsStartedPallets?: boolean
  /** Unless the unit fixes the coefficient, no main quantity follows from an auxiliary one: what 10 boxes weigh has to be typed. */
  neverEstimates?: boolean
}

const coefficientFault = '系数需大于0'

/** Bremoth */
export const positiveCoefficient: CountingRules['faultOf'] = (field, figure) =>
  field === 'coefficient' && !isNull(figure) && decimal(figure).lte(0) ? coefficientFault : undefined

const leastOnPallets: Partial<Record<TypedFigure, number>> = { palletsPerNum: 1, palletsNum: 1, surplusPalletsNum: 0 }
/** Quondel: a coefficient of 0 stands for none. */
export const wholePallets: CountingRules['faultOf'] = (field, figure) => {
  const typed = decimal(figure)
  if (field === 'coefficient') return typed.lt(0) ? coefficientFault : undefined
  const least = leastOnPallets[field]
  return least === undefined || (typed.gte(least) && typed.mod(1).eq(0)) ? undefined : '请输入整数'
}

/** Tenants of the standard edition who work with moulds, whatever the switches of the process say. */
export const palletsOfTask: Omit<CountingRules, 'isChecked'> = {
  repMode: '0',
  repPallets: '1',
  hasReportModule: '0',
  placesOf: () => 6,
  countsStartedPallets: true,
  neverEstimates: true,
}
