/*
 * Checks how a product's report lines are created for its quality classes, recalculated, validated
 * and turned into the request body, and how a report's use of a fed batch and its acceptance are
 * worked out. The fixtures build on each other: `task`, `material` and `basis` feed `linesOf`,
 * whose lines `reportOf` completes to a valid report. Both helpers create new lines on every call,
 * so a test may change its own, while `basis` is shared and is only varied through spread copies.
 */
import { describe, expect, it, test } from 'vitest'
import type { ProductionTask } from '@/api/production'
import { loadOptionalList } from '@/kit/reply'
import { firstFailure } from '@/utils/rules'
import type { Storage } from '../../records'
import type { ClassBasis } from './classBasis'
import { deviceModeReporting, shelfReporting, shiftReporting, type ClassReportEdition } from './edition'
import { consumedOf } from './fedAhead'
import { classLineHandlers } from './lineHandlers'
import { classLines, rejectLine } from './lines'
import { newHead, refusalsOf, reportBody, type ClassReport } from './report'
import { isAmong, sentReport } from './sentReport'

/**
 * `cartonNum` reaches `palletsPerNum` only through `lineOf` of the shift edition, because
 * `repPallets` is '0' in `basis`.
 */
const task = {
  productionOrderCode: 'SC1#10',
  orderCode: 'SC1',
  processCode: 'P10',
  processName: '下料',
  cartonNum: 12,
} as ProductionTask
/**
 * The coefficient 0.2 differs from the 0.5 of the unit '箱' in `basis`, so an expected value shows
 * which of the two a line has taken.
 */
const material = {
  matCode: 'M1',
  matName: '支架',
  batchNo: 'B1',
  orderLine: '10',
  coefficient: 0.2,
  sgCode: 'W1',
  sgName: '成品仓',
}
const good = { sgCode: 'W1', sgName: '成品仓' }
const rejects = { sgCode: 'W2', sgName: '不良品仓', sgType: 'unqualified' }
/**
 * With the default type, class and basic class are equal and the line is named '不良' alone. A type
 * of its own, such as '31' and '划伤', gives '不良-划伤'.
 */
const named = (code: string, name: string, typeCode = code, typeDesc = name) => ({
  typeCode,
  typeDesc,
  basicTypeCode: code,
  basicTypeDesc: name,
})
const listed = <Entry>(...entries: Entry[]) => loadOptionalList(() => Promise.resolve(entries))
const colours = async (more = {}) => new Map([['M1', await listed({ projectName: '颜色', ...more })]])
const basis: ClassBasis = {
  system: { processInputMaterial: '1', materialStockIn: '1', repMode: '0', repPallets: '0' },
  materials: { materialStockIn: [material] },
  storages: { good: await listed(good), rejects: await listed(rejects) },
  devices: await listed(),
  // The first entry is the main unit and the second the first auxiliary one, which is why new
  // lines start with 0.5 unless their edition sets the product's coefficient.
  unitsOf: () => [{ unitName: '件' }, { unitName: '箱', coefficient: 0.5, fixedUnit: '0' }],
  placesOf: () => 2,
  classes: [named('1', '良品'), named('3', '不良'), named('3', '不良', '31', '划伤'), named('5', '样品'), named('2', '降级')],
  properties: await colours(),
  workSteps: [],
  workers: await listed(),
  shifts: await listed({ shiftName: '早班' }),
  deviceModes: await listed(),
}
/**
 * The edition is spread into the context because `classLines` reads `lineOf` from there.
 */
const linesOf = (edition: ClassReportEdition, isChecked = false, more: Partial<ClassBasis> = {}) =>
  classLines(material, { ...basis, ...more }, { task, isChecked, ...edition })

test('a coefficient for all lines belongs to one unit', () => {
  const lines = linesOf(shelfReporting).map(line => ({ ...line, mainQuantity: 100 }))
  const rules = { ...basis.system, placesOf: basis.placesOf, isChecked: false }
  const handlers = classLineHandlers(lines, { rules })
  // No `coefficientOf` is passed, so the coefficient of the unit itself counts: 100 × 0.02 = 2.
  handlers.unit(lines[0], { unitName: '托', coefficient: 0.02 })
  // Only the four lines still in '箱' change, to 100 × 0.5 = 50. The first line is in '托' by now
  // and keeps its 2.
  handlers.coefficient(0.5, '箱')
  expect(lines.map(({ secondQuantity }) => secondQuantity)).toEqual([2, 50, 50, 50, 50])
})

