/*
 * Loads a finished order by its number and brings the differing answers of three services into one
 * shape. Checks and upkeeps become `work` with items and files, and a repair is passed on as
 * `repair`. The result is undefined if the service has no such record, while a failed request
 * rejects the promise.
 */
import type { RepairRecord, WorkRecord } from '../records'
import type { EquipmentService } from '../service'
import type { OrderKind } from './orderKinds'

/** Identifies a finished check, upkeep or repair by its kind and its order number. */
export interface RecordKey {
  kind: OrderKind
  code: string
}

interface WorkData {
  items?: WorkRecord['items'] | null
  files?: WorkRecord['files'] | null
}
/**
 * Replaces null or missing lists with empty ones, so callers can iterate over both without a
 * check.
 */
const workOf = ({ items, files }: WorkData): WorkRecord => ({ items: items ?? [], files: files ?? [] })

export async function readRecord(
  service: EquipmentService,
  { kind, code }: RecordKey,
): Promise<{ work?: WorkRecord; repair?: RepairRecord } | undefined> {
  if (kind === '1') {
    const { data } = await service.getCheck({ checkOrderNo: code })
    return data ? { work: workOf({ items: data.checkDetailList, files: data.deviceFileList }) } : undefined
  }
  if (kind === '2') {
    // This service answers with a list, of which the first entry counts. An empty list gives
    // undefined.
    const upkeepRecord = (await service.getUpkeep({ upkeepOrderNo: code })).data?.[0]
    return upkeepRecord && { work: workOf({ items: upkeepRecord.details, files: upkeepRecord.deviceFileList }) }
  }
  const repair = (await service.getRepair({ repairOrderNo: code })).data?.[0]
  return repair && { repair }
}
