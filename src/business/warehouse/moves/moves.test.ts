/*
 * Checks the rules, conversions and mappings of stock moves on plain objects, without a screen or
 * a service. The helpers build a valid line, place and document, and a case spreads its own
 * changes over them, so that a failure can be traced to those changes. Rules yield the first
 * message that applies, or undefined if there is none. The editions supply rules, mappings and
 * keys, while the quantity functions write their result into the line they are given, which is why
 * every case builds a new line.
 */
import { describe, expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import { firstFailure, firstFaulty } from '@/utils/rules'
import {
  auxiliaryFromMain,
  applyAuxiliaryQuantity,
  mainFromAuxiliary,
  applyMainQuantity,
  wholeStockWarning,
} from './batchQuantities'
import { movesByBatch, movesByMaterial, movesByPlace, type StockMoveEdition } from './edition'
import { emptyMove, formOf, moveBody, type StockMove, type MoveLine } from './move'
import { withConsignee } from './rules'
import type { StockMoveMaterial } from '../service'

/**
 * The moved quantity equals the available one, so a line passes the stock limit by default and the
 * slightest increase breaks it.
 */
const line = (more: Partial<MoveLine> = {}): MoveLine => ({
  row_id: 'r',
  materialNo: 'M1',
  moveQuantity: 5,
  availableQuantity: 5,
  ...more,
})
const placeIn = (warehouseCode: string, shelfCode = '', factoryCode = 'F1') => ({
  ...emptyPlace(),
  factoryCode,
  warehouseCode,
  shelfCode,
})
/**
 * Rules for the document come first. The lines are examined only if none of those fails, so a
 * message about a line also proves that the document itself passed.
 */
const faultOf = ({ rules, lineRules }: Pick<StockMoveEdition, 'rules' | 'lineRules'>, form: StockMove) =>
  firstFailure(rules, form) ?? firstFaulty(lineRules, form.lines)?.fault
const complete: StockMove = { ...emptyMove(), out: placeIn('W1'), in: placeIn('W2'), moveDate: '2026-12-22', lines: [line()] }

// The first case spreads a whole empty move over the complete one and so clears all its preset
// fields. Places are compared by warehouse, shelf area and shelf but not by factory: W1 in F1 and
// W1 in F2 count as the same place, whereas W1 and shelf S1 of W1 differ.
test.each<[string, Partial<StockMove>, string | undefined]>([
  ['nothing at all', emptyMove(), '请选择移出厂别！'],
  ['only an out factory', { out: placeIn('') }, '请选择移出仓库/库区/库位！'],
  ['no in factory', { in: emptyPlace() }, '请选择移入厂别！'],
  ['no in warehouse', { in: placeIn('') }, '请选择移入仓库/库区/库位！'],
  ['the same warehouse in two factories', { in: placeIn('W1', '', 'F2') }, '移出/入仓库/库区/库位不能相同！'],
  ['two shelves of one warehouse', { in: placeIn('W1', 'S1') }, undefined],
  ['neither date nor lines', { moveDate: '', lines: [] }, '请选择单据日期！'],
  ['no lines', { lines: [] }, '请选择物料信息！'],
  ['a line without quantity', { lines: [line(), line({ moveQuantity: '' })] }, '移动数量不能为空！'],
  ['all there', {}, undefined],
])('one place for all lines: %s', (_, form, message) => {
  expect(faultOf(movesByMaterial, { ...complete, ...form })).toBe(message)
})

test('a submitted document may have the same source and destination, and a consignee is required after the date', () => {
  const samePlaceMove = { ...complete, in: placeIn('W1') }
  expect(firstFailure(movesByMaterial.submittedRules, samePlaceMove)).toBeUndefined()
  // The consignee rule is inserted next to the shared `dated` rule, which is found by identity. An
  // edition with its own copy of the date rule would get no consignee rule.
  const rules = withConsignee(movesByBatch.rules)
  // Both consignee and lines are missing here, so the message also proves the order of the two
  // rules.
  expect(firstFailure(rules, { ...complete, lines: [] })).toBe('请选择收货人！')
  expect(firstFailure(rules, { ...complete, consigneeId: 'u1', lines: [] })).toBe('请选择物料信息！')
})

test.each<[Partial<MoveLine>, string | undefined]>([
  [{ in: emptyPlace() }, '物料：轴承,请选择拨入工厂！ '],
  [{ in: placeIn('') }, '物料：轴承,请选择拨入仓库！ '],
  [{ moveQuantity: 0 }, '物料：轴承,移动数量不能为空或小于0！ '],
  [{ moveQuantity: '5.1' }, '物料：轴承,移动数量不可超过可用数量！ '],
  [{ moveQuantity: 500, availableQuantity: undefined }, undefined],
  [{}, undefined],
])('a place for each line: %o', (more, message) => {
  // The first line is valid and only the second one is changed, so the material name in the
  // message shows that the faulty line was found. The places of the document stay empty, because
  // these rules look at those of the lines.
  const lines = [line({ in: placeIn('W2') }), line({ in: placeIn('W2'), modelName: '轴承', ...more })]
  expect(faultOf(movesByPlace, { ...emptyMove(), moveDate: '2026-12-22', lines })).toBe(message)
})

describe('the two quantities of a batch', () => {
  // The auxiliary quantity of 1 matches no conversion of the main quantity, 5 × 2.5 = 12.5, so a
  // value that was left alone can be told from a calculated one.
  const batch = (more: Partial<MoveLine>) =>
    line({ availableQuantity: 10, auxiliaryStockQuantity: 10, coefficient: 2.5, auxiliaryMoveQuantity: 1, ...more })

  // The last column is the auxiliary quantity afterwards: 3 × 2.5 = 7.5, limited to 7 if no more
  // is in stock. Moving the whole main stock of 10 takes the whole auxiliary stock of 10, although
  // 10 × 0.1 would be 1. A `unitMeasure` of 0 does not restrict the decimals, and 1.2345 × 2.5 =
  // 3.08625 is rounded to 3.09.
  test.each<[Partial<MoveLine>, string | undefined, unknown]>([
    [{ moveQuantity: '' }, '移出数量须大于0！', 1],
    [{ moveQuantity: '11' }, '移出数量不能大于库存数量！', 1],
    [{ moveQuantity: '1.234', unitMeasure: 2 }, '移出数量不能超过2位小数！', 1],
    [{ moveQuantity: '1.2345', unitMeasure: 0 }, undefined, 3.09],
    // Number format of the services.
    [{ moveQuantity: '3.000000', unitMeasure: 2 }, undefined, 7.5],
    [{ moveQuantity: '3' }, undefined, 7.5],
    [{ moveQuantity: '3', auxiliaryStockQuantity: 7 }, undefined, 7],
    [{ moveQuantity: '10', coefficient: 0.1 }, undefined, 10],
    [{ moveQuantity: '3', coefficient: undefined }, undefined, 1],
    // Stock that the service omits sets no limit.
    [{ moveQuantity: '30', availableQuantity: undefined, auxiliaryStockQuantity: null }, undefined, 75],
    [{ moveQuantity: '3', availableQuantity: undefined }, undefined, 7.5],
    // Goods without an auxiliary unit.
    [{ moveQuantity: '3', auxiliaryStockQuantity: null }, undefined, 0],
  ])('main: %o', (more, fault, auxiliary) => {
    const movedLine = batch(more)
    expect(applyMainQuantity(movedLine)).toBe(fault)
    // After a refused entry, the other quantity must still have its initial value of 1.
    expect(movedLine.auxiliaryMoveQuantity).toBe(auxiliary)
  })

  // The last column is the main quantity afterwards. With `fixedUnit`, as text or number, it is
  // calculated by division: 7 / 0.6 gives 11.67 and 50 / 2.5 gives 20. Without it, 7 leaves the 5
  // alone, and only the whole auxiliary stock of 10 sets the main quantity to its whole stock,
  // provided that this is known.
  test.each<[Partial<MoveLine>, string | undefined, unknown]>([
    [{ auxiliaryMoveQuantity: '11' }, '移出数量（辅）不能大于库存数量（辅）！', 5],
    [{ auxiliaryMoveQuantity: '5', auxiliaryStockQuantity: null }, '移出数量（辅）不能大于库存数量（辅）！', 5],
    [{ auxiliaryMoveQuantity: '1.25', auxiliaryUnitMeasure: 1 }, '移出数量不能超过1位小数！', 5],
    [{ auxiliaryMoveQuantity: '7', fixedUnit: '1', coefficient: 0.6, unitMeasure: 2, availableQuantity: 20 }, undefined, 11.67],
    [{ auxiliaryMoveQuantity: '7', fixedUnit: 1, coefficient: 0.6, unitMeasure: 2, availableQuantity: 20 }, undefined, 11.67],
    [{ auxiliaryMoveQuantity: '7', coefficient: 0.6, availableQuantity: 20 }, undefined, 5],
    // Without a coefficient, the main quantity does not change. Above all, it must not become the whole stock.
    [{ auxiliaryMoveQuantity: '7', fixedUnit: '1', coefficient: 0 }, undefined, 5],
    [{ auxiliaryMoveQuantity: '10' }, undefined, 10],
    [{ auxiliaryMoveQuantity: '10', availableQuantity: undefined }, undefined, 5],
    [{ auxiliaryMoveQuantity: '50', fixedUnit: '1', availableQuantity: null, auxiliaryStockQuantity: undefined }, undefined, 20],
  ])('auxiliary: %o', (more, fault, main) => {
    const movedLine = batch({ moveQuantity: 5, ...more })
    expect(applyAuxiliaryQuantity(movedLine)).toBe(fault)
    expect(movedLine.moveQuantity).toBe(main)
  })

  // Only an empty string counts as cleared. Zero and undefined pass, and without auxiliary stock
  // even the empty string does.
  test.each<[Partial<MoveLine>, string | undefined]>([
    [{ auxiliaryMoveQuantity: '' }, '移动数量（辅）不能为空！'],
    [{ auxiliaryMoveQuantity: 0 }, undefined],
    [{ auxiliaryMoveQuantity: undefined }, undefined],
    [{ auxiliaryMoveQuantity: '', auxiliaryStockQuantity: null }, undefined],
  ])('both have to be entered: %o', (more, fault) => {
    expect(firstFailure(movesByBatch.lineRules, batch(more))).toBe(fault)
  })

  // Both quantities equal their stock, and the coefficient of 0 means that neither can be derived
  // from the other. Reducing one of them therefore leaves the other at the whole stock. One of the
  // two pieces corresponds to 295.5 / 2 = 147.75.
  const wholeBatch = {
    moveQuantity: 295.5,
    availableQuantity: 295.5,
    auxiliaryMoveQuantity: 2,
    auxiliaryStockQuantity: 2,
    coefficient: 0,
  }
  // Quantities are compared as numbers, so '295.500000' still counts as the whole stock and
  // appears as 295.5. With a coefficient, 290 × 0.0069 = 2.001 rounds to 2, which explains the
  // unchanged auxiliary quantity. In the last two cases 443.25 is the stock of three coils, so the
  // available 295.5 belongs to two: moving 2 is consistent, moving 1 is not.
  test.each<[Partial<MoveLine>, string | undefined]>([
    [{}, undefined],
    [{ auxiliaryMoveQuantity: '1' }, 'M1的移动数量仍为全部库存295.5'],
    [{ moveQuantity: '295.500000', auxiliaryMoveQuantity: '1' }, 'M1的移动数量仍为全部库存295.5'],
    [{ moveQuantity: '147.75' }, 'M1的移动数量（辅）仍为全部库存2'],
    [{ moveQuantity: '147.75', auxiliaryMoveQuantity: '1' }, undefined],
    // 290 of 295.5 are still 2 whole pieces: that quantity was calculated.
    [{ moveQuantity: '290', coefficient: 0.0069 }, undefined],
    [{ auxiliaryMoveQuantity: '', auxiliaryStockQuantity: undefined }, undefined],
    // One of three coils is reserved.
    [{ stockQuantity: 443.25, auxiliaryStockQuantity: 3, auxiliaryMoveQuantity: '2' }, undefined],
    [{ stockQuantity: 443.25, auxiliaryStockQuantity: 3, auxiliaryMoveQuantity: '1' }, 'M1的移动数量仍为全部库存295.5'],
  ])('warning if only one of them was reduced: %o', (more, text) => {
    expect(wholeStockWarning(line({ ...wholeBatch, ...more }), '移动数量')).toBe(text)
  })

  test('are converted in floating point, like the stored stock', () => {
    const main = (moveQuantity: number, coefficient: number, auxiliaryUnitMeasure = 2) =>
      auxiliaryFromMain(batch({ moveQuantity, coefficient, auxiliaryUnitMeasure }))
    // The halves show the effect of binary fractions. 3 × 0.335 lies just above 1.005 and becomes
    // 1.01, while 1.45 is stored just below its decimal value and becomes 1.4. Exact decimal
    // arithmetic, rounding halves up, would give 1.5.
    expect([main(3, 1.5), main(3, 0.335), main(1, 1.45, 1)]).toEqual([4.5, 1.01, 1.4])
    expect(mainFromAuxiliary(batch({ auxiliaryMoveQuantity: 7, coefficient: 0.6, unitMeasure: 2 }))).toBe(11.67)
  })
})

test('a stored document is sent with all its fields', () => {
  const places = { outFactoryCode: 'F1', outWarehouseCode: 'W1', inFactoryCode: 'F1', inWarehouseCode: 'W2' }
  const detail = { itemCode: 'M1', itemName: '轴承', itemSpec: '6204', availableQuantity: 9, moveQuantity: 4 }
  const batch = { batchNo: 'B1', auxiliaryStockQuantity: 3, auxiliaryMoveQuantity: 2, inventoryTypeCode: 'own' }
  const document = { id: '1', moveNo: 'YD1', status: 'confirmed', moveDate: '2026-12-22', consigneeId: 'u1', ...places }
  const body = (edition: Pick<StockMoveEdition, 'toLine' | 'toDetail'>, more: object) => {
    const form = formOf({ ...document, moveDetailList: [{ ...detail, ...more, id: '7' }] }, edition.toLine)
    // The round trip through JSON leaves what a request would carry: fields that are undefined
    // disappear.
    return JSON.parse(JSON.stringify(moveBody(form, form.status, edition.toDetail)))
  }
  expect(body(movesByBatch, batch)).toMatchObject({ moveNo: 'YD1', consigneeId: 'u1', status: 'confirmed', ...places })
  // The comparison covers all fields, so the detail's own `id` of 7 must not be sent back, and a
  // field lost in `toLine` or `toDetail` makes the test fail.
  expect(body(movesByBatch, batch).moveDetailList).toEqual([{ ...detail, ...batch }])
  expect(body(movesByPlace, places).moveDetailList[0]).toMatchObject({ ...detail, ...places })
  // The current stock is the limit, not the stock at the time of saving.
  expect(body(movesByPlace, { stockAvailableQuantity: 3 }).moveDetailList[0]).toMatchObject({ availableQuantity: 3 })
})

test('a scanned material gets source and destination of the document', () => {
  const scannedLine = movesByPlace.lineFrom({ materialNo: 'M1' }, { ...complete, out: placeIn('W1', 'S3') })
  expect(scannedLine).toMatchObject({ out: { warehouseCode: 'W1', shelfCode: 'S3' }, in: { warehouseCode: 'W2' } })
})

// `useMoveForm` matches stock to lines by these keys. An open level may be null or an empty string
// and must give the same key. The key for scans ignores the shelf, whereas the key for chosen
// stock distinguishes it.
test.each<[string, (stock: StockMoveMaterial) => string, Partial<StockMoveMaterial>, isSame: boolean]>([
  ['chosen at a place, which may leave levels open', movesByPlace.stockKey, { shelfAreaCode: null as never }, true],
  ['chosen at another shelf', movesByPlace.stockKey, { shelfCode: 'S3' }, false],
  ['scanned at another shelf', movesByPlace.scannedKey, { shelfCode: 'S3' }, true],
  ['another batch', movesByBatch.stockKey, { batchNo: 'B1' }, false],
  ['kept without batches', movesByBatch.stockKey, { batchNo: undefined }, true],
  ['another material without batches', movesByBatch.stockKey, { materialNo: 'M2' }, false],
])('whether stock belongs to the same line: %s', (_, keyOf, more, isSame) => {
  const listedStock = { materialNo: 'M1', warehouseCode: 'W1', shelfAreaCode: '', shelfCode: '', batchNo: '' }
  expect(keyOf({ ...listedStock, ...more }) === keyOf(listedStock)).toBe(isSame)
})
