import { askUser } from '@/kit/notices/dialog'

/** Once its last part of the day is handed in, it is time for the whole patrol. */
export const askToSubmitPatrol = () => askUser('已完成最后一个时段，是否提交整个巡检任务？', '提交任务提示')

/** Whoever hands it in before that learns what nobody can enter any more. `open`: how many parts of the day are not inspected. */
export const agreesToLeaveOut = async (open: number) =>
  !open || askUser(`还有${open}个时段未检验，提交后不能再填，是否提交整个巡检任务？`, '提交任务提示')
