/*
 * Turns a stored record into the values of the form, holds the rules for them and turns them back
 * into what is saved. `entryOf` fills the form, `rules` must pass before saving, and `sentRecord`
 * joins the entry to the ids and codes of the record. Quantities may be text until `sentRecord`
 * makes them numbers, so an empty one that slipped past the rules would be saved as 0.
 */
import { parseTime } from '@/utils/dates'
import { storedNumber } from '@/utils/decimal'
import { isForbidden } from '@/utils/formValidate'
import { isGiven } from '@/utils/judgeValue'
import type { Rule } from '@/utils/rules'
import type { CheckRecord, RecordFile } from '../records'
import type { SentRecord } from '../service'

/** What an inspector says of a record. */
export interface RecordEntry {
  qualifiedNum: number | string
  unqualifiedNum: number | string
  checkResult: string
  checkDate: string
  remark: string
  files: RecordFile[]
}

/** What the user finds. A record without a result has no figures yet, but for those that came with it from elsewhere. */
export function entryOf(record: CheckRecord, isEdit: boolean, now: string): RecordEntry {
  const { checkResult, dataSource, checkDate, remark, files } = record
  // When only read, a record without a result shows no figures, whatever its source. When filled
  // in, only one from "vqlQrSource" starts empty; the others keep their stored figures.
  const isFresh = !checkResult && (!isEdit || dataSource === 'vqlQrSource')
  const time = checkDate ?? ''
  return {
    qualifiedNum: isFresh ? '' : (storedNumber(record.qualifiedNum) ?? ''),
    unqualifiedNum: isFresh ? '' : (storedNumber(record.unqualifiedNum) ?? ''),
    // Nobody has judged what is only read.
    checkResult: checkResult || (isEdit ? 'qualified' : ''),
    checkDate: checkResult ? time : isEdit ? now : '',
    remark: remark ?? '',
    files: (files ?? []).map(file => ({ ...file, filePath: file.fileUrl })),
  }
}

export const timeOf = (told: string | number | null) => parseTime(told ?? undefined)

const isAmount = (value: number | string) => {
  // `Number` drops zeros at the end first: "1.50" becomes "1.5" with one place and passes, while
  // "1.234" has three and fails. Text that is no number becomes NaN, which fails both comparisons.
  const [, places = ''] = String(Number(value)).split('.')
  return Number(value) >= 0 && Number(value) <= 999999.99 && places.length <= 2
}

/**
 * The first rule is needed because `isAmount` accepts an empty text, which `Number` turns into 0.
 */
const amountRules = (field: 'qualifiedNum' | 'unqualifiedNum', missing: string): Rule<RecordEntry>[] => [
  [entry => !isGiven(entry[field]), missing],
  [entry => !isAmount(entry[field]), '支持正数,最多2位小数,不超过999999.99'],
]
export const rules = {
  qualifiedNum: amountRules('qualifiedNum', '请输入合格数量'),
  unqualifiedNum: amountRules('unqualifiedNum', '请输入不合格数量'),
  remark: [
    [({ remark }) => remark.length > 200, '最多为200个字符！'],
    [({ remark }) => isForbidden('qualityNameChar', remark), '不能输入特殊字符！'],
  ] as Rule<RecordEntry>[],
}

/** The record as it goes back. */
export const sentRecord = (record: CheckRecord, entry: RecordEntry): SentRecord => ({
  checkType: record.checkType,
  dealType: record.dealType,
  checkResult: entry.checkResult,
  defectsIds: record.defectsIds,
  fileForms: entry.files.map(({ fileName, fileType, fileUrl, fileSize }) => ({ fileName, fileType, fileUrl, fileSize })),
  id: record.id,
  materialCode: record.materialCode,
  materialId: record.materialId,
  productionNo: record.productionNo,
  qualifiedNum: Number(entry.qualifiedNum),
  unqualifiedNum: Number(entry.unqualifiedNum),
  remark: entry.remark,
  checkDate: entry.checkDate,
})
