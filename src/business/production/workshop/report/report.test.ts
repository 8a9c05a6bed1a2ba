/*
 * Follows a report from the basis of its task to the request body: lines for each quality class,
 * totals, rules that refuse it, and the coefficient shared between classes. `basisOf` and
 * `reportOf` supply a task with two products and three classes. `reportOf` writes entries straight
 * into the lines without recalculating, so a test can combine figures that do not match. Only the
 * test of the missing coefficient edits lines through `useReportGroups`.
 */
import { describe, expect, it, test } from 'vitest'
import type { Reply } from '@/kit/reply'
import { firstFailure } from '@/utils/rules'
import type { TaskReportBasis } from './taskReportBasis'
import { commitItems, reportBody, type TaskReport } from './body'
import { cavitiesOf, classLabel, reportGroup, type ReportLine } from './lines'
import type { OutputClass, OutputMaterial } from './records'
import { reportRules } from './rules'
import type { SharedFieldLists } from './sharedFields'
import { reportTotals } from './totals'
import { useReportGroups } from './useReportGroups'

/**
 * `typeDesc` defaults to the basic description, the case in which `classLabel` must not repeat the
 * name.
 */
const inClass = (basicTypeCode: string, basicTypeDesc: string, typeDesc = basicTypeDesc): OutputClass => ({
  basicTypeCode,
  basicTypeDesc,
  typeCode: basicTypeCode + typeDesc.length,
  typeDesc,
  sgCode: `W${basicTypeCode}`,
  sgName: `${basicTypeDesc}仓`,
})
/**
 * The codes are deliberately out of sequence, so the tests notice if lines were sorted instead of
 * keeping this order. The empty description of the last class must not leave a trailing "-" in its
 * label.
 */
const classes = [inClass('1', '良品'), inClass('3', '不良', '划伤'), inClass('2', '降级', '')]
/**
 * Its 10 open pieces and the 5 of `screw` make 15, the limit in the test of `overProduction`. The
 * pallet size 40 differs from the 12 of the task, which shows where a line took its size from.
 */
const panel: OutputMaterial = {
  matCode: 'M1',
  matName: '面板',
  mainUnitName: '件',
  unitName: '箱',
  fixedUnit: '0',
  coefficient: 0.5,
  palletsPerNum: 40,
  batchNo: 'B1',
  totalNum: 10,
}
const screw: OutputMaterial = { matCode: 'M2', matName: '螺钉', mainUnitName: '件', totalNum: 5 }

/**
 * `more` replaces whole fields: given `switches` or `choices` are not merged with the defaults.
 * The cast allows a basis with only the fields that the tests need.
 */
function basisOf(more: Partial<TaskReportBasis<object>> = {}) {
  return {
    task: { productionOrderCode: 'SC1#10', orderCode: 'SC1', processCode: 'P10', cartonNum: 12 },
    switches: {},
    settings: {},
    materials: [panel, screw],
    classesOf: () => classes,
    modeCavity: 4,
    isDeviceFixed: false,
    choices: { shifts: { data: [{ shiftName: '早班' }] } },
    ...more,
  } as TaskReportBasis<object>
}

/** Report with the given entries in the lines of each product. */
function reportOf(
  entries: Partial<ReportLine>[][],
  more: Partial<TaskReport<object>> = {},
  isChecked = false,
): TaskReport<object> {
  // The groups must come from the same basis that the report contains, so a basis in `more` is
  // used here already.
  const basis = more.basis ?? basisOf()
  const groups = basis.materials.map(material => reportGroup(material, basis, isChecked))
  // Entries are matched by position: first the product, then its quality class. Lines without an
  // entry stay empty.
  entries.forEach((lines, at) => lines.forEach((line, place) => Object.assign(groups[at].lines[place], line)))
  const reporters = [{ employeeNo: '7', name: '韩雪' }]
  // The device has no name on purpose; the body must then send an empty one.
  const head = { isChecked, isForEach: false, date: '2026-05-04', shift: '早班', reporters, device: { itemCode: 'D / 1' } }
  // A `head` in `more` replaces this one completely, which is why the cases below spread the
  // default head.
  return { basis, head, ownFields: {}, groups, isFed: true, ...more }
}

