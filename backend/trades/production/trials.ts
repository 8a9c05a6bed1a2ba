import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ReportedLine } from '../../production/reports'
import { answersOfTask, type OfTask } from './tasks'

interface Trial extends OfTask {
  multiplayerRepWorkDTOS: object[]
  list: ReportedLine[]
}

/** What came of a trial run. */
export const trialReports: Trade = ({ production }) => ({
  'me/kzrMeWorkOrderOperateRecord/trialCommit': answersOfTask({ production })((task, sent: Trial, { user }) => {
    const { multiplayerRepWorkDTOS, list } = sent
    if (!multiplayerRepWorkDTOS.length) return refuse(400, '请选择报工人')
    // As many have still to be made.
    const lines = list.map(line => ({ ...line, itemType: '不良' }))
    production.reports.report(user, task, lines, false)
    return done('试产报工成功')
  }),
})
