import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ReportedLine } from '../../production/reports'
import { taskHandler, type TaskReference } from './tasks'

interface TrialBody extends TaskReference {
  multiplayerRepWorkDTOS: object[]
  list: ReportedLine[]
}

/** Reports of trial runs. */
export const trialReports: Trade = ({ production }) => ({
  'me/kzrMeWorkOrderOperateRecord/trialCommit': taskHandler({ production })((task, body: TrialBody, { user }) => {
    const { multiplayerRepWorkDTOS, list } = body
    if (!multiplayerRepWorkDTOS.length) return refuse(400, '请选择报工人')
    // Trial products are reported as rejects, so that the open quantity of the task stays the same.
    const lines = list.map(line => ({ ...line, itemType: '不良' }))
    production.reports.report(user, task, lines, false)
    return succeed('试产报工成功')
  }),
})
