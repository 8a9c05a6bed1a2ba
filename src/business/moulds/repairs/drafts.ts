import { isSameInAnyOrder } from '@/kit/news'
import type { Mould, RepairFile, RepairHandling, RepairOrder, RepairRequest } from '../records'

export type RequestDraft = RepairRequest & { faultFileList: RepairFile[] }
export type HandlingDraft = RepairHandling & { repairFileList: RepairFile[] }

const emptyRequest: RepairRequest = {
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
const emptyHandling: RepairHandling = {
  repairFaultId: '',
  repairFaultName: '',
  repairReasonAnalysis: '',
  repairMeasure: '',
  repairTime: '',
}

/** Fields with a code, which some services send as a number. */
const codeFields: string[] = ['emergencyLevel', 'repairResult'] satisfies (keyof RepairOrder)[]
/** Returns the fields of a form with the values of an order. */
const fieldsFrom = <Form extends object>(empty: Form, order: object): Form =>
  Object.fromEntries(
    Object.entries(empty).map(([name, value]) => {
      const storedValue = (order as Record<string, unknown>)[name] ?? value
      return [name, codeFields.includes(name) ? String(storedValue) : storedValue]
    }),
  ) as Form

/** Files without their local path. Old records still have one, which contains a ticket. */
const filesToSend = (files: RepairFile[] | null | undefined): RepairFile[] =>
  (files ?? []).map(file => ({ ...file, tempFilePath: undefined }))

/** Returns the draft of a request. */
export const requestOf = (order: Partial<RepairOrder> = {}): RequestDraft => ({
  ...fieldsFrom(emptyRequest, order),
  faultFileList: filesToSend(order.faultFileList),
})

/** Fields that a request copies from its mould. */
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
 * Returns the draft of a repair. `withResult`: whether the edition records the result. `isRepairing`: whether the reported fault is
 * the default for the fault that the repairer has found.
 */
export function handlingOf(
  order: Partial<RepairOrder>,
  { withResult, isRepairing }: { withResult: boolean; isRepairing: boolean },
): HandlingDraft {
  const handling = fieldsFrom(withResult ? { ...emptyHandling, repairResult: '' } : emptyHandling, order)
  if (isRepairing && !handling.repairFaultId)
    Object.assign(handling, { repairFaultId: order.faultId ?? '', repairFaultName: order.faultName ?? '' })
  return { ...handling, repairFileList: filesToSend(order.repairFileList) }
}

/** Values to compare with a stored order. The service may add fields to files, and change the names of codes (`…Str`). */
const comparable = (draft: object) =>
  Object.entries(draft)
    .filter(([name]) => !name.endsWith('Str'))
    .map(([name, value]) => [name, Array.isArray(value) ? (value as RepairFile[]).map(({ filePath }) => filePath) : value])
/** Whether a stored order has all values of a draft. */
export const isDraftStored = <Draft extends RequestDraft | HandlingDraft>(draft: Draft, storedDraft: Draft) =>
  isSameInAnyOrder(comparable(draft), comparable(storedDraft))

/** Whether an order has any entries about its repair. */
export const hasRepair = ({ repairFileList, ...order }: Partial<RepairOrder>) =>
  !!repairFileList?.length || Object.values(fieldsFrom(emptyHandling, order)).some(Boolean)
