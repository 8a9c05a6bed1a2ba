import type { Fields } from '@/components/cards/fields'
import { storedText } from '@/utils/decimal'
import type { DayRow } from '../records'
import type { EquipmentService } from '../service'

/** The work of one kind on a day, as its list shows it. */
export interface DayRows {
  title: string
  ask: (service: EquipmentService) => EquipmentService['getDayChecks']
  fields: Fields<DayRow>
  /** How many items it had, and how many of them were not as they should be. */
  items?: { label: string; counts: (row: DayRow) => [all?: number, unusual?: number] }
  status?: (row: DayRow) => { text: string }
}

const given = (field: keyof DayRow) => (row: DayRow) => row[field] || '---'

export const dayRows: Record<'chack' | 'upkeep' | 'maintain', DayRows> = {
  chack: {
    title: '设备点检',
    ask: ({ getDayChecks }) => getDayChecks,
    fields: [
      ['点检人', given('checkBy')],
      ['点检时间', given('checkDate')],
    ],
    items: { label: '点检项数/异常数', counts: ({ checkNum, unusualNum }) => [checkNum, unusualNum] },
  },
  upkeep: {
    title: '设备保养',
    ask: ({ getDayUpkeeps }) => getDayUpkeeps,
    fields: [
      ['保养人', given('upkeepBy')],
      ['保养时间', given('upkeepDate')],
    ],
    items: { label: '保养项数/异常数', counts: ({ upkeepNum, unusualNum }) => [upkeepNum, unusualNum] },
  },
  maintain: {
    title: '设备维修',
    ask: ({ getDayRepairs }) => getDayRepairs,
    fields: [
      ['故障描述', given('faultContent')],
      ['上报时间', given('reportTime')],
      // Nothing where others have "---": it is not over yet.
      ['维修时间', ({ repairDate }) => repairDate || ' '],
      ['维修人', given('repairByNames')],
      ['处理措施', given('handleContent')],
    ],
    status: ({ timeConsuming }) => ({ text: `耗时：${storedText(timeConsuming || 0)}h` }),
  },
}
