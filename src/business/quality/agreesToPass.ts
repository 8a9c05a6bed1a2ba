import { askUser } from '@/kit/notices/dialog'
import { badItems, type WithItems } from './taskEntry'

/** Whether a good result is handed in although an item is bad. `known`: the bad items in spite of which it was given. */
export const agreesToPass = async (result: string | undefined, task: WithItems, known: string[]) =>
  String(result) !== '1' || badItems(task).every(id => known.includes(id)) || askUser('有检验项为NG，结果仍为OK，是否提交？')