describe('the lines of a product', () => {
  const places = (more: Partial<ClassBasis>) =>
    linesOf(deviceModeReporting, false, more).map(({ itemType, pushWarehouseCode }) => [itemType, pushWarehouseCode])

  it('are one for each class, in the warehouse for it', async () => {
    // Basic class '3' takes the reject warehouse. Samples, class '5', need a warehouse of type
    // 'sample' and stay without one here, whereas any other class falls back to the first good
    // warehouse.
    expect(places({})).toEqual([
      ['良品', 'W1'],
      ['不良', 'W2'],
      ['不良-划伤', 'W2'],
      ['样品', ''],
      ['降级', 'W1'],
    ])
    const sample = { sgCode: 'W3', sgType: 'sample' }
    expect(places({ storages: { good: await listed<Storage>(good, sample), rejects: await listed() } })).toContainEqual([
      '样品',
      'W3',
    ])
    // A warehouse set on the class itself comes before the default, even for rejects.
    expect(places({ classes: [{ ...named('3', '不良'), sgCode: 'W9' }] })).toEqual([['不良', 'W9']])
  })

  it('are a single one before an inspection', () => {
    // No class is applied here, so the warehouse comes from the material and not from the storage
    // lists, and the batch properties stay empty.
    expect(linesOf(shelfReporting, true)).toMatchObject([{ itemType: null, pushWarehouseCode: 'W1', batchPropertyList: [] }])
  })

  test.each([
    ['shifts', shiftReporting, { batchNo: '', coefficient: 0.5, palletsPerNum: 12 }],
    ['moulds', deviceModeReporting, { batchNo: '', coefficient: 0.5, palletsPerNum: '' }],
    ['shelves', shelfReporting, { batchNo: 'B1', coefficient: 0.2, unitWeight: 5, orderLine: '10', shelfCode: '' }],
  ])('begin with the values of their edition: %s', (_, edition, expected) => {
    // The fields of `lineOf` are applied last and win over the defaults: 12 pieces per pallet in
    // spite of the pallet switch being off, or the product's coefficient 0.2 with the unit weight
    // 1 / 0.2 = 5.
    expect(linesOf(edition)[0]).toMatchObject({ ...expected, proBatchNo: 'B1', batchPropertyList: [{ projectName: '颜色' }] })
  })

  it('get another one for rejects, with the coefficient of the first', () => {
    const [first, ...others] = linesOf(shelfReporting)
    // These values stand for what a user has entered. Only the coefficient may pass to the new
    // line, while the quantities and the shelf must start afresh.
    const lines = [{ ...first, coefficient: 0.3, mainQuantity: 7, secondQuantity: 2.1, shelfCode: 'A-01' }, ...others]
    expect(rejectLine({ material, lines }, basis, { task, ...shelfReporting })).toMatchObject({
      itemType: '不良',
      basicTypeCode: '3',
      pushWarehouseCode: 'W2',
      shelfCode: '',
      coefficient: 0.3,
      mainQuantity: 0,
      secondQuantity: '',
    })
    // Without a first line there is no current coefficient, so the product's own 0.2 remains.
    expect(rejectLine({ material, lines: [] }, basis, { task, ...shelfReporting })).toMatchObject({
      itemType: '不良',
      productCode: 'M1',
      pushWarehouseCode: 'W2',
      coefficient: 0.2,
    })
  })
})

/** A valid report. */
function reportOf(
  edition: ClassReportEdition,
  change: Partial<ClassReport> = {},
  head: Partial<ClassReport['head']> = {},
): ClassReport {
  // Quantities go only into the first two lines, 5 good ones and 2 rejects, which is enough for a
  // valid report.
  const lines = linesOf(edition)
  lines[0].mainQuantity = 5
  lines[1].mainQuantity = 2
  const reporters = [
    { employeeNo: 'E01', name: '林晓' },
    { employeeNo: 'E02', name: '周平' },
  ]
  // `change` is spread last and would replace the whole head, so single head fields are passed
  // through `head` instead.
  return {
    task,
    basis,
    mode: 'materialStockIn',
    lines,
    ownReporter: { repWorkAccount: 'own', repWorkName: '陈立' },
    isFed: true,
    head: { ...newHead(), reporters, date: '2026-12-24', shift: '早班', ...head },
    ...change,
  }
}

