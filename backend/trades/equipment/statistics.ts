/*
 * Calculates the daily figures for checks, upkeep and repairs, and the paged rows behind them.
 * `worksOf` and `repairsOf` select the entries of the requested day from the factory's shared
 * lists, and each handler builds on one or both of them, so totals and rows for a day come from
 * the same selection. Nothing is stored; each request counts anew.
 */
import type { DayRow, DayStatistics } from '@/business/equipment/records'
import type { PageRequest } from '@/kit/pagedList'
import { dayOf, unusualOf, type Repair, type Work } from '../../equipment/work'
import type { Trade } from '../../factory'
import { pageOf, timeText } from '../../records'
import { createViews } from './views'

type DayQuery = { date?: string } & PageRequest

/** Day to which a repair belongs: that of its handling, else of its report. */
const dayOfRepair = ({ handling, reportTime }: Repair) => (handling?.repairDate ?? reportTime).slice(0, 10)

/** Statistics of the work on one day. */
export const equipmentStatistics: Trade = factory => {
  const { works, repairs } = factory.equipment
  const { repairView } = createViews(factory)
  // A function rather than a constant, so that the default day moves on while the backend keeps
  // running.
  const today = () => timeText().slice(0, 10)
  // `||` rather than `??`, so that an empty date also means today.
  const worksOf = (kind: Work['kind'], date?: string) =>
    works.filter(work => work.kind === kind && dayOf(work) === (date || today()))
  const repairsOf = (date?: string) => repairs.filter(repair => dayOfRepair(repair) === (date || today()))
  // Percentage with at most two decimals: 2 of 3 gives 66.67, and 1 of 2 gives 50, as `Number`
  // drops the zeros that `toFixed` adds. A day without planned work gives 0 instead of NaN.
  const rate = (completion: number, planned: number) => (planned ? Number(((100 * completion) / planned).toFixed(2)) : 0)

  return {
    'deviceInfo/getDayDeviceStatisticsVO': ({ date }: { date: string }): DayStatistics => {
      const checks = worksOf('check', date)
      const upkeeps = worksOf('upkeep', date)
      // A repair reported on the 3rd and handled on the 5th counts for the 5th, both as planned
      // and as ended. While it was open, it counted for the 3rd.
      const repairsOfDay = repairsOf(date)
      const endCheckNum = checks.filter(({ doneTime }) => doneTime).length
      const endUpkeepNum = upkeeps.filter(({ doneTime }) => doneTime).length
      const endRepairNum = repairsOfDay.filter(({ handling }) => handling).length
      // `warningCheckNum` counts the checks for which `unusualOf` is not zero; it does not add up
      // their unusual items.
      return {
        planCheckNum: checks.length,
        endCheckNum,
        warningCheckNum: checks.filter(unusualOf).length,
        endCheckRate: rate(endCheckNum, checks.length),
        planRepairNum: repairsOfDay.length,
        endRepairNum,
        endRepairRate: rate(endRepairNum, repairsOfDay.length),
        planUpkeepNum: upkeeps.length,
        endUpkeepNum,
        endUpkeepRate: rate(endUpkeepNum, upkeeps.length),
      }
    },

    'deviceCheck/getPageByReportForm': ({ date, ...page }: DayQuery) => {
      const rows = worksOf('check', date).map((work): DayRow => {
        const { device, worker, doneTime, items } = work
        // Open work has a worker too, but the row names worker and time only once the work is
        // done.
        const completion = doneTime ? { checkBy: worker, checkDate: doneTime } : {}
        return { deviceName: device.name, ...completion, checkNum: items.length, unusualNum: unusualOf(work) }
      })
      return pageOf(rows, page)
    },
    'deviceUpkeep/getPageByReportForm': ({ date, ...page }: DayQuery) => {
      const rows = worksOf('upkeep', date).map((work): DayRow => {
        const { device, worker, doneTime, items } = work
        const completion = doneTime ? { upkeepBy: worker, upkeepDate: doneTime } : {}
        return { deviceName: device.name, ...completion, upkeepNum: items.length, unusualNum: unusualOf(work) }
      })
      return pageOf(rows, page)
    },
    'deviceRepair/getPageByReportForm': ({ date, ...page }: DayQuery) => {
      const rows = repairsOf(date).map((repair): DayRow => {
        const view = repairView(repair)
        // An open repair has no cost in its view and shows 0; an unknown fault code shows an empty
        // name.
        const figures = [
          { name: '故障类别', num: view.faultTypeName ?? '' },
          { name: '维修费用', num: view.repairCost ?? 0, numColor: '#ff7676' },
        ]
        return { ...view, centerList: figures }
      })
      return pageOf(rows, page)
    },
  }
}
