/*
 * Supplies parameters for the links of production, so that each page can be opened with data the
 * backend really lists. The code of the first listed task is enough for most of the links. The
 * result page needs a whole report instead, put together from a listed record and fixed values.
 */
import { productionTask } from '@/components/links'
import { linkFixture, type FixtureContext } from '@/testing/given'
import type { ProductionTask } from '@/api/production'
import { reportRecords, reportResult, returnLabels, taskSteps } from './links'
import type { ReportRecord } from './results/service'

const firstTask = async (first: FixtureContext['first']) =>
  (await first<ProductionTask>('me/kzrMeWorkOrderProduction/queryByPage')).productionOrderCode

export default [
  linkFixture(productionTask)(async ({ first }) => ({ code: await firstTask(first), type: 'detail' })),
  linkFixture(taskSteps)(async ({ first }) => ({ code: await firstTask(first) })),
  linkFixture(reportResult)(async ({ first }) => {
    const productionOrderCode = await firstTask(first)
    // The task code has to be known first, since the records are looked up for that task. That way
    // the batch and `productionOrderCode` in the report belong together.
    const { id, recordId, batchNo } = await first<ReportRecord>('me/kzrMeWorkOrderOperateRecord/queryRepRecordPage', {
      productionOrderCode,
    })
    const material = { productCode: 'M-2004', productName: '控制面板总成', num1: 40, num2: 160 }
    const reportHead = { reporter: '陈立群', reportTime: '2026-01-05 10:00:00', isChecked: '0' }
    return { report: { ...reportHead, productionOrderCode, materials: [material], batches: [{ id, recordId, batchNo }] } }
  }),
  linkFixture(reportRecords)(async ({ first }) => ({ code: await firstTask(first) })),
  linkFixture(returnLabels)(async ({ first }) => ({ code: await firstTask(first) })),
]
