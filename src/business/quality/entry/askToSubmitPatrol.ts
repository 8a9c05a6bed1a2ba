import { askUser } from '@/kit/notices/dialog'

/** Asks whether to submit the whole patrol, after its last time slot was submitted. */
export const askToSubmitPatrol = () => askUser('已完成最后一个时段，是否提交整个巡检任务？', '提交任务提示')

/**
 * Asks for confirmation before a patrol is submitted with open time slots, since they cannot be entered afterwards. `openCount`:
 * how many there are.
 */
export const confirmOpenSlots = async (openCount: number) =>
  !openCount || askUser(`还有${openCount}个时段未检验，提交后不能再填，是否提交整个巡检任务？`, '提交任务提示')
