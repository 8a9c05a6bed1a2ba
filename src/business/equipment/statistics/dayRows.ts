/*
 * Describes, for each kind of work, how the list of a day gets and shows its rows. `DayList.vue`
 * receives the kind as a property, so differences between the lists belong in this table.
 */
import type { Fields } from '@/components/cards/fields'
import { shortenNumbers } from '@/utils/decimal'
import type { DayRow } from '../records'
import type { EquipmentService } from '../service'

/** Title, service call and fields for the list of one kind of work. */
export interface DayRows {
  title: string
  /**
   * Picks the call from a service given later, since the table exists once but each edition has
   * its own service. All three calls must share the query and row type of `getDayChecks`.
   */
  ask: (service: EquipmentService) => EquipmentService['getDayChecks']
  fields: Fields<DayRow>
  /** Number of all items, and number of faulty items. */
  items?: { label: string; counts: (row: DayRow) => [all?: number, unusual?: number] }
  status?: (row: DayRow) => { text: string }
}

/**
 * With `||`, an empty text or a 0 also becomes "---", not only a missing field.
 */
const textOf = (field: keyof DayRow) => (row: DayRow) => row[field] || '---'

/**
 * The keys match the `kind` values in `screens.ts`, so "chack" can only be renamed in both places.
 */
export const dayRows: Record<'chack' | 'upkeep' | 'maintain', DayRows> = {
  chack: {
    title: '设备点检',
    ask: ({ getDayChecks }) => getDayChecks,
    fields: [
      ['点检人', textOf('checkBy')],
      ['点检时间', textOf('checkDate')],
    ],
    items: { label: '点检项数/异常数', counts: ({ checkNum, unusualNum }) => [checkNum, unusualNum] },
  },
  upkeep: {
    title: '设备保养',
    ask: ({ getDayUpkeeps }) => getDayUpkeeps,
    fields: [
      ['保养人', textOf('upkeepBy')],
      ['保养时间', textOf('upkeepDate')],
    ],
    items: { label: '保养项数/异常数', counts: ({ upkeepNum, unusualNum }) => [upkeepNum, unusualNum] },
  },
  maintain: {
    title: '设备维修',
    ask: ({ getDayRepairs }) => getDayRepairs,
    fields: [
      ['故障描述', textOf('faultContent')],
      ['上报时间', textOf('reportTime')],
      // Blank instead of "---", since the repair is not finished yet.
      ['维修时间', ({ repairDate }) => repairDate || ' '],
      ['维修人', textOf('repairByNames')],
      ['处理措施', textOf('handleContent')],
    ],
    // A missing duration counts as 0 and shows "耗时：0h".
    status: ({ timeConsuming }) => ({ text: `耗时：${shortenNumbers(timeConsuming || 0)}h` }),
  },
}