test('a report is refused for the first thing that is missing', async () => {
  // The order of the entries is the expected order of the checks, so a new check has to be
  // inserted at its place.
  const faults: [Partial<ClassReport>, Partial<ClassReport['head']>, string][] = [
    [{ isFed: false }, {}, '当前任务尚未投料，不允许报工'],
    [{ lines: linesOf(shiftReporting) }, {}, '请正确填写报工数量！'],
    [{ lines: reportOf(shiftReporting).lines.map(line => ({ ...line, pushWarehouse: '' })) }, {}, '请选择仓库！'],
    [{ basis: { ...basis, properties: await colours({ emptyMark: 0 }) } }, {}, '颜色: 请填写内容'],
    [{}, { reporters: [] }, '请选择报工人'],
    [{}, { date: '' }, '请选择报工日期'],
    [{}, { shift: '' }, '请选择班次'],
  ]
  const faultOf = (...given: Parameters<typeof reportOf>) => firstFailure(refusalsOf(given[0]), reportOf(...given))
  faults.forEach(([, , text], at) => {
    // Each round contains a fault together with all later ones, and the earliest must be the one
    // reported.
    const rest = faults.slice(at)
    // Reversing lets the earlier fault win when two set the same field: the lines without
    // quantities must replace those without a warehouse.
    const all = (part: 0 | 1) => Object.assign({}, ...rest.map(fault => fault[part]).reverse()) as object
    expect(faultOf(shiftReporting, all(0), all(1))).toBe(text)
  })
  expect(faultOf(shiftReporting)).toBeUndefined()
  // Date and shift are only required by editions with the 'shift' input.
  expect(faultOf(deviceModeReporting, { basis: { ...basis, shifts: await listed() } }, { date: '', shift: '' })).toBeUndefined()
  // A task with `productionType` '1' may be reported without feeding.
  expect(faultOf(shiftReporting, { isFed: false, task: { ...task, productionType: '1' } })).toBeUndefined()
  // A report by one person uses `ownReporter`, so the list of reporters may be empty.
  expect(faultOf(shiftReporting, {}, { isTogether: false, reporters: [] })).toBeUndefined()
  // A required choice without options is no fault.
  const choice = { emptyMark: 0, enumMark: 1 }
  const faultWithOptions = async (labels: { label: string; value: string }[] | null) =>
    faultOf(deviceModeReporting, { basis: { ...basis, properties: await colours({ ...choice, labels }) } })
  expect(await faultWithOptions([{ label: '灰色', value: 'GY' }])).toBe('颜色: 请填写内容')
  expect(await faultWithOptions([])).toBeUndefined()
  expect(await faultWithOptions(null)).toBeUndefined()
  // Products that go on to the next work step need no warehouse.
  const workStep = { matCode: 'M1', workStepId: 's1', workStepType: '1' }
  // The faulty lines without a warehouse are taken from the third entry above, so this line
  // depends on its position.
  expect(faultOf(shelfReporting, faults[2][0], { workStep })).toBeUndefined()
})

