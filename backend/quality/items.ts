/*
 * Supplies the check items of inspections, from creation to evaluation. Items start from templates
 * with unjudged samples, which are then filled in place, so callers that share an item see its new
 * results. Verdicts and counts of an item are not stored: they are derived from its samples each
 * time a view or the figures are requested. Defects are created apart from the items, and samples
 * refer to them by id.
 */
import type { Ids } from '../ids'

/** Types of checks, in the order of the item groups of a task. */
export const checkTypes = [
  { dictCode: '1', dictName: '外观', group: 'exteriorList' },
  { dictCode: '2', dictName: '材质', group: 'materialList' },
  { dictCode: '3', dictName: '性能', group: 'perforList' },
  { dictCode: '4', dictName: '其他', group: 'otherList' },
  { dictCode: '5', dictName: '尺寸', group: 'sizeList' },
]

/** Defects by check type. Levels: "1" severe, "2" general, "3" slight. */
const defectRows: [checkoutType: string, name: string, level: string][] = [
  ['1', '表面划伤', '2'],
  ['1', '锈蚀', '1'],
  ['1', '标识不清', '3'],
  ['2', '硬度不足', '1'],
  ['3', '绝缘不良', '1'],
  ['3', '噪声超标', '2'],
  ['4', '包装破损', '3'],
  ['5', '尺寸超差', '2'],
  ['5', '平面度超差', '2'],
]
export const levelNames: Record<string, string> = { 1: '严重(CR)', 2: '一般(MA)', 3: '轻微(MI)' }

/** Creates the defects. Each scenario has the same defects, with ids of its own. */
export function createDefects({ newId }: Ids) {
  // Five scenarios with nine defects each give 45 entries. Codes restart at QX001 in each
  // scenario, so only the id identifies a defect across scenarios.
  const all = ['1', '2', '3', '4', '5'].flatMap(businessScenario =>
    defectRows.map(([checkoutType, defectName, defectLevel], index) => ({
      id: newId('qualityDefect'),
      businessScenario,
      checkoutType,
      checkoutTypeStr: checkTypes.find(({ dictCode }) => dictCode === checkoutType)!.dictName,
      defectCode: `QX${String(index + 1).padStart(3, '0')}`,
      defectName,
      defectLevel,
      defectLevelStr: levelNames[defectLevel],
    })),
  )
  return {
    // Scenarios are stored as text, so the conversion lets both 1 and "1" match.
    of: (scenario: string | number) => all.filter(defect => defect.businessScenario === String(scenario)),
    byId: (id?: string) => all.find(defect => defect.id === id),
  }
}
export type Defects = ReturnType<typeof createDefects>

export interface Sample {
  id: string
  /**
   * Kept as text, so that trailing zeros such as in "25.000" survive.
   */
  checkoutValue: string
  /** "0" not judged, "1" OK, "2" NG. */
  checkoutResult: string
  updateUser: string
  /**
   * Id of a defect from `createDefects`, through which the figures find the level of a bad sample.
   */
  qualityDefectId: string
  qualityDefectIdStr: string
}

export interface Item {
  id: string
  taskCheckoutId: string
  checkType: string
  checkDetail: string
  /** "1" if the item is judged by eye, without a value. */
  checkNature: string
  /**
   * Null means that there is no limit on this side, while 0 is a real limit.
   */
  standardValueStart: number | null
  standardValueEnd: number | null
  /**
   * Number of decimals with which measured values are written. Null counts as 0.
   */
  unitMeasure: number | null
  unitName: string
  /** Target value, and the sides of it on which there are limits, such as "+-". */
  standardValue?: number
  standardValueSymbol?: string
  /** "1" if the values can be analysed. */
  isCpk?: string
  taskItemResultList: Sample[]
  /** Files of the item, in addition to those of the task. */
  files?: object[]
}

type Target = Pick<Item, 'standardValue' | 'standardValueSymbol' | 'isCpk'>
type Template = Partial<Pick<Item, 'standardValueStart' | 'standardValueEnd' | 'unitMeasure' | 'unitName' | 'checkNature'>> &
  Target
