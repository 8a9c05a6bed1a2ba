import type { Hours, Quantity } from '@/pages/vqlwr/records'
import { done, refuse } from '../../answers'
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

export const isNoDay = (hours?: Quantity) => !(Number(hours) >= 0 && Number(hours) <= 24)

/** How long people have worked. */
export const workedHours: Trade = ({ newId, keyOf, workReports }) => {
  const { isStaff, groups } = workReports
  const { days, lineIdOf } = groups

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
        // Whoever saves hours does not say for which line.
        .filter(day => day.date === date && (!productLineId || !day.lineId || linesIn(productLineId).includes(day.lineId)))
        .map(hoursView(workReports)),
    'vqlwr/Wage/saveTimeDdurationRecord/{date}': (sent: { date: string; wageTimeDurationRecordCrForms: Hours[] }) => {
      const hours = sent.wageTimeDurationRecordCrForms
      if (!hours.length || hours.some(({ userAccount }) => !isStaff(userAccount))) return refuse(400, '请添加员工')
      if (hours.some(({ timeDuration }) => isNoDay(timeDuration))) return refuse(400, '工时需在0到24小时之间')
      for (const { userAccount: account, timeDuration } of hours) {
        const known = days.find(day => day.date === sent.date && day.account === account)
        if (known) known.hours = Number(timeDuration)
        else days.push({ id: newId('workedHours'), account, hours: Number(timeDuration), date: sent.date })
      }
      return done('保存成功')
    },
  }
}
