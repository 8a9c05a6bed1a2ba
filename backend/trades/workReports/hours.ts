/*
 * Lists and saves the working hours of staff per day. Both handlers work on the shared `days` of
 * the groups, which saving changes in place. A query may name a workshop or a single line: linesIn
 * expands a workshop into its lines and takes any other id as a line.
 */
import type { Hours, Quantity } from '@/pages/standard/workReports/records'
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { prodLines, workshops } from '../../production/machines'
import type { WorkReports } from '../../workReports'
import type { WorkedHours } from '../../workReports/groups'

export const hoursView =
  ({ nameOf }: WorkReports) =>
  ({ id, account, hours }: WorkedHours): Hours => ({
    id,
    userAccount: account,
    userName: nameOf(account),
    timeDuration: hours,
  })

/**
 * The range is tested positively and then negated so that NaN fails as well: undefined and "abc"
 * are invalid, while 0 and 24 are still allowed.
 */
export const isInvalidDuration = (hours?: Quantity) => !(Number(hours) >= 0 && Number(hours) <= 24)

/** Working hours. */
export const workedHours: Trade = ({ newId, keyOf, workReports }) => {
  const { isStaff, groups } = workReports
  const { days, lineIdOf } = groups

  // Built once, when the handlers are created. The line ids come from lineIdOf, the form in which
  // they are compared with the `lineId` of a day.
  const units = workshops.map(({ workshopCode, workshopName }) => ({
    workshopCode,
    workshopDesc: workshopName,
    factoryId: keyOf('workCell', workshopCode),
    lineList: prodLines
      .filter(line => line.workshopCode === workshopCode)
      .map(({ plCode, plDesc }) => ({ plCode, plDesc, primaryCode: lineIdOf(plCode) })),
  }))
  /** The lines of a workshop, or one line. */
  const linesIn = (unitId: string) =>
    units.find(({ factoryId }) => factoryId === unitId)?.lineList.map(({ primaryCode }) => primaryCode) ?? [unitId]

  return {
    'vqlwr/Wage/order/workshopCell/list': () => units,
    'vqlwr/Wage/timeDdurationRecord': ({ date, productLineId }: { date: string; productLineId?: string }) =>
      days
        // Hours that were saved by a user have no line, so every line shows them.
        .filter(day => day.date === date && (!productLineId || !day.lineId || linesIn(productLineId).includes(day.lineId)))
        .map(hoursView(workReports)),
    'vqlwr/Wage/saveTimeDdurationRecord/{date}': (body: { date: string; wageTimeDurationRecordCrForms: Hours[] }) => {
      const hours = body.wageTimeDurationRecordCrForms
      // An empty list is refused too. Both checks cover the whole list before anything is written,
      // so one bad entry saves nothing.
      if (!hours.length || hours.some(({ userAccount }) => !isStaff(userAccount))) return refuse(400, '请添加员工')
      if (hours.some(({ timeDuration }) => isInvalidDuration(timeDuration))) return refuse(400, '工时需在0到24小时之间')
      for (const { userAccount: account, timeDuration } of hours) {
        // Worker and date identify an entry, so saving again overwrites the hours instead of
        // adding to them. If a list names a worker twice, the last value stays.
        const dayHours = days.find(day => day.date === body.date && day.account === account)
        if (dayHours) dayHours.hours = Number(timeDuration)
        else days.push({ id: newId('workedHours'), account, hours: Number(timeDuration), date: body.date })
      }
      return succeed('保存成功')
    },
  }
}
