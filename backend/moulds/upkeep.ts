/*
 * Builds 24 upkeep orders for the given moulds and looks them up by id. State, cycle, mould and
 * date follow from the position in the list, so the pattern is the same each time, with dates
 * relative to the day of creation.
 */
import dayjs from 'dayjs'
import type { Id, UpkeepOrder } from '@/business/moulds/records'
import type { Ids } from '../ids'
import type { Mould } from '../production/moulds'

export const upkeepStates: Record<string, string> = { 1: '未到期', 2: '待保养', 3: '已保养', 4: '已作废' }

export interface Upkeep extends UpkeepOrder {
  maintainUser?: Id
  mould: Mould
}

const items = [
  { maintainName: '清洁模面与排气槽', maintainDesc: '用铜刷和清洗剂清理，吹干后涂防锈油。' },
  { maintainName: '更换顶针润滑脂', maintainDesc: '每支顶针涂高温润滑脂，多余的擦净。' },
  { maintainName: '检查冷却水路', maintainDesc: '' },
]
const cycles = ['每月', '每季度', '每五万模次']

/** Planned upkeep of moulds. */
export function createUpkeeps({ newId, newNumber }: Ids, moulds: Mould[]) {
  // Needs at least 12 moulds. Positions 0 and 12 both take the mould at index 3, and position 9
  // takes index 0, so each of the first 12 has two orders. Planned dates run from 3 days ahead to
  // 20 days ago.
  const upkeeps = Array.from({ length: 24 }, (_, at): Upkeep => {
    const maintainStatus = ['2', '2', '1', '3', '2', '4'][at % 6]
    const isDone = maintainStatus === '3'
    return {
      id: newId('mouldUpkeep'),
      maintainNo: newNumber('BY'),
      maintainCycleStr: cycles[at % cycles.length],
      maintainStatus,
      maintainPlanTime: dayjs()
        .add(3 - at, 'day')
        .format('YYYY-MM-DD'),
      maintainResult: isDone ? '1' : null,
      maintainRemark: isDone ? '已更换全部润滑脂' : '',
      maintainExecuteItemList: items.map(item => ({ ...item, id: newId('mouldUpkeepItem'), manHours: isDone ? 0.5 : null })),
      mould: moulds[(at + 3) % 12],
    }
  })
  return { upkeeps, findUpkeep: (id?: Id) => upkeeps.find(upkeep => upkeep.id === id) }
}
