/*
 * Checks how the form data of a stock receipt is created, validated, divided among shelves and
 * turned into request bodies. The tests share one receipt line with 10 pieces expected and 4
 * already entered, and one stored batch that accounts for those 4. Most expected numbers follow
 * from these two, so changing a fixture shifts results in several tests.
 */
import { expect, test } from 'vitest'
import { fromMain, keepWeight, noteWeight } from '@/business/warehouse/live/quantities'
import type { StockInEntry, StockInLine } from '@/business/warehouse/live/service'
import { firstFailure } from '@/utils/rules'
import {
  batchDraft,
  batchEntry,
  batchRules,
  newPart,
  nextBatch,
  quantityDraft,
  quantityEntry,
  scannedDraft,
  scannedRules,
  totalOf,
  type BatchDraft,
} from './entry'

/**
 * Remaining are 10 - 4 = 6 pieces and 1 - 0.4 = 0.6 auxiliary units, which is what a new batch
 * proposes.
 */
const line: StockInLine = {
  stockInDetailId: 'D1',
  stockInId: 'R1',
  stockInNo: 'CG1',
  type: 'PURCHASE_IN',
  materialNo: 'M1',
  modelName: '螺栓',
  modelSpec: 'M8',
  materialProperties: 'OWN',
  unitMeasure: 2,
  auxiliaryUnitCode: 'XIANG',
  pendingQuantity: 10,
  auxiliarypendingQuantity: 1,
  currentQuantity: 4,
  auxiliaryCurrentQuantity: 0.4,
}
const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W1', warehouseName: '原料仓' }
const shelf = { shelfAreaCode: 'A', shelfAreaName: 'A区', shelfCode: 'A-01', shelfName: '01' }
/**
 * The id "E1" matters: it is how an edited batch is recognised among the entries of its line.
 */
const stored: StockInEntry = {
  id: 'E1',
  batchNo: 'P1',
  quantity: 4,
  auxiliaryQuantity: 0.4,
  stockShelfId: 'S1',
  stockInShelfVO: { id: 'S1', ...shelf },
  inventoryTypeCode: 'GOOD',
}
const part = newPart(line, place, batchDraft(line))

// Each case breaks one rule while the earlier ones pass, so the message also proves the order. An
// auxiliary quantity of 0 is accepted, a missing one is not.
test.each([
  ['nothing is entered', {}, '请填写批次号'],
  ['no quantity', { batchNo: 'P', quantity: '' }, '数量需大于0'],
  ['none', { batchNo: 'P', quantity: 0, auxiliaryQuantity: '' }, '数量需大于0'],
  ['no auxiliary quantity', { batchNo: 'P', auxiliaryQuantity: null }, '辅数量需大于0'],
  ['too few for one auxiliary unit', { batchNo: 'P', auxiliaryQuantity: 0, shelfInfoList: [part] }, undefined],
  ['no shelf', { batchNo: 'P' }, '请点击添加确认入库数量'],
])('a batch is checked in this order: %s', (_, input, fault) => {
  expect(firstFailure(batchRules, { ...line, ...batchDraft(line), ...input })).toBe(fault)
})

// The same draft without a shelf passes both times, once by the shorter rule list and once by the
// type of the line. With the purchase type and `batchRules` it would fail.
test('a scanned batch and one from production need no shelf yet', () => {
  const draft = { ...batchDraft(line), batchNo: 'P' }
  expect(firstFailure(scannedRules, { ...line, ...draft })).toBeUndefined()
  expect(firstFailure(batchRules, { ...line, ...draft, type: 'PRODUCTION_IN' as const })).toBeUndefined()
})

