import { decimal, numMulti } from '@/utils/decimal'
import type { Quantity, WageInfo } from '../records'
import { isOn, type WmSystemSetting } from '../settings'

/** What people are paid for. Nothing: the tenant pays no wages by reports. */
export type WageMode = 'piece' | 'time' | ''

/**
 * `tapped`: what the user has chosen where both are paid. Where only hours have a price, nobody is to work by the piece for nothing
 * because he has not chosen.
 */
export function wageMode(
  { wagePieceControl, wageTimeControl }: WmSystemSetting,
  tapped: WageMode = '',
  { piece, time }: WageInfo = {},
): WageMode {
  const isPaid = { piece: isOn(wagePieceControl), time: isOn(wageTimeControl) }
  if (tapped && isPaid[tapped]) return tapped
  if (isPaid.piece && !(isPaid.time && decimal(piece).eq(0) && decimal(time).gt(0))) return 'piece'
  return isPaid.time ? 'time' : ''
}

/** Not rounded: many a small piece earns less than a cent. `good`: pieces in the main unit. */
export function wageOf(mode: WageMode, { piece, time }: WageInfo, good: Quantity, hours: Quantity): number {
  if (mode === 'piece') return numMulti(piece, good)
  return mode === 'time' ? numMulti(time, hours) : 0
}
