import { askUser } from '@/kit/notices/dialog'
import { badItems, type WithItems } from './taskEntry'

/**
 * Whether a result can be submitted. The user is asked if it is OK although items are NG, unless all of these are in
 * `acknowledgedItems`.
 */
export const confirmPass = async (result: string | undefined, task: WithItems, acknowledgedItems: string[]) =>
  String(result) !== '1' ||
  badItems(task).every(id => acknowledgedItems.includes(id)) ||
  askUser('有检验项为NG，结果仍为OK，是否提交？')