test('a stored batch is sent with its shelf, and the next one is a new batch on the same shelf', () => {
  const draft = batchDraft(line, stored)
  const requestBody = {
    appInsertType: '1',
    batchNo: 'P1',
    stockInNo: 'CG1',
    stockId: 'R1',
    stockDetailId: 'D1',
    materialNo: 'M1',
    modelName: '螺栓',
    modelSpec: 'M8',
    materialProperties: 'OWN',
    type: 'PURCHASE_IN',
    stockShelfId: 'S1',
    batchNoStockId: 'E1',
    factoryCode: 'F1',
    warehouseCode: 'W1',
    shelfAreaCode: 'A',
    shelfCode: 'A-01',
    quantity: 4,
    auxiliaryQuantity: 0.4,
    inventoryTypeCode: 'GOOD',
    shelfInfoList: [{ ...shelf, uuid: expect.any(String), quantity: 4, auxiliaryQuantity: 0.4, auxiliaryUnitCode: 'XIANG' }],
  }
  // `toEqual` ignores keys that are undefined, so the `weighed` field of the shelf part need not
  // be listed above.
  expect(batchEntry(line, draft, place)).toEqual(requestBody)
  const followingBatch = nextBatch(draft)
  // The ids of the stored batch must be cleared, or saving the next batch would refer to the
  // previous one. The quantity is kept as a proposal.
  expect(followingBatch).toMatchObject({ batchNo: '', stockShelfId: '', batchNoStockId: undefined, quantity: 4 })
  // Parts are told apart by their uuid, so a copied part needs a new one.
  expect(followingBatch.shelfInfoList[0].uuid).not.toBe(draft.shelfInfoList[0].uuid)
})

test('a batch without a shelf is sent without one, and the first of several shelves does not get the whole batch', () => {
  const withoutShelf = batchEntry(line, batchDraft(line, { ...stored, stockInShelfVO: null }), place)
  expect(withoutShelf).toMatchObject({ shelfAreaCode: null, shelfCode: null, shelfInfoList: [] })
  // Two ids in `stockShelfId` but one returned shelf: assigning all 4 pieces to that shelf would
  // be wrong, so the user starts without parts.
  expect(batchDraft(line, { ...stored, stockShelfId: 'S1,S2' }).shelfInfoList).toEqual([])
  const shelfInfoList = [2, 1.5].map(quantity => ({ ...part, ...shelf, quantity, auxiliaryQuantity: 0.1 }))
  // With a full list of parts the ids no longer matter, and the parts are taken over as stored.
  const dividedBatch = batchDraft(line, { ...stored, stockShelfId: 'S1,S2', shelfInfoList })
  expect(totalOf(dividedBatch.shelfInfoList)).toEqual({ quantity: 3.5, auxiliaryQuantity: 0.2 })
})

test('the first shelf gets the whole batch, and further ones get the remaining quantity of the line', () => {
  expect(part).toMatchObject({ quantity: 6, auxiliaryQuantity: 0.6, shelfAreaCode: null })
  const lineWithEntry = { ...line, ...shelf, batchNoStockVOList: [stored] }
  const withOnePart = { shelfInfoList: [{ ...part, quantity: 2.5, auxiliaryQuantity: 0.2 }] }
  const proposePart = (draft: BatchDraft) => newPart(lineWithEntry, place, draft)
  // Entered are 4 stored and 2.5 in the draft, so 10 - 6.5 = 3.5 remain. The auxiliary quantity is
  // 1 - (0.4 + 0.2) = 0.4.
  expect(proposePart({ ...batchDraft(lineWithEntry), ...withOnePart })).toMatchObject({
    quantity: 3.5,
    auxiliaryQuantity: 0.4,
    shelfCode: 'A-01',
  })
  // The stored quantity of the edited batch counts as remaining.
  const editedBatch = batchDraft(lineWithEntry, stored)
  // Without parts, the first one gets the whole edited batch of 4, not the rest of the line.
  expect(proposePart({ ...editedBatch, shelfInfoList: [] })).toMatchObject({ quantity: 4, auxiliaryQuantity: 0.4 })
  // The stored entry is left out because it is the one being edited, so 10 - 2.5 = 7.5 and 1 - 0.2
  // = 0.8 remain.
  expect(proposePart({ ...editedBatch, ...withOnePart })).toMatchObject({ quantity: 7.5, auxiliaryQuantity: 0.8 })
  // With 12 entered of 10 nothing remains, and the field is left blank instead of showing 0.
  expect(newPart({ ...line, currentQuantity: 12 }, place, batchDraft({ ...line, currentQuantity: 12 })).quantity).toBe('')
})