describe('the body of a report', () => {
  const bodyOf = (edition: ClassReportEdition, head: Partial<ClassReport['head']> = {}) =>
    reportBody(reportOf(edition, {}, head), edition, () => 1)
  const processSystem = {
    processCode: 'P10',
    processName: '下料',
    productionOrderCode: 'SC1#10',
    materialStockIn: '1',
    processInputMaterial: '1',
  }
  const together = { multiplayerFlag: 0, repWorkAccount: 'E01,E02', repWorkName: '林晓,周平' }

  it('names the shift in every line, and merges rejects', () => {
    const device = { id: '1', itemCode: 'SB1', itemName: '车床' }
    const report = reportOf(shiftReporting, {}, { device })
    // This line equals the existing rejects except for its quantity, so both merge to 2 + 11 = 13.
    // The next one differs in its colour and must stay separate.
    report.lines.push({ ...report.lines[1], mainQuantity: 11 })
    report.lines.push({ ...report.lines[1], mainQuantity: 3, batchPropertyList: [{ projectName: '颜色', projectValue: '灰' }] })
    const body = reportBody(report, shiftReporting, () => 1)
    expect(body).toMatchObject({ ...together, processSystem, repNum: 5, cartonNum: 12, reportTime: '2026-12-24' })
    expect(body.supUnqualifiedNum).toBe(0)
    // Merged rejects move to the end, and '不良-划伤' is not merged with them.
    expect(body.list.map(({ itemType, mainQuantity }) => [itemType, mainQuantity])).toEqual([
      ['良品', 5],
      ['不良-划伤', 0],
      ['样品', 0],
      ['降级', 0],
      ['不良', 13],
      ['不良', 3],
    ])
    const headFields = { shiftName: '早班', repTime: '2026-12-24', deviceCode: 'SB1', deviceName: '车床' }
    for (const line of body.list) expect(line).toMatchObject(headFields)
    // A started pallet counts in full: 13 pieces at 12 per pallet take 2 pallets.
    expect(body.list[4].palletsNum).toBe(2)
    // The flag is left out although the callback returns 1, because this edition lacks the
    // 'finalInspection' input.
    expect(body.list[0]).not.toHaveProperty('checkFQCFlag')
  })

  it('contains the device mode and the only reporter for bremoth', () => {
    const body = bodyOf(deviceModeReporting, { isTogether: false, deviceMode: { enCode: 'AUTO', fullName: '自动' } })
    expect(body).toMatchObject({ multiplayerFlag: '0', repWorkAccount: 'own', repWorkName: '陈立', operatingMode: 'AUTO' })
    expect(body).not.toHaveProperty('reportTime')
    // Without `mergeLines` all five lines are sent in the order of the classes, including those
    // with quantity 0.
    expect(body.list.map(({ mainQuantity }) => mainQuantity)).toEqual([5, 2, 0, 0, 0])
    expect(body.list[0]).toMatchObject({ checkFQCFlag: 1, remark: '' })
  })

  it('contains the work step for quondel', () => {
    const workStep = { matCode: 'M1', workStepId: 's1', workStepType: '3' }
    const body = bodyOf(shelfReporting, { workStep })
    expect(body).toMatchObject({ ...together, workStepId: 's1', workStepType: '3', reportTime: '2026-12-24' })
    expect(body.list[0]).toMatchObject({ batchNo: 'B1', orderLine: '10', shelfAreaCode: '', checkFQCFlag: 1, shiftName: '早班' })
  })
})

test.each([
  ['as much as was made', { availableQuantity: 100, auxiliaryStockQuantity: 50 }, false, [50, 25]],
  ['all of it', { availableQuantity: 100, auxiliaryStockQuantity: 50 }, true, [100, 50]],
  ['nothing of one that has no auxiliary unit', { availableQuantity: 100, auxiliaryStockQuantity: 0 }, false, [0, 25]],
])('a report uses up %s', (_, batch, isAll, [feedingQuantity, auxiliaryQuantity]) => {
  // The lines report 10 + 15 = 25 auxiliary units. Of a batch with 50 of them and 100 in the main
  // unit, that is 25 / 50 × 100 = 50. The 15 is text, as an input may deliver it, and must still
  // be added as a number.
  const [one, other] = linesOf(shelfReporting)
  const lines = [
    { ...one, secondQuantity: 10 },
    { ...other, secondQuantity: '15' },
  ]
  expect(consumedOf(batch, lines, isAll, basis)).toEqual({ feedingQuantity, auxiliaryQuantity })
  // Counting in pallets does not reduce the consumed quantity.
  const onPallets = { ...other, mainQuantity: 75, secondQuantity: 0.375, secondQuantityName: '托' }
  const unitsOf = () => [...basis.unitsOf('M1'), { unitName: '托', coefficient: 0.005 }]
  expect(consumedOf(batch, [lines[0], onPallets], isAll, { ...basis, unitsOf })).toEqual({ feedingQuantity, auxiliaryQuantity })
})

test.each([
  ['it was taken', [11, 12], true],
  ['a colleague has reported something else', [13], false],
  ['only a part of it is there', [11, 13], false],
  ['nothing was reported', [], false],
])('the records of a task tell whether a report without an answer was accepted: %s', (_, since, isTaken) => {
  const [one, other] = linesOf(shelfReporting)
  const lines = [
    { ...one, mainQuantity: '3' },
    { ...other, mainQuantity: 1 },
  ]
  // This record matches the first line but existed before the report was sent, so it must not
  // count as proof. That is what the case without new records checks.
  const before = [{ id: '10', made: 'M1 3' }]
  const now = [...before, { id: '11', made: 'M1 3' }, { id: '12', made: 'M1 1' }, { id: '13', made: 'M1 5' }]
  const currentRecords = now.filter(({ id }) => id === '10' || since.includes(Number(id)))
  expect(isAmong(sentReport(lines, false, before), currentRecords)).toBe(isTaken)
})
