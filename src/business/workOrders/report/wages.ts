import { decimal, numMulti } from '@/utils/decimal'
import type { Quantity, WageInfo } from '../records'
import { isOn, type WmSystemSetting } from '../settings'

/** Kind of wage: by the piece or by the hour. Empty if the tenant pays no wages by reports. */
export type WageMode = 'piece' | 'time' | ''

/**
 * Returns the kind of wage. `selectedMode`: selection of the user if both kinds are paid. The default is the piece, but if only
 * hours have a price it is the hour, since the work would be paid with 0 otherwise.
 */
export function wageMode(
  { wagePieceControl, wageTimeControl }: WmSystemSetting,
  selectedMode: WageMode = '',
  { piece, time }: WageInfo = {},
): WageMode {
  const isPaid = { piece: isOn(wagePieceControl), time: isOn(wageTimeControl) }
  if (selectedMode && isPaid[selectedMode]) return selectedMode
  if (isPaid.piece && !(isPaid.time && decimal(piece).eq(0) && decimal(time).gt(0))) return 'piece'
  return isPaid.time ? 'time' : ''
}

/** Wage for the work, not rounded, since a small piece may earn less than a cent. `good`: good pieces in the main unit. */
export function wageOf(mode: WageMode, { piece, time }: WageInfo, good: Quantity, hours: Quantity): number {
  if (mode === 'piece') return numMulti(piece, good)
  return mode === 'time' ? numMulti(time, hours) : 0
}