test('if a weighed batch is divided, each shelf gets its share of the weight', () => {
  const weighedBatch = { ...batchDraft(line), auxiliaryQuantity: 5 }
  noteWeight(line, weighedBatch)
  const proposedPart = newPart(line, place, weighedBatch)
  expect(proposedPart).toMatchObject({ quantity: 6, auxiliaryQuantity: 5 })
  // The new part does not carry the mark of the weighed batch. Reducing it to 3 pieces therefore
  // takes the calculated 3 and does not keep the weight of 5.
  expect(keepWeight(proposedPart, fromMain(line, 3))).toEqual({ quantity: 3, auxiliaryQuantity: 3 })
  // The same applies if the first shelf holds more than the line expects.
  const firstPart = { ...proposedPart, quantity: 2, auxiliaryQuantity: 9 }
  // 10 - 2 = 8 pieces remain, but the 9 auxiliary units exceed the expected 1. The auxiliary
  // quantity is then calculated from the 8 pieces.
  expect(newPart(line, place, { ...weighedBatch, shelfInfoList: [firstPart] })).toMatchObject({
    quantity: 8,
    auxiliaryQuantity: 8,
  })
})

const otherPlace = { ...place, warehouseCode: 'W2' }
// `planned` is the warehouse of the line, `named` that of the shelf itself, and `parts` the number
// of shelves expected in the draft. The work place is W2. The shelf's own warehouse takes
// precedence over the line's, and if both are missing the shelf counts as local.
test.each<[name: string, planned: string | undefined, named: string | undefined, parts: number]>([
  ['nobody says whose it is', undefined, undefined, 1],
  ['the line is planned for here', 'W2', undefined, 1],
  ['the line is planned for elsewhere', 'W1', undefined, 0],
  ['it names its warehouse itself', 'W1', 'W2', 1],
  ['it names another one', 'W2', 'W1', 0],
])('the planned shelf of a scanned batch is used only in its own warehouse: %s', (_, planned, named, parts) => {
  // The receipt serves as line and stored batch at once, as it does after a scan.
  const receipt = { ...line, ...stored, warehouseCode: planned, stockInShelfVO: { ...shelf, warehouseCode: named } }
  expect(scannedDraft(receipt, otherPlace, receipt)).toMatchObject({ quantity: 4, shelfInfoList: { length: parts } })
  const plannedLine = { ...line, ...shelf, warehouseCode: planned }
  // `newPart` sees only the line, so here the planned warehouse alone decides, whatever the shelf
  // names.
  const isElsewhere = planned === 'W1'
  expect(newPart(plannedLine, otherPlace, batchDraft(plannedLine)).shelfCode).toBe(isElsewhere ? null : 'A-01')
})

test('goods without a batch number', () => {
  // Type "2" stands for an entry by quantity. The body must not contain a batch number or a list
  // of parts: even `batchNo: null` would fail this comparison.
  expect(quantityEntry(line, quantityDraft(line, { ...stored, batchNo: null }), place)).toEqual({
    appInsertType: '2',
    stockInNo: 'CG1',
    stockId: 'R1',
    stockDetailId: 'D1',
    materialNo: 'M1',
    modelName: '螺栓',
    modelSpec: 'M8',
    materialProperties: 'OWN',
    type: 'PURCHASE_IN',
    stockShelfId: 'S1',
    factoryCode: 'F1',
    warehouseCode: 'W1',
    shelfAreaCode: 'A',
    shelfCode: 'A-01',
    quantity: 4,
    auxiliaryQuantity: 0.4,
  })
})