describe('the lines of a product', () => {
  it('are one for each class, named after it, in the warehouse for it', () => {
    const { lines } = reportGroup(panel, basisOf(), false)
    expect(lines.map(({ label, sgCode, palletsPerNum }) => [label, sgCode, palletsPerNum])).toEqual([
      ['良品', 'W1', 40],
      ['不良-划伤', 'W3', 40],
      ['降级', 'W2', 40],
    ])
    // A missing basic description is dropped, together with the "-".
    expect(classLabel({ basicTypeDesc: null as unknown as string, typeDesc: '划伤' })).toBe('划伤')
  })

  it('are a single one before an inspection, and lie on the pallets of the task', () => {
    // Since pallets count here, the size is the 12 of the task and not the 40 of the product.
    const { lines } = reportGroup(panel, basisOf({ switches: { repPallets: '2' } }), true)
    expect(lines).toMatchObject([{ label: '报工', quality: undefined, palletsPerNum: 12, modeCavity: 4, mainQuantity: '' }])
  })

  it('begin with the quantity that a product always has', () => {
    const basis = basisOf({ settings: { controlFixedQuantity: '1' } })
    // The text '8.000000' becomes the number 8, and the coefficient 0.5 gives 4. Only the line of
    // good products is filled.
    const { lines } = reportGroup({ ...panel, repFixNum: '8.000000' }, basis, false)
    expect(lines.map(({ mainQuantity, secondQuantity }) => [mainQuantity, secondQuantity])).toEqual([
      [8, 4],
      ['', ''],
      ['', ''],
    ])
  })

  test('the mould of the task counts before that of its device', () => {
    // 0 cavities count as unknown, so the device is asked next. Its value is returned unchanged,
    // here as text.
    expect([cavitiesOf({ modeCavity: 2 }, { modeCavity: 4 }), cavitiesOf({ modeCavity: 0 }, { modeCavity: '4' })]).toEqual([
      2,
      '4',
    ])
    expect(cavitiesOf(null, {})).toBe(0)
  })
})

test('good products and rejects are added up separately, and exactly', () => {
  const report = reportOf([
    [{ mainQuantity: 0.1, secondQuantity: 5 }, { mainQuantity: 2 }, { mainQuantity: 1 }],
    [{ mainQuantity: '0.2' }],
  ])
  // 0.1 + 0.2 is not exactly 0.3 in floating point, so plain addition would fail here. The 1 of
  // the third class is in neither partial sum, but it is in the total: 0.3 + 2 + 1 = 3.3.
  const totals = { repNum: 0.3, supRepNum: 5, unqualifiedNum: 2, supUnqualifiedNum: 0, totalRepNum: 3.3 }
  expect(reportTotals(report.groups)).toEqual(totals)
  // Lines before an inspection have no quality class, and their whole quantity counts as good.
  const { groups } = reportOf([[{ mainQuantity: 6 }], [{ mainQuantity: 1 }]], {}, true)
  expect(reportTotals(groups)).toMatchObject({ repNum: 7, unqualifiedNum: 0, totalRepNum: 7 })
})

describe('a report is refused', () => {
  const good = { mainQuantity: 4, secondQuantity: 2 }
  const head = reportOf([]).head
  const moulds = basisOf({ switches: { repMode: '1' } })
  const strict = basisOf({ switches: { overProduction: '0' } })
  // One piece is 0.02 boxes, and boxes are whole: 20 pieces are 0.4 boxes, so 0 is a correct
  // entry, while 500 pieces need 10.
  const box = { ...panel, coefficient: '0.02', fixedUnit: '1', unitMeasure: '0' }
  const boxes = basisOf({ materials: [box, box] })
  // Without a list of shifts there is nothing to select, so an empty shift is accepted.
  const withoutShifts = basisOf({ choices: {} as SharedFieldLists })
  // The rules run in the order in which `reportRules` defines them. If several fail, that order
  // decides which message a case gets.
  const rules = Object.values(reportRules)
  // Expected message, entries for each product, and changes to the report. `undefined` means that
  // the report is accepted.
  test.each<[string | undefined, Partial<ReportLine>[][], Partial<TaskReport<object>>?]>([
    [undefined, [[good]]],
    ['当前任务尚未投料，不允许报工！', [[good]], { isFed: false }],
    ['请填写报工数量', [[]]],
    ['请填写报工数量', [[good, { mainQuantity: -1 }]]],
    // The auxiliary quantity of the other product does not count.
    ['请输入正确的辅单位数量', [[{ mainQuantity: 4 }], [good]]],
    // A box has 50 pieces.
    [undefined, [[{ mainQuantity: 20, secondQuantity: 0 }]], { basis: boxes }],
    [undefined, [[{ mainQuantity: 500, secondQuantity: 10 }], [{ mainQuantity: 20, secondQuantity: 0 }]], { basis: boxes }],
    ['请输入正确的辅单位数量', [[{ mainQuantity: 20 }]], { basis: boxes }],
    ['请输入正确的辅单位数量', [[{ mainQuantity: 500, secondQuantity: 0 }]], { basis: boxes }],
    ['面板：系数需大于0', [[{ ...good, coefficient: '' }]]],
    // A coefficient without a quantity does not matter.
    [undefined, [[good, { coefficient: 0 }]]],
    ['面板：请填写模重', [[good]], { basis: moulds }],
    [undefined, [[{ ...good, coefficient: 0, modeWeight: 2 }]], { basis: moulds }],
    [undefined, [[{ mainQuantity: 15, secondQuantity: 1 }]], { basis: strict }],
    ['报工数量不能大于待报工数量', [[{ mainQuantity: 15.5, secondQuantity: 1 }]], { basis: strict }],
    ['请选择报工日期！', [[good]], { head: { ...head, date: '' } }],
    ['请选择班次！', [[good]], { head: { ...head, shift: '' } }],
    [undefined, [[good]], { head: { ...head, shift: '' }, basis: withoutShifts }],
    ['请选择报工人', [[good]], { head: { ...head, reporters: [] } }],
  ])('%s', (message, entries, more) => {
    expect(firstFailure(rules, reportOf(entries, more))).toBe(message)
  })
})

