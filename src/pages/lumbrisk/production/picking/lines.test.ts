/*
 * Checks how lines of a picking request are built and validated, by running lineOfTask,
 * lineOfMaterial and linesFault on plain data. The first table follows a quantity from usage, loss
 * rate and number of products to the rounded request, then back to products and auxiliary units.
 * The last table changes one line of a request and compares the fault text. No state is shared
 * apart from constants that the cases spread into new objects.
 */
import { expect, test } from 'vitest'
import { lineOfMaterial, lineOfTask } from './lines'
import type { Quantity, RequestHead, RequestLine, TaskItem } from './records'
import { linesFault } from './rules'

const head: RequestHead = {
  pickType: 'quotaPick',
  documentDate: '2026-01-05',
  factoryCode: 'F1',
  factoryName: '第一工厂',
  workshopCode: 'C01',
  workshopName: '装配车间',
}
/**
 * One main unit is 0.05 of the auxiliary unit, shown with one decimal place: 210 becomes 10.5.
 */
const units = { meteringUnitMeasure: 2, auxiliaryCode: '箱', coefficient: 0.05, unitMeasure: '1' }

type Figures = [quantity: Quantity, products: Quantity, auxiliary: Quantity]

// Strict types matter: without a loss rate the products are a text such as '7.5000', with one a
// number. Quantities are rounded up: 0.041667 × 1.02 × 100 = 4.250034 gives 5 whole units.
test.each<[string, item: Partial<TaskItem>, Figures, RequestHead['pickType']?]>([
  ['what gets lost is asked for too', { unitUsage: 2, pickNum: 100, lossRate: 5, applyPickQty: 200 }, [210, 100, 10.5]],
  ['the service has proposed it', { unitUsage: '4.000000', pickNum: 9, applyPickQty: '30.000000' }, [30, '7.5000', 1.5]],
  ['nothing gets lost', { unitUsage: 3, pickNum: 9, lossRate: '0.000000', applyPickQty: 10 }, [10, '3.3333', 0.5]],
  [
    'a rounded quantity is enough for more',
    { unitUsage: 0.3, pickNum: 3, lossRate: 10, meteringUnitMeasure: 1 },
    [1, 3.0303, 0.1],
  ],
  [
    'the last carton is a whole one',
    { unitUsage: '0.041667', pickNum: 100, lossRate: 2, meteringUnitMeasure: 0 },
    [5, 117.6461, 0.3],
  ],
  [
    'the last products get what earlier requests have left',
    { unitUsage: 0.3, pickNum: 7, lossRate: 2, demandQty: 3.06, commitQty: 0.92 },
    [2.14, 6.9935, 0.1],
    'billPick',
  ],
  [
    'by quota there may be more than is left',
    { unitUsage: 1, pickNum: 60, lossRate: 2, demandQty: 102, commitQty: 60, meteringUnitMeasure: 0 },
    [62, 60.7843, 3.1],
  ],
  // In binary figures this would be 1.00499…
  ['halves', { unitUsage: 0.5025, pickNum: 1, lossRate: 100 }, [1.01, 1.005, 0.1]],
  [
    'a unit that does not say its places',
    { unitUsage: 0.4, pickNum: 4, lossRate: 1, meteringUnitMeasure: null },
    [1.616, 4, 0.1],
  ],
  ['a product takes none', { unitUsage: 0, pickNum: 5, applyPickQty: 5 }, [5, '0.0000', 0.3]],
  ['nothing is open', { unitUsage: 2, pickNum: 0, applyPickQty: 0 }, ['', '0.0000', 0]],
  ['there is no auxiliary unit', { unitUsage: 1, applyPickQty: 2, auxiliaryCode: '' }, [2, '2.0000', undefined as never]],
])('quantities of a task line: %s', (_, item, figures, pickType = 'quotaPick') => {
  // The case is spread last, so that it can override the common units.
  const line = lineOfTask({ itemCode: 'M1', ...units, ...item }, { ...head, pickType })
  expect([line.applyPickQty, line.pickNumber, line.auxiliaryUnitQty]).toEqual(figures)
})

test('a line takes over the unit of its label, whichever field contains it', () => {
  const lines = [{ unit: '张' }, { unitCode: 'PCS', unit: '张' }].map(label => lineOfMaterial({ itemCode: 'M1', ...label }, head))
  expect(lines).toMatchObject([
    { unit: '张', unitName: '张' },
    { unit: 'PCS', unitName: '张' },
  ])
})

/**
 * The open need is 10 - 4 = 6, so this line lies exactly on the limit.
 */
const validLine = {
  itemCode: 'M1',
  applyPickQty: 6,
  demandQty: 10,
  commitQty: 4,
  taskId: 'T1',
  alWarehouseCode: 'W1',
} as RequestLine

// The limit of "billPick" respects the decimal places: 10.17 - 4 = 6.17 still permits 7 whole
// units, while 6.5 does not permit 8.
test.each<[RequestHead['pickType'], Partial<RequestLine>, needsTask: boolean, string]>([
  ['billPick', {}, true, ''],
  ['billPick', { applyPickQty: '6.5' }, true, '行[2]申请领料数量超出'],
  ['billPick', { applyPickQty: 7, demandQty: '10.170000', meteringUnitMeasure: 0 }, true, ''],
  ['billPick', { applyPickQty: 8, demandQty: '10.500000', meteringUnitMeasure: 0 }, true, '行[2]申请领料数量超出'],
  ['quotaPick', { applyPickQty: '6.5' }, true, ''],
  ['quotaPick', { taskId: '' }, true, '行[2]生产任务单 必选'],
  ['quotaPick', { taskId: '' }, false, ''],
  ['5', { taskId: null, alWarehouseCode: '' }, true, ''],
  ['lineEdgePick', { taskId: '' }, true, ''],
  ['lineEdgePick', { alWarehouseCode: '' }, true, '行[2]线边仓库 必选'],
  // Only the first fault of a line is reported.
  ['lineEdgePick', { alWarehouseCode: '', applyPickQty: '' }, true, '行[2]申请领料数量必须大于0'],
])('%s with %o', (pickType, line, needsTask, fault) => {
  expect(linesFault([validLine, { ...validLine, ...line }], pickType, needsTask)).toBe(fault)
})
