import { isSameInAnyOrder } from '@/kit/news'
import type { Mould, RepairFile, RepairHandling, RepairOrder, RepairRequest } from '../records'

export type RequestDraft = RepairRequest & { faultFileList: RepairFile[] }
export type HandlingDraft = RepairHandling & { repairFileList: RepairFile[] }

const noRequest: RepairRequest = {
  moldId: '',
  moldNo: '',
  moldCode: '',
  moldTypeCode: '',
  moldTypeCodeStr: '',
  moldName: '',
  faultId: '',
  faultName: '',
  faultDesc: '',
  emergencyLevel: '',
  emergencyLevelStr: '',
  applyRepairUser: '',
  applyRepairUserStr: '',
  applyRepairTime: '',
  materialProperties: '',
  materialPropertiesStr: '',
}
const noHandling: RepairHandling = {
  repairFaultId: '',
  repairFaultName: '',
  repairReasonAnalysis: '',
  repairMeasure: '',
  repairTime: '',
}

/** What is chosen by its code, which some services send as a number. */
const codes: string[] = ['emergencyLevel', 'repairResult'] satisfies (keyof RepairOrder)[]
/** The fields of a form, as far as the order has them. */
const filled = <Form extends object>(empty: Form, order: object): Form =>
  Object.fromEntries(
    Object.entries(empty).map(([name, value]) => {
      const known = (order as Record<string, unknown>)[name] ?? value
      return [name, codes.includes(name) ? String(known) : known]
    }),
  ) as Form

/** Where a file lay on somebody's phone is nobody else's business; old records still hold it, with a ticket in it. */
const sendable = (files: RepairFile[] | null | undefined): RepairFile[] =>
  (files ?? []).map(file => ({ ...file, tempFilePath: undefined }))

/** What is entered of a request. */
export const requestOf = (order: Partial<RepairOrder> = {}): RequestDraft => ({
  ...filled(noRequest, order),
  faultFileList: sendable(order.faultFileList),
})

/** What a request takes over of the mould that it is about. */
export const requestedMould = (mould: Mould) => ({
  moldId: mould.id,
  moldName: mould.moldName ?? '',
  moldNo: mould.moldNo ?? '',
  moldCode: mould.moldCode ?? '',
  moldTypeCode: mould.moldTypeCode ?? '',
  moldTypeCodeStr: mould.moldTypeCodeStr ?? '',
  materialProperties: mould.materialProperties ?? '',
  materialPropertiesStr: mould.materialPropertiesStr ?? '',
})

/**
 * What is entered of a repair. `withResult`: the edition asks how it ended. `begins`: as long as nobody has found another fault, it is
 * the reported one.
 */
export function handlingOf(
  order: Partial<RepairOrder>,
  { withResult, begins }: { withResult: boolean; begins: boolean },
): HandlingDraft {
  const handling = filled(withResult ? { ...noHandling, repairResult: '' } : noHandling, order)
  if (begins && !handling.repairFaultId)
    Object.assign(handling, { repairFaultId: order.faultId ?? '', repairFaultName: order.faultName ?? '' })
  return { ...handling, repairFileList: sendable(order.repairFileList) }
}

/** Services add to what they know of a file, which keeps its path, and name in their own words what was chosen by its code. */
const comparable = (entered: object) =>
  Object.entries(entered)
    .filter(([name]) => !name.endsWith('Str'))
    .map(([name, value]) => [name, Array.isArray(value) ? (value as RepairFile[]).map(({ filePath }) => filePath) : value])
/** Whether an order has what was entered. */
export const isEntered = <Draft extends RequestDraft | HandlingDraft>(draft: Draft, now: Draft) =>
  isSameInAnyOrder(comparable(draft), comparable(now))

/** Whether somebody has begun to say what was done. */
export const isHandled = ({ repairFileList, ...order }: Partial<RepairOrder>) =>
  !!repairFileList?.length || Object.values(filled(noHandling, order)).some(Boolean)
