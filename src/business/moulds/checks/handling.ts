/*
 * Turns a stored handling into a draft for the form, checks the draft, and builds the request body
 * from it. The method decides both later steps: "2" makes three more fields required, and "1"
 * reduces the body to the id and the method.
 */
import { hasValue } from '@/utils/judgeValue'
import type { PlacedRule } from '@/utils/rules'
import type { SpotCheckHandling } from '../records'
import type { HandlingBody } from '../service'

export const methods = [
  { value: '1', label: '让步使用' },
  { value: '2', label: '维修' },
]
/**
 * Compares with a string, so a numeric 2 would not count as a repair until `handlingDraft` has
 * converted it.
 */
export const isRepaired = ({ handleMethod }: Pick<SpotCheckHandling, 'handleMethod'>) => handleMethod === '2'

/** Fields that the user fills in. */
export type HandlingDraft = Required<
  Pick<
    SpotCheckHandling,
    'handleMethod' | 'repairUser' | 'repairUserStr' | 'faultType' | 'faultTypeStr' | 'urgency' | 'faultDesc'
  >
> & { faultFileList: NonNullable<SpotCheckHandling['faultFileList']> }

/**
 * Null and undefined become empty strings, so `String` never yields the text "null". The stored
 * file list is used as it is, not copied, so changing the draft's array in place changes the
 * stored one too.
 */
export const handlingDraft = (storedHandling: Partial<SpotCheckHandling> = {}): HandlingDraft => ({
  handleMethod: String(storedHandling.handleMethod ?? ''),
  repairUser: storedHandling.repairUser ?? '',
  repairUserStr: storedHandling.repairUserStr ?? '',
  faultType: storedHandling.faultType ?? '',
  faultTypeStr: storedHandling.faultTypeStr ?? '',
  urgency: String(storedHandling.urgency ?? ''),
  faultDesc: storedHandling.faultDesc ?? '',
  faultFileList: storedHandling.faultFileList ?? [],
})

type Place = 'handleMethod' | 'repairUser' | 'faultType' | 'urgency'
/**
 * Builds a rule whose test is true when the draft is at fault. With any method but "2" it is
 * false, whatever the field contains.
 */
const neededForRepair = (field: Place, message: string): PlacedRule<HandlingDraft, Place> => [
  field,
  draft => isRepaired(draft) && !hasValue(draft[field]),
  message,
]
/** Rules for submitting the handling. It can be saved without them. */
export const handlingRules: PlacedRule<HandlingDraft, Place>[] = [
  ['handleMethod', ({ handleMethod }) => !handleMethod, '请选择处理方式'],
  neededForRepair('repairUser', '请选择维修人员'),
  neededForRepair('faultType', '请选择故障类型'),
  neededForRepair('urgency', '请选择紧急程度'),
]

/** Returns the request body. For a mould that stays in use ("1"), it has no other fields. */
export function spotHandlingBody({ id, moldNo }: Pick<SpotCheckHandling, 'id' | 'moldNo'>, draft: HandlingDraft): HandlingBody {
  const { handleMethod, faultType, repairUser, urgency, faultDesc, faultFileList } = draft
  // Repair details that were entered before the user switched to "1" are left out here.
  if (handleMethod === '1') return { id, handleMethod }
  const files = faultFileList.map(({ filePath, fileName, fileSuffix }) => ({
    filePath,
    fileName,
    fileType: '1' as const,
    fileSuffix: fileSuffix || null,
    businessType: '1' as const,
  }))
  // An empty method also gets this full body, since an unfinished handling can be saved. The
  // display names `repairUserStr` and `faultTypeStr` stay behind.
  return { id, moldNo, handleMethod, faultType, repairUser, urgency, faultDesc, faultFileList: files }
}