test('a missing coefficient is typed for one quality class and corrected there, and applies to the others', () => {
  // `shareCoefficient` only copies if the product itself has no coefficient, hence the `null`.
  const basis = basisOf({ materials: [{ ...panel, coefficient: null }] })
  const { head } = reportOf([], { basis })
  const { groups, begin, applyDraft } = useReportGroups({ data: { ...basis, head } } as Reply<TaskReportBasis<object>>)
  // Creates the groups from the data, so it must run before they are read.
  begin()
  const [group] = groups.value
  const [good, scratched, lesser] = group.lines
  // Written directly into the line, so the 2 is not marked as calculated and counts as typed. The
  // third line gets only a main quantity, and its auxiliary one may follow: 3 × 21 = 63.
  Object.assign(scratched, { mainQuantity: 1, secondQuantity: 2 })
  lesser.mainQuantity = 3
  const figures = () => group.lines.map(line => [line.coefficient, line.secondQuantity])
  const type = (coefficient: number) => {
    applyDraft(group, good, { ...good, mainQuantity: 10, coefficient, secondQuantity: 10 * coefficient })
    return figures()
  }
  // The auxiliary quantity of the second line was typed.
  expect(type(21)).toEqual([210, 2, 63].map(quantity => [21, quantity]))
  // The correction reaches the other lines because they remember whose coefficient they copied. A
  // line with its own would be skipped.
  expect(type(2.1)).toEqual([21, 2, 6.3].map(quantity => [2.1, quantity]))
  expect(firstFailure([reportRules.products], { ...reportOf([], { basis }), groups: groups.value })).toBeUndefined()

  // A quality class can have its own coefficient.
  applyDraft(group, scratched, { ...scratched, coefficient: 2 })
  // The second line now has its own coefficient, so the next correction to 2.2 passes it by, while
  // the third line follows with 3 × 2.2 = 6.6.
  const [copied, separate] = [
    [2.1, 21],
    [2, 2],
  ]
  expect(figures()).toEqual([copied, separate, [2.1, 6.3]])
  expect(type(2.2)).toEqual([[2.2, 22], separate, [2.2, 6.6]])
})

test('all quality classes are sent, each with the coefficient of its quantity', () => {
  const report = reportOf([
    [
      { mainQuantity: 3, secondQuantity: 2 },
      { mainQuantity: 1, coefficient: 0.7, sgCode: 'W9' },
    ],
  ])
  // Only the first product has its own worker. Its lines name that worker, while the head of the
  // body keeps the reporter "7".
  report.groups[0].worker = { employeeNo: '8', name: '邓伟' }
  const body = reportBody(report, { report: { equipMode: '1' }, lines: { productionUnitCode: 'L1' } })
  const device = { deviceCode: 'D / 1', deviceName: '' }
  expect(body).toMatchObject({ ...device, equipMode: '1', totalRepNum: 4, repWorkAccount: '7', repTime: 8, cartonNum: 12 })
  // Two products with three classes each; lines without a quantity are sent too.
  expect(body.list).toHaveLength(6)
  // The last two classes of the first product and the first class of the second. `repTime` is the
  // date here, but a number in the head of the body.
  expect(body.list.slice(1, 4)).toMatchObject([
    {
      ...device,
      repTime: '2026-05-04',
      productionUnitCode: 'L1',
      itemType: '不良-划伤',
      stockType: '3',
      mainQuantity: 1,
      coefficient: 0.7,
      pushWarehouseCode: 'W9',
      proBatchNo: 'B1',
      repWorkAccount: '8',
      repWorkName: '邓伟',
    },
    { itemType: '降级', mainQuantity: '' },
    { productCode: 'M2', itemType: '良品' },
  ])
  // Without a worker in the group, the field is left out and not sent empty.
  expect(body.list[3]).not.toHaveProperty('repWorkAccount')
  // Each product carries the sums of the whole report, 3 + 1 = 4 and 2, although nothing was
  // entered for the second one.
  expect(commitItems(report)).toMatchObject([
    { productCode: 'M1', repNum: 4, repSubNum: 2 },
    { productCode: 'M2', repNum: 4, repSubNum: 2 },
  ])
})
