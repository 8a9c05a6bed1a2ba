/*
 * Turns a stored record into form data and the form data back into a request body. entryOf decides
 * which stored values the form shows, and `rules` describes which entries are refused. recordBody
 * converts the quantities to numbers, where an empty one would become 0, so the rules have to be
 * checked before it is used.
 */
import { parseTime } from '@/utils/dates'
import { storedNumber } from '@/utils/decimal'
import { isForbidden } from '@/utils/formValidate'
import { hasValue } from '@/utils/judgeValue'
import type { Rule } from '@/utils/rules'
import type { CheckRecord, RecordFile } from '../records'
import type { RecordBody } from '../service'

/** Form data for the result of a record. */
export interface RecordEntry {
  qualifiedNum: number | string
  unqualifiedNum: number | string
  checkResult: string
  checkDate: string
  remark: string
  files: RecordFile[]
}

/**
 * Form data of a record. Without a result, the quantities are empty, unless the record comes from another system and is being
 * filled in.
 */
export function entryOf(record: CheckRecord, isEdit: boolean, now: string): RecordEntry {
  const { checkResult, dataSource, checkDate, remark, files } = record
  // With a stored quantity of 5 and no result, a record from "erp" shows 5 while it is edited and
  // nothing while it is read. One from "vqlQrSource" shows nothing in both cases.
  const isFresh = !checkResult && (!isEdit || dataSource === 'vqlQrSource')
  // The stored time counts only together with a result; without one, editing starts at `now`.
  const time = checkDate ?? ''
  return {
    qualifiedNum: isFresh ? '' : (storedNumber(record.qualifiedNum) ?? ''),
    unqualifiedNum: isFresh ? '' : (storedNumber(record.unqualifiedNum) ?? ''),
    // No default for a record that is only read.
    checkResult: checkResult || (isEdit ? 'qualified' : ''),
    checkDate: checkResult ? time : isEdit ? now : '',
    remark: remark ?? '',
    files: (files ?? []).map(file => ({ ...file, filePath: file.fileUrl })),
  }
}

export const timeOf = (value: string | number | null) => parseTime(value ?? undefined)

const isAmount = (value: number | string) => {
  // The conversion drops trailing zeros, so "1.50" has one decimal place and passes, while "1.234"
  // has three and fails.
  const [, places = ''] = String(Number(value)).split('.')
  return Number(value) >= 0 && Number(value) <= 999999.99 && places.length <= 2
}

/**
 * An empty quantity needs its own rule, because it converts to 0 and would pass as an amount.
 */
const amountRules = (field: 'qualifiedNum' | 'unqualifiedNum', missing: string): Rule<RecordEntry>[] => [
  [entry => !hasValue(entry[field]), missing],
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

/** Request body for a record. */
export const recordBody = (record: CheckRecord, entry: RecordEntry): RecordBody => ({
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
