import type { OrderQuery } from '../service'

export type Sorting = Pick<OrderQuery, 'sidx' | 'sort'>

/** As the service sorts by itself. */
export const unsorted: Sorting = { sidx: '', sort: 'desending' }

export const directions = [
  { value: 'desending', label: '近到远' },
  { value: 'ascending', label: '远到近' },
] as const

/** `planned`: what the planned days are called, "计划" or "任务". */
export const sortKeys = (planned: string) =>
  [
    { key: 'planStartTime', label: `${planned}开始` },
    { key: 'planEndTime', label: `${planned}结束` },
    { key: 'createTime', label: '创建时间' },
  ] as const

/** "计划开始 近到远". Nothing: not sorted. */
export function sortText({ sidx, sort }: Sorting, planned: string) {
  const by = sortKeys(planned).find(({ key }) => key === sidx)
  return by ? `${by.label} ${directions.find(({ value }) => value === sort)?.label}` : ''
}
