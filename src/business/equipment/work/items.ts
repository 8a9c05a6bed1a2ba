import type { TemplateItem } from '../records'

/** A new list of what is to be looked at: everything counts as good until somebody says otherwise. */
export const templateItems = (items: readonly TemplateItem[] | null | undefined): TemplateItem[] =>
  (items ?? []).map(item => ({ ...item, doneStatus: '1', remark: '' }))

/** It is judged; of all others a value is entered. */
export const isJudged = ({ doneType }: TemplateItem) => String(doneType) === '1'
export const isUnusual = ({ doneStatus }: TemplateItem) => String(doneStatus) === '2'

/** The remark tells what was wrong, which it no longer is. */
export function judge(item: TemplateItem, doneStatus: string) {
  if (item.doneStatus !== doneStatus && doneStatus === '1') item.remark = ''
  item.doneStatus = doneStatus
}

/** The first item whose value is needed and not there. */
export const missingReading = (items: readonly TemplateItem[]): TemplateItem | undefined =>
  items.find(({ doneType, doneMessage }) => String(doneType) === '2' && (doneMessage == null || doneMessage === ''))