const analysedTarget = (standardValueSymbol: string, standardValue?: number): Target => ({
  standardValue,
  standardValueSymbol,
  isCpk: '1',
})
const templates: [checkType: string, checkDetail: string, samples: number, more: Template][] = [
  ['1', '表面无划痕、无锈蚀', 3, { checkNature: '1' }],
  ['1', '标识清晰，与图纸一致', 2, { checkNature: '1' }],
  [
    '5',
    '外径',
    5,
    { standardValueStart: 24.98, standardValueEnd: 25.02, unitMeasure: 3, unitName: 'mm', ...analysedTarget('+-', 25) },
  ],
  [
    '5',
    '平面度',
    3,
    { standardValueStart: 0, standardValueEnd: 0.05, unitMeasure: 2, unitName: 'mm', ...analysedTarget('++', 0) },
  ],
  ['3', '绝缘电阻', 2, { standardValueStart: 100, unitName: 'MΩ', ...analysedTarget('≥') }],
  ['3', '空载噪声', 2, { standardValueEnd: 65, unitMeasure: 1, unitName: 'dB' }],
  ['4', '每箱数量', 1, {}],
]

const newSamples = ({ newId }: Ids, count: number): Sample[] =>
  Array.from({ length: count }, () => ({
    id: newId('sample'),
    checkoutValue: '',
    checkoutResult: '0',
    updateUser: '',
    qualityDefectId: '',
    qualityDefectIdStr: '',
  }))

/**
 * Creates an unjudged item. Only the fields read below are taken over; others, such as `id` or
 * `files`, are ignored.
 */
export function newItem(ids: Ids, taskCheckoutId: string, fields: Partial<Item> & { sampleCount?: number | string }): Item {
  const { checkType = '4', checkDetail = '', checkNature = '2', unitName = '' } = fields
  const { standardValueStart = null, standardValueEnd = null, unitMeasure = null } = fields
  const limits = { standardValueStart, standardValueEnd, unitMeasure }
  const { standardValue, standardValueSymbol, isCpk } = fields
  // The count may be text: "5" gives five samples. A missing, zero or non-numeric count gives one.
  const taskItemResultList = newSamples(ids, Number(fields.sampleCount) || 1)
  return {
    id: ids.newId('taskItem'),
    taskCheckoutId,
    checkType,
    checkDetail,
    checkNature,
    unitName,
    ...limits,
    standardValue,
    standardValueSymbol,
    isCpk,
    taskItemResultList,
  }
}

export const firstItems = (ids: Ids, taskCheckoutId: string) =>
  templates.map(([checkType, checkDetail, sampleCount, more]) =>
    newItem(ids, taskCheckoutId, { checkType, checkDetail, sampleCount, ...more }),
  )

/**
 * Marks the samples as OK and drops their defects, but leaves measured values as they are.
 */
export function passAll(samples: Sample[], updateUser: string) {
  for (const sample of samples)
    Object.assign(sample, { checkoutResult: '1', updateUser, qualityDefectId: '', qualityDefectIdStr: '' })
}

/**
 * Fills in the results of all samples. Measured values lie in the middle of their limits, except for one value of a bad batch.
 */
export function inspectAll(items: Item[], updateUser: string, isGood = true) {
  for (const { checkNature, taskItemResultList, standardValueStart: lower, standardValueEnd: upper, unitMeasure } of items) {
    passAll(taskItemResultList, updateUser)
    // A missing limit is replaced by the other one, and 24 stands in if both are missing. Limits
    // 24.98 and 25.02 with three decimals give "25.000", and a lower limit of 100 alone gives
    // "100". Using `??` keeps a limit of 0 in the calculation.
    const middle = ((lower ?? upper ?? 24) + (upper ?? lower ?? 24)) / 2
    if (checkNature !== '1') for (const sample of taskItemResultList) sample.checkoutValue = middle.toFixed(unitMeasure ?? 0)
  }
  // The bad value needs an upper limit to exceed. If no item has one, all samples stay OK.
  const limitedItem = items.find(({ standardValueEnd }) => standardValueEnd != null)
  if (isGood || !limitedItem) return
  const { standardValueEnd, unitMeasure, taskItemResultList } = limitedItem
  // For the first template with an upper limit, 25.02 becomes "25.040". Only the first sample is
  // changed, and it gets no defect.
  const checkoutValue = (standardValueEnd! + 0.02).toFixed(unitMeasure ?? 0)
  Object.assign(taskItemResultList[0], { checkoutResult: '2', checkoutValue })
}

