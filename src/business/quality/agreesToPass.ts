import { askUser } from '@/kit/notices/dialog'
import type { InspectionTask } from './records'
import { resultOfItems } from './taskEntry'

/** Whether a good result is handed in although an item is bad: it may have been given before that turned out. */
export const agreesToPass = async (
  { checkoutResult }: Pick<InspectionTask, 'checkoutResult'>,
  inspected: Pick<InspectionTask, 'taskCheckoutItemJson'>,
) => String(checkoutResult) !== '1' || resultOfItems(inspected) !== '2' || askUser('有检验项为NG，结果仍为OK，是否提交？')
