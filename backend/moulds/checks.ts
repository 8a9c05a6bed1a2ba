/*
 * Builds a set of spot checks for moulds and keeps the follow-up of those that failed. A failed
 * check, whether created here or completed through `finish`, opens a handling that refers to its
 * check. `handle` then closes it, either leaving the mould in use or passing it to the repair
 * orders, which also changes the state of the shared mould object. Both lists live in this closure
 * and are handed out directly, so callers see and change the same records.
 */
import dayjs from 'dayjs'
import type { Id, SpotCheck, SpotCheckHandling, SpotCheckItem } from '@/business/moulds/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import type { Mould } from '../production/moulds'
import { mouldFields } from './fields'
import { mouldFaults, type MouldRepairs } from './repairs'

export interface Check extends SpotCheck {
  mould: Mould
  items: SpotCheckItem[]
}

const visualItem = { routineType: '1', lowerVal: null, upperVal: null }
/**
 * Type "1" is judged by eye and has no limits; type "2" is measured, and a limit of null leaves
 * that side open.
 */
const itemKinds: SpotCheckItem[] = [
  { ...visualItem, routineName: '外观是否完好', routineDesc: '检查模面、刃口和铭牌，不得有裂纹、锈蚀或磕碰。' },
  {
    routineName: '导柱间隙（mm）',
    routineDesc: '用塞尺在四个导柱处测量，取最大值。',
    routineType: '2',
    lowerVal: '0.02',
    upperVal: '0.05',
  },
  { routineName: '预紧力矩（N·m）', routineDesc: '', routineType: '2', lowerVal: '35', upperVal: null },
  { ...visualItem, routineName: '顶出机构是否灵活', routineDesc: '手动顶出三次，无卡滞。' },
]

const cycles: Record<string, string> = { 1: '每日', 2: '每周', 3: '每月', 7: '临时' }
/**
 * The pattern repeats after eight checks. Only entries with a result have status "2", the one that
 * `finish` sets.
 */
const firstChecks: [status: string, cycle: string, result?: 'good' | 'bad'][] = [
  ['1', '1'],
  ['1', '2'],
  ['1', '1'],
  ['2', '1', 'good'],
  ['2', '3', 'bad'],
  ['3', '2'],
  ['1', '7'],
  ['2', '2', 'bad'],
]

/** Spot checks of moulds, and the handling of moulds that failed one. */
export function createSpotChecks({ newId, newNumber }: Ids, moulds: Mould[], repairs: MouldRepairs, people: Person[]) {
  const handlings: (SpotCheckHandling & { check: Check })[] = []
  const colleague = people.find(({ account }) => account === 'hanxue')!

  const checks = Array.from({ length: 26 }, (_, at): Check => {
    const [status, routineCycle, result] = firstChecks[at % firstChecks.length]
    // Uses the first twelve moulds only, while `createMouldCare` takes its example repairs from
    // index 12 on.
    const mould = moulds[at % 12]
    const items = itemKinds.map((kind, itemAt) => {
      // A failed check gets one bad item judged by eye and one bad measurement, the other two stay
      // good.
      const isBad = result === 'bad' && itemAt < 2
      // An item judged by eye gets "2" if bad and "1" if good. A bad measurement is 0.08, above
      // the limit of 0.05, and a good one equals its lower limit, such as "35".
      const value = kind.routineType === '1' ? (isBad ? '2' : '1') : isBad ? '0.08' : (kind.lowerVal ?? '')
      return {
        ...kind,
        id: newId('routineItem'),
        remark: '',
        ...(result && { routineVal: value, routineResult: isBad ? '2' : '1' }),
      }
    })
    // Planned dates run backwards from the day after tomorrow: index 2 is due today and index 25
    // was due 23 days ago.
    return {
      id: newId('routine'),
      routineNo: newNumber('DJ'),
      routineCycle,
      routineCycleStr: cycles[routineCycle],
      status,
      planRoutineTime: dayjs()
        .add(2 - at, 'day')
        .format('YYYY-MM-DD'),
      executorUser: at % firstChecks.length === 2 ? colleague.id : null,
      executorResult: result ? (result === 'good' ? '1' : '2') : null,
      mould,
      items,
    }
  })

  // Adds at the front, so the newest handling comes first.
  const openHandling = (check: Check) =>
    void handlings.unshift({
      id: newId('routineHandle'),
      check,
      routineId: check.id,
      routineNo: check.routineNo,
      moldNo: check.mould.moldNo,
      moldName: check.mould.moldName,
      status: '1',
      handleMethod: '',
      faultFileList: [],
    })
  for (const check of checks.filter(({ executorResult }) => executorResult === '2')) openHandling(check)
  // The last entry belongs to the earliest failed check, at index 4. It becomes the closed
  // example, and the other five stay open.
  Object.assign(handlings.at(-1)!, { status: '2', handleMethod: '1' })

  return {
    checks,
    handlings,
    findCheck: (id?: Id) => checks.find(check => check.id === id),
    findHandling: (id?: Id) => handlings.find(handling => handling.id === id),
    /** Finishes a check. A failed check opens a handling. */
    finish(check: Check) {
      // An item without a result counts as failed, because only "1" passes.
      const isGood = check.items.every(({ routineResult }) => routineResult === '1')
      Object.assign(check, { status: '2', executorResult: isGood ? '1' : '2' })
      if (!isGood) openHandling(check)
    },
    /** Closes a handling: the mould stays in use, or a repair is requested. Returns an error message if that is not possible. */
    handle(handling: SpotCheckHandling & { check: Check }, user: Person): string | undefined {
      // The caller must have put the chosen method and repair details into the handling before
      // this call.
      const { handleMethod, repairUser, faultType, urgency, faultDesc = '', faultFileList } = handling
      if (handleMethod === '2') {
        // Checked before `submit`, which already stores an order and changes the mould's state; a
        // refusal afterwards would leave both behind.
        if (!people.some(({ id }) => id === repairUser)) return '请选择维修人员'
        const fault = repairs.submit(
          {
            ...mouldFields(handling.check.mould),
            moldId: handling.check.mould.id,
            faultId: faultType,
            faultName: mouldFaults.find(({ id }) => id === faultType)?.faultName,
            emergencyLevel: urgency,
            faultDesc,
            faultFileList: faultFileList ?? [],
          },
          user,
        )
        // Leaves the handling open, so it can be tried again with other input.
        if (fault) return fault
        // `submit` received no order id, so it created a new order, and new orders go to the front
        // of the list.
        repairs.orders[0].repairBy = repairUser
      } else if (handleMethod !== '1') return '请选择处理方式'
      handling.status = '2'
      return undefined
    },
  }
}
