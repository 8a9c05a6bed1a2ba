/*
 * Turns the status and urgency codes of a repair order into tags with a text and a colour type, or
 * into undefined if the code has no name.
 */
import type { RepairOrder } from '../records'

const statusTypes: Record<string, string> = {
  1: 'info',
  2: 'warning',
  3: 'error',
  4: 'primary',
  5: 'warning',
  6: 'success',
  7: 'info',
}
export function statusTag({ repairStatus = '', repairStatusStr }: RepairOrder, nameOf: (state: string) => string | undefined) {
  const text = repairStatusStr || nameOf(repairStatus)
  // A named state that is missing from `statusTypes` falls back to "info".
  return text ? { text, type: statusTypes[repairStatus] ?? 'info' } : undefined
}

export const levels = [
  { value: '1', label: '一般' },
  { value: '2', label: '紧急' },
]
/**
 * Compares as strings, so a numeric 2 also gives "紧急".
 */
export const levelName = (level?: string) => levels.find(({ value }) => value === String(level))?.label ?? ''
export function urgencyTag({ emergencyLevel }: Pick<RepairOrder, 'emergencyLevel'>) {
  const text = levelName(emergencyLevel)
  return text ? { text, type: text === '紧急' ? 'error' : 'info' } : undefined
}
