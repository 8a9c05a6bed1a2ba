import { askUser } from '@/kit/notices/dialog'

/** Once its last part of the day is handed in, it is time for the whole patrol. */
export const askToSubmitPatrol = () => askUser('已完成最后一个时段，是否提交整个巡检任务？', '提交任务提示')
