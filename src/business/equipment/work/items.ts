import type { TemplateItem } from '../records'

/** Items for a new form. All are good until the user changes them. */
export const templateItems = (items: readonly TemplateItem[] | null | undefined): TemplateItem[] =>
  (items ?? []).map(item => ({ ...item, doneStatus: '1', remark: '' }))

/** Whether the item is judged as good or bad. All other items have a field for a value. */
export const isJudged = ({ doneType }: TemplateItem) => String(doneType) === '1'
export const isUnusual = ({ doneStatus }: TemplateItem) => String(doneStatus) === '2'

/** Sets the result of an item. When a bad item becomes good, its remark is removed. */
export function judge(item: TemplateItem, doneStatus: string) {
  if (item.doneStatus !== doneStatus && doneStatus === '1') item.remark = ''
  item.doneStatus = doneStatus
}

/** Returns the first item that needs a value and has none. */
export const missingReading = (items: readonly TemplateItem[]): TemplateItem | undefined =>
  items.find(({ doneType, doneMessage }) => String(doneType) === '2' && (doneMessage == null || doneMessage === ''))
