import type { OrderQuery } from '../service'

export type Sorting = Pick<OrderQuery, 'sidx' | 'sort'>

/** Default sorting of the service. */
export const unsorted: Sorting = { sidx: '', sort: 'desending' }

export const directions = [
  { value: 'desending', label: '近到远' },
  { value: 'ascending', label: '远到近' },
] as const

/** `plannedWord`: word for "planned" in the labels, "计划" or "任务". */
export const sortKeys = (plannedWord: string) =>
  [
    { key: 'planStartTime', label: `${plannedWord}开始` },
    { key: 'planEndTime', label: `${plannedWord}结束` },
    { key: 'createTime', label: '创建时间' },
  ] as const

/** Text of a sorting, such as "计划开始 近到远". Empty if the list is not sorted. */
export function sortText({ sidx, sort }: Sorting, plannedWord: string) {
  const sortKey = sortKeys(plannedWord).find(({ key }) => key === sidx)
  return sortKey ? `${sortKey.label} ${directions.find(({ value }) => value === sort)?.label}` : ''
}
