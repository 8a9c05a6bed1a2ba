import { decimal } from '@/utils/decimal'
import { coefficientOf } from '@/utils/linkedFigures'
import { isOfPallets, mouldSide, palletSide, type CountedRow, type CountingRules, type TypedFigure } from './countingRules'
import { recalculate } from './recalculate'

/** Labels of the figures, in the order of the form. */
export const figureLabels = {
  mainQuantity: '报工数量',
  secondQuantity: '辅单位数量',
  palletsPerNum: '每托数',
  palletsNum: '托数',
  surplusPalletsNum: '单托余数',
  modeCavity: '模穴数',
  modeNum: '模数',
  modeWeight: '模重',
  coefficient: '换算系数',
} satisfies Partial<Record<keyof CountedRow, string>>
export type Figure = keyof typeof figureLabels

/** Whether the user types the figure. The others are computed, or belong to the mould. */
export const isTyped = (figure: Figure): figure is TypedFigure => figure !== 'modeCavity' && figure !== 'modeNum'

/** Whether a figure matters for the process. */
export function isShown(figure: Figure, rules: Pick<CountingRules, 'repMode' | 'repPallets'>) {
  if (figure === 'coefficient') return !mouldSide(rules)
  if (figure.startsWith('mode')) return !!mouldSide(rules)
  return !isOfPallets(figure) || !!palletSide(rules)
}

/** Applies a typed figure to its row, with all figures that follow from it. Returns a message if it is invalid. */
export function applyTypedFigure(row: CountedRow, field: TypedFigure, rules: CountingRules): string | undefined {
  if (field === 'coefficient' && decimal(row.coefficient).lte(0)) {
    row.coefficient = coefficientOf(row.secondQuantity, row.mainQuantity)
    return '系数需大于0!'
  }
  recalculate(row, field, rules)
  return undefined
}
