import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ReportedLine } from '../../production/reports'
import { unknownTask } from './tasks'

interface Trial {
  productionOrderCode: string
  multiplayerRepWorkDTOS: object[]
  list: ReportedLine[]
}

/** What came of a trial run. */
export const trialReports: Trade = ({ production: { tasks, reports } }) => ({
  'me/kzrMeWorkOrderOperateRecord/trialCommit': ({ productionOrderCode, multiplayerRepWorkDTOS, list }: Trial, { user }) => {
    const task = tasks.byCode(productionOrderCode)
    if (!task) return unknownTask
    if (!multiplayerRepWorkDTOS.length) return refuse(400, '请选择报工人')
    // As many have still to be made.
    const lines = list.map(line => ({ ...line, itemType: '不良' }))
    reports.report(user, task, lines, false)
    return done('试产报工成功')
  },
})
