/*
 * Checks how reports with fixed quality classes are refused, built and filled in, without a
 * screen. `linesIn` makes the lines of products from the shared `basis`, `reportOf` puts lines
 * into a report that a test varies, and an edition then judges it by its `refusals` or turns it
 * into a `body`. The last test works on lines alone, through their handlers. Lines are changed in
 * place, so each test makes the ones it fills in.
 */
import { expect, test } from 'vitest'
import { loadOptionalList } from '@/kit/reply'
import { firstFailure } from '@/utils/rules'
import type { MaterialUnit, TaskProduct } from '../../records'
import type { ReportBasis } from '../reportBasis'
import { batchReporting, plainReporting, type FixedReport, type FixedReportEdition } from './edition'
import { lineHandlers } from './lineHandlers'
import { linesOf, rejectLine } from './lines'

/**
 * The coefficient converts a main quantity into an auxiliary one: 9 千克 × 0.3333 gives about 3 箱. 托
 * has none, so nothing can be calculated for it.
 */
const units: MaterialUnit[] = [
  { unitName: '千克' },
  { unitName: '箱', coefficient: '0.3333' },
  { unitName: '托', coefficient: null },
]
const [good, rejects] = [
  { sgCode: 'W1', sgName: '成品仓', sgType: 'good' },
  { sgCode: 'W5', sgName: '不良品仓', sgType: 'unqualified' },
]
const listed = <Entry>(...entries: Entry[]) => loadOptionalList(() => Promise.resolve(entries))
const basis: ReportBasis = {
  system: { workOrderStockIn: '1', processInputMaterial: '0' },
  materials: {},
  storages: { good: await listed(good), rejects: await listed(rejects, { ...rejects, sgCode: 'W6', sgName: '返工仓' }) },
  devices: await listed(),
  unitsOf: () => units,
  // Two places for 千克 and none for other units, so the tests can tell a limit of decimals from a
  // demand for whole numbers.
  placesOf: unit => (unit === '千克' ? 2 : 0),
}
const product = (matCode: string): TaskProduct => ({ matCode, totalNum: '12.000000', sgCode: 'W1', sgName: '成品仓' })
/**
 * Gives one array per product, with a line for each class in the order of `classes`: good,
 * downgraded, rejects.
 */
const linesIn = (edition: FixedReportEdition, ...codes: string[]) => codes.map(code => linesOf(product(code), basis, edition))

/**
 * The defaults describe a fed task reported by the user alone. `more` comes last, so it can
 * replace any of them.
 */
function reportOf(lines: FixedReport['lines'], more: Partial<FixedReport> = {}): FixedReport {
  return {
    task: { id: '1', productionOrderCode: 'T1', orderCode: 'O1', processCode: 'P1', processName: '车削' },
    basis,
    setting: {},
    isFed: true,
    fedBatches: [],
    mode: 'workOrderStockIn',
    isChecked: false,
    lines,
    ownReporter: { repWorkAccount: 'han', repWorkName: '韩雪' },
    ...more,
  }
}
/**
 * Shortens the lines to strings after `body` has merged the rejects, so one comparison covers
 * quantities, classes and warehouses.
 */
const listOf = (report: FixedReport) =>
  (plainReporting.body(report) as { list: FixedReport['lines'] }).list.map(line =>
    [line.productCode, line.itemType, line.mainQuantity, line.secondQuantity, line.pushWarehouseCode].join(' '),
  )

test('rejects are only merged within the same warehouse and product', () => {
  const [[goodLine, , reject], [, , otherReject]] = linesIn(plainReporting, 'A', 'B')
  Object.assign(goodLine, { mainQuantity: '9', secondQuantity: 3 })
  Object.assign(reject, { mainQuantity: '0.1', secondQuantity: '1' })
  Object.assign(otherReject, { mainQuantity: 3, secondQuantity: 1 })
  const secondReject = { ...rejectLine(product('A'), basis), mainQuantity: '0.2', secondQuantity: 2 }
  // Same product as the rejects before, but another warehouse, so it must stay a line of its own.
  const reworked = { ...secondReject, pushWarehouseCode: 'W6' }
  const report = reportOf([goodLine, reject, secondReject, reworked, otherReject])
  // 0.1 and 0.2 must give exactly 0.3, which fails if they are added as floating-point numbers.
  expect(listOf(report)).toEqual(['A 良品 9 3 W1', 'A 不良 0.3 3 W5', 'A 不良 0.2 2 W6', 'B 不良 3 1 W5'])
  // The entered lines do not change, since the user goes on with them after a refusal.
  expect(reject.mainQuantity).toBe('0.1')
  // Products that are inspected first keep their lines unmerged, so all five are sent.
  expect(listOf({ ...report, isChecked: true })).toHaveLength(5)
})

const twoReporters: FixedReport['reporters'] = [
  { realName: '邓伟', account: 'deng' },
  { realName: '徐静', account: 'xu' },
]

