import type { ProductionTask } from '@/api/production'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { validatenull } from '@/utils/tool'
import type { Quantity } from '../records'
import type { Station } from './service'

/** Form of a piecework report. */
export interface PieceForm {
  quantity: Quantity
  /** `fullName`: name and account, to tell apart workers with the same name. */
  worker?: { name: string; account: string; fullName: string }
  station?: Station
}

/** Reasons why a report is not sent. The user sees the message of the first one that applies. */
export const refusals: Rule<PieceForm & { task?: ProductionTask }>[] = [
  [({ task }) => !task, '请输入生产任务单号!'],
  [({ quantity }) => validatenull(quantity), '请填写报工数量'],
  [({ quantity }) => decimal(quantity).lte(0), '报工数量需大于0！'],
  [({ worker }) => !worker, '请选择报工人'],
]

export function pieceEntry(task: ProductionTask, { quantity, worker, station }: PieceForm) {
  const { modeName, modeNo, needNumber, orderCode, processCode, processName } = task
  const { productContent, productionEquipName, productionOrderCode, productionShift } = task
  return {
    modeName,
    modeNo,
    needNumber,
    orderCode,
    processCode,
    processName,
    productContent,
    productionEquipName,
    productionOrderCode,
    productionShift,
    repNum: decimal(quantity).toNumber(),
    // Piecework of a single worker.
    repType: 2,
    repWorkAccount: worker?.account,
    repWorkName: worker?.name,
    stationCode: station?.stationCode ?? '',
    stationName: station?.stationName ?? '',
    multiplayerFlag: 0,
  }
}
export type PieceEntry = ReturnType<typeof pieceEntry>
