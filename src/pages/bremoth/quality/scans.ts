/*
 * Defines how scanned codes are read for three kinds of inspection, and how `ipqc` and `fai` can
 * request a missing one. For a patrol, the task is looked up before the user is asked.
 */
import { reportedError } from '@/api/request'
import type { InspectionKind } from '@/business/quality/kinds'
import { findProductionTask } from '@/api/production'
import { readWorkCode, requestViaProduction, type WorkScans } from '@/business/quality/production/scannedWork'
import { quality } from '@/business/quality/service'

async function addPatrol(productionOrderCode: string) {
  const reply = await quality.addPatrol({ productionOrderCode })
  // An empty message also counts as success.
  if (reply.msg && reply.msg !== '创建成功') throw reportedError(reply.msg)
  return reply
}

async function requestPatrol(taskCode: string) {
  const task = await findProductionTask(taskCode)
  // The status may be a number or text, so both forms of 3 match.
  if (String(task?.productionStatus) === '3') return '此生产任务已关闭'
  return { question: '无检验任务，是否申请巡检？', send: () => addPatrol(taskCode) }
}

export const scans: Partial<Record<InspectionKind, WorkScans>> = {
  fqc: { read: readWorkCode },
  ipqc: { read: readWorkCode, request: requestPatrol },
  fai: {
    read: readWorkCode,
    request: requestViaProduction('无检验任务，是否送首件检验？', { sendType: '0' }),
  },
}
