import type { RepairRecord, WorkRecord } from '../records'
import type { EquipmentService } from '../service'
import type { OrderKind } from './orderKinds'

/** What was done on a device: its kind and the number of its order. */
export interface RecordAsked {
  kind: OrderKind
  code: string
}

interface WorkFound {
  items?: WorkRecord['items'] | null
  files?: WorkRecord['files'] | null
}
const workOf = ({ items, files }: WorkFound): WorkRecord => ({ items: items ?? [], files: files ?? [] })

export async function readRecord(
  service: EquipmentService,
  { kind, code }: RecordAsked,
): Promise<{ work?: WorkRecord; repair?: RepairRecord } | undefined> {
  if (kind === '1') {
    const { data } = await service.getCheck({ checkOrderNo: code })
    return data ? { work: workOf({ items: data.checkDetailList, files: data.deviceFileList }) } : undefined
  }
  if (kind === '2') {
    const found = (await service.getUpkeep({ upkeepOrderNo: code })).data?.[0]
    return found && { work: workOf({ items: found.details, files: found.deviceFileList }) }
  }
  const repair = (await service.getRepair({ repairOrderNo: code })).data?.[0]
  return repair && { repair }
}