test.each<[string, FixedReportEdition, Partial<FixedReport>, [refusal: string, mend: (report: FixedReport) => unknown][]]>([
  [
    'as it comes',
    plainReporting,
    { isFed: false, reporters: [] },
    [
      ['当前任务尚未投料，不允许报工', report => (report.isFed = true)],
      ['请正确填写报工数量！', ({ lines }) => Object.assign(lines[0], { mainQuantity: 1 })],
      // Each reported line needs a warehouse.
      ['', ({ lines }) => Object.assign(lines[1], { mainQuantity: '2.345', pushWarehouse: '' })],
      ['请选择仓库！', ({ lines }) => (lines[1].pushWarehouse = '成品仓')],
      ['报工数量最多2位小数！', ({ lines }) => (lines[1].mainQuantity = '2.34')],
      ['请选择报工人', report => (report.reporters = twoReporters)],
    ],
  ],
  [
    'by batches',
    batchReporting,
    { isFed: false, reporters: [], setting: { batchNoSourceType: '1' }, fedBatches: [{ productBatchNo: 'F1' }, {}] },
    [
      ['请正确填写报工数量！', ({ lines }) => Object.assign(lines[0], { mainQuantity: '2.5' })],
      ['报工数量请输入整数！', ({ lines }) => (lines[0].mainQuantity = '2.000000')],
      ['有投料没有批次号，请先核对投料！', ({ fedBatches }) => (fedBatches[1].productBatchNo = 'F2')],
      ['投料批号+序号的，只能投一个批次', ({ fedBatches }) => (fedBatches[1].productBatchNo = 'F1')],
      ['请选择报工人', report => (report.reporters = undefined)],
    ],
  ],
  [
    'by batches with free numbers',
    batchReporting,
    { setting: { batchNoSourceType: '0' }, fedBatches: [{}, {}] },
    [['请正确填写报工数量！', ({ lines }) => Object.assign(lines[0], { mainQuantity: '2.5' })]],
  ],
])('a report %s is refused for one reason after the other', (_, edition, changes, steps) => {
  // The steps write into `fedBatches`, so the changes are cloned to keep the table as it is.
  const report = reportOf(linesIn(edition, 'A').flat(), structuredClone(changes))
  for (const [refusal, mend] of steps) {
    if (refusal) expect(firstFailure(edition.refusals, report)).toBe(refusal)
    mend(report)
  }
  expect(firstFailure(edition.refusals, report)).toBeUndefined()
})

const fedBatches = [{ productBatchNo: 'F1', feedingQuantity: 40 }]
const taskFields = { processCode: 'P1', processName: '车削', productionOrderCode: 'T1', workOrderStockIn: '1' }
/**
 * Own names are only filled in when the user reports alone. For several reporters they stay empty.
 */
const [alone, together] = [
  { repWorkAccount: 'han', repWorkName: '韩雪', multiplayerFlag: '0', repType: '1' },
  { repWorkAccount: '', repWorkName: '', multiplayerFlag: '1' },
]
test.each<[string, FixedReportEdition, Partial<FixedReport>, object]>([
  ['one worker', plainReporting, { fedBatches }, { ...alone, multiplayerRepWorkDTOS: [], supUnqualifiedNum: 0 }],
  [
    'two workers',
    plainReporting,
    { reporters: twoReporters },
    {
      ...together,
      repType: '2',
      multiplayerRepWorkDTOS: [
        { multiplayerRepWorkName: '邓伟', multiplayerRepWorkAccount: 'deng' },
        { multiplayerRepWorkName: '徐静', multiplayerRepWorkAccount: 'xu' },
      ],
    },
  ],
  [
    'one worker by batches',
    batchReporting,
    { fedBatches, setting: { batchNoSourceType: '2' } },
    {
      ...alone,
      multiplayerRepworkDTos: [],
      meBatchInfoList: [{ batch: 'F1', inputQuantity: 40 }],
      processSystem: { ...taskFields, processInputMaterial: '0', batchNoSourceType: '2' },
    },
  ],
  [
    'two workers with free numbers',
    batchReporting,
    { fedBatches, setting: { batchNoSourceType: '0' }, reporters: twoReporters },
    {
      ...together,
      repType: '1',
      multiplayerRepWorkDTOS: [],
      multiplayerRepworkDTos: [
        { multiplayerRepworkName: '邓伟', multiplayerRepworkAccount: 'deng' },
        { multiplayerRepworkName: '徐静', multiplayerRepworkAccount: 'xu' },
      ],
      meBatchInfoList: [],
    },
  ],
])('the report of %s', (_, edition, changes, expected) => {
  // Only the listed fields are compared, so the report needs no lines. Nested arrays must match in
  // length, though: with free numbers, `meBatchInfoList` has to be empty although a batch was fed.
  expect(edition.body(reportOf([], changes))).toMatchObject(expected)
})

test('the auxiliary quantity follows the main one, and the unit selected for one reject applies to all of them', () => {
  const [[goodLine, , reject]] = linesIn(plainReporting, 'A')
  const secondReject = rejectLine(product('A'), basis)
  const { typed, unit } = lineHandlers([goodLine, reject, secondReject], basis)
  // Acts like an input: the value is written first, then `typed` adjusts the rest of the line.
  const enter = (line: typeof goodLine, mainQuantity: string) => {
    line.mainQuantity = mainQuantity
    typed(line, 'mainQuantity')
    return line.secondQuantity
  }
  // 7.5 × 0.3333 = 2.49975 is rounded down to 2, and 8 × 0.3333 = 2.6664 up to 3.
  expect(enter(goodLine, '7.5')).toBe(2)
  expect(enter(goodLine, '8')).toBe(3)
  goodLine.secondQuantity = '4'
  typed(goodLine, 'secondQuantity')
  // The calculation runs one way only: a corrected auxiliary quantity leaves the main one alone.
  expect(goodLine.mainQuantity).toBe('8')
  // An emptied field becomes the number 0, in both quantities.
  expect(enter(goodLine, '')).toBe(0)
  expect(goodLine.mainQuantity).toBe(0)

  enter(reject, '3')
  enter(secondReject, '6')
  // Selected for the second reject only, but the first one must take it over too, and both lose
  // the auxiliary quantities calculated for 箱.
  unit(secondReject, units[2])
  // Without a coefficient, the auxiliary quantity stays empty.
  expect([reject, secondReject].map(line => [line.secondQuantityName, line.secondQuantity])).toEqual([
    ['托', ''],
    ['托', ''],
  ])
  // The good line is no reject, so it keeps its unit.
  expect(goodLine.secondQuantityName).toBe('箱')
})
