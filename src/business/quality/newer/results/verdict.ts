import { isAlike } from '@/kit/mergeForm'
import { decimal, storedNumber, sumOf } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import { defectLevels } from '../../kinds'
import type { ApproveFile } from '../../records'
import type { FoundDefect, InspectionResult } from '../records'
import { wholeBatch, type VerdictFormSettings } from './formSettings'

type Amount = number | string

/** Quantities into which a batch is divided by its inspection. */
export interface Split {
  /** Accepted quantity. */
  peNum: Amount
  /** Rejected quantity. */
  reNum: Amount
  /** Quantity consumed by the inspection. Undefined if the form does not ask for it. */
  sampleConsumptionNum?: Amount
}

const [severe, general, slight] = defectLevels
/** Severity levels of defects: the code of the level, and the field of a result that counts its defects. */
export const levels = [
  { ...severe, code: 'SEV', field: 'sevNum' },
  { ...general, code: 'GEN', field: 'genNum' },
  { ...slight, code: 'MIN', field: 'minNum' },
] as const
type LevelSums = Record<(typeof levels)[number]['field'], Amount>
export const levelOf = ({ defectLevel }: FoundDefect) => levels.find(({ code }) => code === defectLevel) ?? levels[2]

export type DefectLine = FoundDefect & { row_id: string }

/** Form data for the overall result of an inspection. */
export interface Verdict extends Split, LevelSums {
  inspResult: string
  handleResult: string
  handleResultDesc: string
  /** Empty if the service does not send it. */
  batchNum: Amount
  sampleSize: Amount
  /** Number of bad samples. */
  nonConform: Amount
  remark: string
  /** List of defects. Undefined if the form only asks for their numbers by level. */
  inspDefect?: DefectLine[]
  inspList: ApproveFile[]
}

/** Stored quantity as the value of a form field. */
const amountField = (stored: unknown): Amount => storedNumber(stored) ?? ''

/** Record with the usual result: OK, with no bad samples. */
export const freshResult = (record: InspectionResult, settings: VerdictFormSettings): InspectionResult => ({
  ...record,
  inspResult: 'OK',
  ...wholeBatch('OK', amountField(record.batchNum)),
  ...(settings.countsConsumption && { sampleConsumptionNum: 0 }),
  nonConform: 0,
  sampleSize: '',
})

export function verdictOf(record: InspectionResult, settings: VerdictFormSettings): Verdict {
  const { inspDefect, inspList, inspResult } = record
  const result = inspResult === 'OK' || inspResult === 'NG' ? inspResult : ''
  const batchNum = amountField(record.batchNum)
  const sampleConsumptionNum = settings.countsConsumption ? amountField(record.sampleConsumptionNum) : undefined
  const split = { peNum: amountField(record.peNum), reNum: amountField(record.reNum) }
  // The service may also send 0 for quantities that nobody has entered yet.
  const isSplit = !Object.values(split).includes('') && Object.values(split).some(Boolean)
  const lines = settings.countsLevels
    ? undefined
    : (inspDefect ?? []).map(defect => ({ ...defect, row_id: randomLenNum(5, true) }))
  return {
    inspResult: result,
    handleResult: record.handleResult ?? '',
    handleResultDesc: record.handleResultDesc ?? '',
    batchNum,
    ...(isSplit ? split : wholeBatch(result, availableQuantity({ batchNum, sampleConsumptionNum }) ?? '')),
    sampleConsumptionNum,
    sampleSize: amountField(record.sampleSize),
    nonConform: amountField(record.nonConform),
    // If defects are listed, the numbers are calculated from the list.
    ...(Object.fromEntries(levels.map(({ field }) => [field, lines?.length ? 0 : amountField(record[field]) || 0])) as LevelSums),
    remark: record.remark ?? '',
    inspDefect: lines,
    inspList: (inspList ?? []) as ApproveFile[],
  }
}

/** Number of defects by level: as entered, or calculated from the list of defects. */
export function levelSums({ inspDefect: lines, sevNum, genNum, minNum }: Verdict): LevelSums {
  if (!lines?.length) return { sevNum, genNum, minNum }
  const sums = levels.map(level => [
    level.field,
    sumOf(
      lines.filter(line => levelOf(line) === level),
      ({ defectNum }) => defectNum,
    ),
  ])
  return Object.fromEntries(sums) as LevelSums
}

/** Quantity that can be accepted or rejected. Undefined if the batch quantity is unknown. */
export const availableQuantity = ({ batchNum, sampleConsumptionNum }: Pick<Verdict, 'batchNum' | 'sampleConsumptionNum'>) =>
  batchNum === '' ? undefined : Math.max(0, decimal(batchNum).minus(decimal(sampleConsumptionNum)).toNumber())

/** Sets the accepted or the rejected quantity to what the other one leaves of the batch. */
export function fillRemainder(verdict: Verdict, field: 'peNum' | 'reNum') {
  const all = availableQuantity(verdict)
  const other = verdict[field === 'peNum' ? 'reNum' : 'peNum']
  if (all !== undefined) verdict[field] = Math.max(0, decimal(all).minus(decimal(other)).toNumber())
}

/** Sets the result. The whole batch is accepted or rejected accordingly, unless the user has divided it. */
export function judgeBatch(verdict: Verdict, inspResult: string) {
  const { peNum, reNum } = verdict
  const all = availableQuantity(verdict) ?? ''
  const isWhole = ['OK', 'NG'].some(result => isAlike(wholeBatch(result, all), { peNum, reNum }))
  Object.assign(verdict, { inspResult }, isWhole && wholeBatch(inspResult, all))
}

/** Request body: the stored record with the form data. */
export function resultBody(record: InspectionResult, verdict: Verdict): InspectionResult {
  const { batchNum, inspDefect, sampleConsumptionNum, handleResult, handleResultDesc, ...fields } = verdict
  const isBad = fields.inspResult === 'NG'
  return {
    ...record,
    ...fields,
    // An empty string would be stored.
    batchNum: batchNum === '' ? undefined : batchNum,
    ...levelSums(verdict),
    // May be left over from an earlier NG result.
    handleResult: isBad ? handleResult : '',
    handleResultDesc: isBad ? handleResultDesc : '',
    peNum: amountField(fields.peNum),
    reNum: amountField(fields.reNum),
    ...(sampleConsumptionNum !== undefined && { sampleConsumptionNum: amountField(sampleConsumptionNum) }),
    ...(inspDefect && { inspDefect: inspDefect.map(line => ({ ...line, row_id: undefined })) }),
  }
}
