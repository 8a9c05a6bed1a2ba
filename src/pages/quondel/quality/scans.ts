import type { InspectionKind } from '@/business/quality/kinds'
import { requestViaProduction, type ScanTarget, type WorkScans } from '@/business/quality/production/scannedWork'
import { findTask, quality } from '@/business/quality/service'

/** Finds the inspection of a code. Returns a message if there is none. */
async function read(sCanCode: string, scenario: number): Promise<ScanTarget | string> {
  const { data, msg } = await quality.checkData({ sCanCode, businessType: String(scenario) })
  const { authData, id, taskCheckoutId } = data ?? {}
  if (authData !== false && String(id) === '-1') return msg || '无权查看该数据'
  if (authData === false || !taskCheckoutId) return msg || '没有查询到数据'
  const inspection = await findTask(taskCheckoutId)
  return inspection ? { inspection } : '没有查询到数据'
}

/** Requests the final inspection of a production task, unless the task already has one. */
async function requestFinalInspection(taskCode: string) {
  const { data } = await quality.getTasks({ businessScenario: 2, taskCode, currentPage: 1, pageSize: 20 })
  if (data?.records?.length) return '该生产任务单已送至终检,请勿重复操作！'
  return requestViaProduction('无检验任务，是否送终检？', { sendType: '1', businessType: 1 })(taskCode)
}

export const scans: Partial<Record<InspectionKind, WorkScans>> = {
  fqc: { read, request: requestFinalInspection },
  ipqc: { read },
  fai: { read, request: requestViaProduction('无检验任务，是否送首件检验？', { sendType: '0' }) },
}
