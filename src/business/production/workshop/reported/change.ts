import { asTexts } from '../../common/asTexts'
import { isSet, placesOf, secondOf } from '../../common/formulas'
import { isAlike } from '@/kit/typed'
import type { Rule } from '@/utils/rules'
import { decimal } from '@/utils/decimal'
import { coefficientOf, Remembered } from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import type { Storage } from '../../records'
import { joinedWorkers } from '../../common/workers'
import type { CountedRow } from '../quantities/counted'
import { lacksShift, partedWorkers, type ReportTold, type ToldChoices } from '../report/told'
import type { ReportRecord } from './records'
import type { ProductUnits } from './service'

/** What can be corrected of a record. */
export interface RecordDraft {
  /** Records call the places of the main unit by two names. */
  row: CountedRow & Pick<ProductUnits, 'meteringUnitMeasure'>
  told: ReportTold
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

/** What was measured belongs to the record alone. Where no coefficient is told that gives its quantities, they say it themselves. */
function ownCoefficient({ mainQuantity, secondQuantity, coefficient }: ReportRecord, unit: ProductUnits) {
  const told = isSet(coefficient) ? coefficient : unit.coefficient
  const isPlain = secondOf(mainQuantity, told, placesOf(unit.unitMeasure)) === Number(secondQuantity)
  return isPlain ? told : coefficientOf(secondQuantity, mainQuantity) || told
}

/** The figures of a record, with what its product says of their units. */
function figuresOf(record: ReportRecord, units: ProductUnits[]): RecordDraft['row'] {
  const unit = units.find(
    ({ meteringName, unitName }) =>
      meteringName === record.mainQuantityName && (unitName || '') === (record.secondQuantityName || ''),
  )
  const { fixedUnit, unitMeasure } = asTexts(unit ?? record, ['fixedUnit'])
  return {
    ...Object.fromEntries(figures.map(figure => [figure, record[figure]])),
    // What was booked stays when somebody corrects how it lay on pallets.
    workedOut: new Remembered([['palletsNum', '']]),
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
    told: {
      date: reportTime ?? '',
      shift: shiftName ?? '',
      reporters: partedWorkers(record),
      group: repGroupName ? { groupCode: repGroupCode ?? '', groupName: repGroupName } : undefined,
      device: deviceCode || deviceName ? { itemCode: deviceCode ?? '', itemName: deviceName } : undefined,
    },
    storage: pushWarehouseCode || pushWarehouse ? { sgCode: pushWarehouseCode ?? '', sgName: pushWarehouse } : undefined,
    remark: record.remark ?? '',
  }
}

/** What the form says, as the record has it. */
const fieldsOf = ({ row, told: { date, shift, reporters, group, device }, storage, remark }: RecordDraft) => ({
  ...row,
  reportTime: date,
  shiftName: shift,
  ...joinedWorkers(reporters),
  repGroupCode: group?.groupCode ?? '',
  repGroupName: group?.groupName ?? '',
  deviceCode: device?.itemCode ?? '',
  deviceName: device?.itemName ?? '',
  pushWarehouseCode: storage?.sgCode ?? '',
  pushWarehouse: storage?.sgName ?? '',
  remark,
})

/** A form with the record to which it belongs. */
export interface Changing {
  record: ReportRecord
  draft: RecordDraft
  choices: ToldChoices
}
/** `before`: the form as it was opened. */
export interface Changed extends Pick<Changing, 'record' | 'draft'> {
  before: RecordDraft
}

/** What somebody has changed. A form knows less of a record than there is: all else stays as it came. */
function changesOf({ before, draft }: Changed): Partial<ReportRecord> {
  const known: Record<string, unknown> = fieldsOf(before)
  return Object.fromEntries(Object.entries(fieldsOf(draft)).filter(([name, value]) => !isAlike(known[name], value)))
}

export function changedRecord(changed: Changed) {
  const { children: _children, batchPropertyList: _properties, ...kept } = changed.record
  const { fixedUnit, coefficient, unitMeasure, meteringUnitMeasure } = changed.draft.row
  return {
    ...kept,
    fixedUnit,
    coefficient,
    unitMeasure,
    meteringUnitMeasure,
    ...changesOf(changed),
    repWorkAccountList: changed.draft.told.reporters.map(({ employeeNo }) => String(employeeNo)),
  }
}

/** Whether a record already says what was changed. What the service does not tell of a record is left out. */
export const saysAlready = (record: ReportRecord, changed: Changed) =>
  Object.entries(changesOf(changed)).every(
    ([name, value]) => !(name in record) || isAlike(record[name as keyof ReportRecord], value),
  )

const isNegative = (figure: unknown) => decimal(figure).lt(0)
export const toldRules: Rule<Changing>[] = [
  [({ draft }) => !draft.told.reporters.length, '请选择报工人'],
  [({ draft }) => !draft.told.date, '请选择报工日期'],
  [({ draft, choices }) => lacksShift(draft.told, choices), '请选择班次'],
]
export const quantityRules: Rule<Changing>[] = [
  // It may have been emptied because nobody could read what was typed.
  [({ draft }) => isNull(draft.row.mainQuantity) || isNegative(draft.row.mainQuantity), '请输入正确的报工数量'],
  [({ record, draft }) => record.secondQuantityName && isNegative(draft.row.secondQuantity), '请输入正确的辅数量'],
]