const count = (samples: Sample[], result: string) => samples.filter(({ checkoutResult }) => checkoutResult === result).length

const resultNames: Record<string, string> = { 1: 'OK', 2: 'NG' }

function rangeOf({ standardValueStart: lower, standardValueEnd: upper }: Item) {
  if (lower == null && upper == null) return ''
  // Two limits give "24.98～25.02". With a single limit, a word for "at most" or "at least"
  // precedes it, and the last part picks whichever limit exists.
  return `${lower == null ? '不大于' : upper == null ? '不小于' : `${lower}～`}${upper ?? lower}`
}
function standardOf(item: Item) {
  if (item.checkNature === '1') return '目视检查，符合要求'
  // Without limits the text stays empty, rather than showing a unit alone.
  return rangeOf(item) && rangeOf(item) + item.unitName
}

/** An item with its figures. Its result is NG if any sample is NG, and OK once all samples are. */
export function itemView(item: Item) {
  const samples = item.taskItemResultList
  const sampleSucceedNum = count(samples, '1')
  const sampleFailedNum = count(samples, '2')
  // One NG sample decides the item even while others are not judged. With four of five samples OK
  // and one open, the result is "0". An item without samples counts as OK.
  const checkoutResult = sampleFailedNum ? '2' : sampleSucceedNum === samples.length ? '1' : '0'
  return {
    ...item,
    standard: standardOf(item),
    checkNatureStr: item.checkNature === '1' ? '定性' : rangeOf(item),
    taskItemResultList: samples.map(sample => ({ ...sample, checkoutResultStr: resultNames[sample.checkoutResult] ?? '' })),
    sampleCount: samples.length,
    sampleSucceedNum,
    sampleFailedNum,
    checkoutResult,
  }
}

/** Sample figures of a task or a time slot. */
export function figuresOf(items: Item[], defects: Defects) {
  const itemViews = items.map(itemView)
  // Takes the bad samples of all items together, for the counts by defect level.
  const badSamples = items.flatMap(item => item.taskItemResultList).filter(({ checkoutResult }) => checkoutResult === '2')
  const ofLevel = (level: string) =>
    badSamples.filter(sample => defects.byId(sample.qualityDefectId)?.defectLevel === level).length
  // The two sample numbers are the maximum over the items, not a sum: items with 3, 2 and 5
  // samples give 5. The level counts do add up over items, so one bad sample in each of two items
  // gives 1 nonconforming sample but up to 2 defects. The leading 0 keeps an empty list from
  // yielding -Infinity.
  return {
    penInspectionCount: itemViews.filter(({ checkoutResult }) => checkoutResult === '0').length,
    sampleNum: Math.max(0, ...itemViews.map(({ sampleCount }) => sampleCount)),
    sampleNonconformityNum: Math.max(0, ...itemViews.map(({ sampleFailedNum }) => sampleFailedNum)),
    seriousResultNum: ofLevel('1'),
    generalResultNum: ofLevel('2'),
    slightResultNum: ofLevel('3'),
  }
}

/**
 * Each group is present even when it is empty. Items whose type is not in `checkTypes` appear in
 * no group.
 */
export const groupByType = (items: Item[]) =>
  Object.fromEntries(
    checkTypes.map(({ dictCode, group }) => [group, items.filter(({ checkType }) => checkType === dictCode).map(itemView)]),
  )
