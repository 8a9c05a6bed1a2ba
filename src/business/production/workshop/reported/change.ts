import { numbersToStrings } from '../../common/numbersToStrings'
import { isSet, placesOf, secondOf } from '../../common/formulas'
import { isAlike } from '@/kit/mergeForm'
import type { Rule } from '@/utils/rules'
import { decimal } from '@/utils/decimal'
import { coefficientOf, CalculatedFields } from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import type { Storage } from '../../records'
import { workersToText } from '../../common/workers'
import type { CountedRow } from '../quantities/countingRules'
import { lacksShift, workersFromText, type SharedReportFields, type SharedFieldLists } from '../report/sharedFields'
import type { ReportRecord } from './records'
import type { ProductUnits } from './service'

/** Form to correct a record. */
export interface RecordDraft {
  /** Records have two field names for the decimals of the main unit. */
  row: CountedRow & Pick<ProductUnits, 'meteringUnitMeasure'>
  sharedFields: SharedReportFields
  storage?: Storage
  remark: string
}

const figures = [
  'mainQuantity',
  'secondQuantity',
  'palletsPerNum',
  'palletsNum',
  'surplusPalletsNum',
  'modeNum',
  'modeCavity',
  'modeWeight',
] as const

/** Coefficient of a record. If no coefficient of the record or its unit gives the quantities, it is computed from them. */
function ownCoefficient({ mainQuantity, secondQuantity, coefficient }: ReportRecord, unit: ProductUnits) {
  const recordCoefficient = isSet(coefficient) ? coefficient : unit.coefficient
  const matchesQuantities = secondOf(mainQuantity, recordCoefficient, placesOf(unit.unitMeasure)) === Number(secondQuantity)
  return matchesQuantities ? recordCoefficient : coefficientOf(secondQuantity, mainQuantity) || recordCoefficient
}

/** Figures of a record, with the units of its product. */
function figuresOf(record: ReportRecord, units: ProductUnits[]): RecordDraft['row'] {
  const unit = units.find(
    ({ meteringName, unitName }) =>
      meteringName === record.mainQuantityName && (unitName || '') === (record.secondQuantityName || ''),
  )
  const { fixedUnit, unitMeasure } = numbersToStrings(unit ?? record, ['fixedUnit'])
  return {
    ...Object.fromEntries(figures.map(figure => [figure, record[figure]])),
    // The number of pallets counts as computed, so that the booked quantity stays when the pallets are corrected.
    calculatedFields: new CalculatedFields([['palletsNum', '']]),
    fixedUnit,
    unitMeasure,
    coefficient: (fixedUnit === '0' && ownCoefficient(record, unit ?? record)) || (unit ?? record).coefficient,
    mainUnitMeasure: unit?.meteringUnitMeasure ?? record.mainUnitMeasure,
    meteringUnitMeasure: (unit ?? record).meteringUnitMeasure,
  }
}

export function draftOf(record: ReportRecord, units: ProductUnits[]): RecordDraft {
  const { reportTime, shiftName, repGroupCode, repGroupName, deviceCode, deviceName, pushWarehouseCode, pushWarehouse } = record
  return {
    row: figuresOf(record, units),
    sharedFields: {
      date: reportTime ?? '',
      shift: shiftName ?? '',
      reporters: workersFromText(record),
      group: repGroupName ? { groupCode: repGroupCode ?? '', groupName: repGroupName } : undefined,
      device: deviceCode || deviceName ? { itemCode: deviceCode ?? '', itemName: deviceName } : undefined,
    },
    storage: pushWarehouseCode || pushWarehouse ? { sgCode: pushWarehouseCode ?? '', sgName: pushWarehouse } : undefined,
    remark: record.remark ?? '',
  }
}

/** Entries of a form, with the field names of records. */
const fieldsOf = ({ row, sharedFields: { date, shift, reporters, group, device }, storage, remark }: RecordDraft) => ({
  ...row,
  reportTime: date,
  shiftName: shift,
  ...workersToText(reporters),
  repGroupCode: group?.groupCode ?? '',
  repGroupName: group?.groupName ?? '',
  deviceCode: device?.itemCode ?? '',
  deviceName: device?.itemName ?? '',
  pushWarehouseCode: storage?.sgCode ?? '',
  pushWarehouse: storage?.sgName ?? '',
  remark,
})

/** A record with its form. */
export interface RecordWithForm {
  record: ReportRecord
  draft: RecordDraft
  choices: SharedFieldLists
}
/** `before`: the form as it was opened. */
export interface Changed extends Pick<RecordWithForm, 'record' | 'draft'> {
  before: RecordDraft
}

/** Changed fields of a record. All others, also those that the form does not know, stay as the service has sent them. */
function changesOf({ before, draft }: Changed): Partial<ReportRecord> {
  const previousFields: Record<string, unknown> = fieldsOf(before)
  return Object.fromEntries(Object.entries(fieldsOf(draft)).filter(([name, value]) => !isAlike(previousFields[name], value)))
}

export function changedRecord(changed: Changed) {
  const { children: _children, batchPropertyList: _properties, ...recordFields } = changed.record
  const { fixedUnit, coefficient, unitMeasure, meteringUnitMeasure } = changed.draft.row
  return {
    ...recordFields,
    fixedUnit,
    coefficient,
    unitMeasure,
    meteringUnitMeasure,
    ...changesOf(changed),
    repWorkAccountList: changed.draft.sharedFields.reporters.map(({ employeeNo }) => String(employeeNo)),
  }
}

/** Whether a record already has the changed values. Fields that the service does not return are ignored. */
export const saysAlready = (record: ReportRecord, changed: Changed) =>
  Object.entries(changesOf(changed)).every(
    ([name, value]) => !(name in record) || isAlike(record[name as keyof ReportRecord], value),
  )

const isNegative = (figure: unknown) => decimal(figure).lt(0)
export const sharedFieldRules: Rule<RecordWithForm>[] = [
  [({ draft }) => !draft.sharedFields.reporters.length, '请选择报工人'],
  [({ draft }) => !draft.sharedFields.date, '请选择报工日期'],
  [({ draft, choices }) => lacksShift(draft.sharedFields, choices), '请选择班次'],
]
export const quantityRules: Rule<RecordWithForm>[] = [
  // The quantity may be empty because the typed text was no number.
  [({ draft }) => isNull(draft.row.mainQuantity) || isNegative(draft.row.mainQuantity), '请输入正确的报工数量'],
  [({ record, draft }) => record.secondQuantityName && isNegative(draft.row.secondQuantity), '请输入正确的辅数量'],
]
