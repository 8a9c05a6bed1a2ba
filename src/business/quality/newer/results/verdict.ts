import { isAlike } from '@/kit/typed'
import { decimal, storedNumber, sumOf } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import { defectLevels } from '../../kinds'
import type { ApproveFile } from '../../records'
import type { FoundDefect, InspectionResult } from '../records'
import { wholeBatch, type ResultWay } from './way'

type Amount = number | string

/** What becomes of a batch. */
export interface Split {
  /** Accepted. */
  peNum: Amount
  /** Rejected. */
  reNum: Amount
  /** Used up by the inspection. Nothing: it is not counted here. */
  sampleConsumptionNum?: Amount
}

const [severe, general, slight] = defectLevels
/** How bad a defect is: its code, and the field in which a result counts its defects. */
export const levels = [
  { ...severe, code: 'SEV', field: 'sevNum' },
  { ...general, code: 'GEN', field: 'genNum' },
  { ...slight, code: 'MIN', field: 'minNum' },
] as const
type LevelSums = Record<(typeof levels)[number]['field'], Amount>
export const levelOf = ({ defectLevel }: FoundDefect) => levels.find(({ code }) => code === defectLevel) ?? levels[2]

export type DefectLine = FoundDefect & { row_id: string }

/** What an inspector says of a whole inspection. */
export interface Verdict extends Split, LevelSums {
  inspResult: string
  handleResult: string
  handleResultDesc: string
  /** Empty: the service does not say how much there is. */
  batchNum: Amount
  sampleSize: Amount
  /** Bad samples. */
  nonConform: Amount
  remark: string
  /** Nothing: defects are only counted, by how bad they are. */
  inspDefect?: DefectLine[]
  inspList: ApproveFile[]
}

/** A quantity as a field of the form has it. */
const amountField = (stored: unknown): Amount => storedNumber(stored) ?? ''

/** How most inspections end: nothing was found. */
export const freshResult = (record: InspectionResult, way: ResultWay): InspectionResult => ({
  ...record,
  inspResult: 'OK',
  ...wholeBatch('OK', amountField(record.batchNum)),
  ...(way.countsConsumption && { sampleConsumptionNum: 0 }),
  nonConform: 0,
  sampleSize: '',
})

export function verdictOf(record: InspectionResult, way: ResultWay): Verdict {
  const { inspDefect, inspList, inspResult } = record
  const result = inspResult === 'OK' || inspResult === 'NG' ? inspResult : ''
  const batchNum = amountField(record.batchNum)
  const sampleConsumptionNum = way.countsConsumption ? amountField(record.sampleConsumptionNum) : undefined
  const split = { peNum: amountField(record.peNum), reNum: amountField(record.reNum) }
  // A service may also write 0 for what nobody has said yet.
  const isSplit = !Object.values(split).includes('') && Object.values(split).some(Boolean)
  const lines = way.countsLevels ? undefined : (inspDefect ?? []).map(defect => ({ ...defect, row_id: randomLenNum(5, true) }))
  return {
    inspResult: result,
    handleResult: record.handleResult ?? '',
    handleResultDesc: record.handleResultDesc ?? '',
    batchNum,
    ...(isSplit ? split : wholeBatch(result, available({ batchNum, sampleConsumptionNum }) ?? '')),
    sampleConsumptionNum,
    sampleSize: amountField(record.sampleSize),
    nonConform: amountField(record.nonConform),
    // Those of listed defects go with them.
    ...(Object.fromEntries(levels.map(({ field }) => [field, lines?.length ? 0 : amountField(record[field]) || 0])) as LevelSums),
    remark: record.remark ?? '',
    inspDefect: lines,
    inspList: (inspList ?? []) as ApproveFile[],
  }
}

/** How many defects of each level there are: as counted, or as the listed defects add up. */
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

/** What can be accepted or rejected. Nothing: nobody knows how much there is. */
export const available = ({ batchNum, sampleConsumptionNum }: Pick<Verdict, 'batchNum' | 'sampleConsumptionNum'>) =>
  batchNum === '' ? undefined : Math.max(0, decimal(batchNum).minus(decimal(sampleConsumptionNum)).toNumber())

/** What is not accepted is rejected, and the other way round. */
export function fillUp(verdict: Verdict, follows: 'peNum' | 'reNum') {
  const all = available(verdict)
  const other = verdict[follows === 'peNum' ? 'reNum' : 'peNum']
  if (all !== undefined) verdict[follows] = Math.max(0, decimal(all).minus(decimal(other)).toNumber())
}

/** Takes over a result. The batch follows it as a whole, unless somebody has said how much of it is good. */
export function judgeBatch(verdict: Verdict, inspResult: string) {
  const { peNum, reNum } = verdict
  const all = available(verdict) ?? ''
  const isWhole = ['OK', 'NG'].some(result => isAlike(wholeBatch(result, all), { peNum, reNum }))
  Object.assign(verdict, { inspResult }, isWhole && wholeBatch(inspResult, all))
}

/** The stored record with what the inspector said. */
export function sentResult(record: InspectionResult, verdict: Verdict): InspectionResult {
  const { batchNum, inspDefect, sampleConsumptionNum, handleResult, handleResultDesc, ...said } = verdict
  const isBad = said.inspResult === 'NG'
  return {
    ...record,
    ...said,
    // An empty one would be stored.
    batchNum: batchNum === '' ? undefined : batchNum,
    ...levelSums(verdict),
    // Chosen before he found that it is good after all.
    handleResult: isBad ? handleResult : '',
    handleResultDesc: isBad ? handleResultDesc : '',
    peNum: amountField(said.peNum),
    reNum: amountField(said.reNum),
    ...(sampleConsumptionNum !== undefined && { sampleConsumptionNum: amountField(sampleConsumptionNum) }),
    ...(inspDefect && { inspDefect: inspDefect.map(line => ({ ...line, row_id: undefined })) }),
  }
}
