/*
 * Checks that `openQuantityByBatch` takes the total of the material that matches in product, order
 * line and batch, and gives 0 if none does. Each row is merged over a report in `processStockIn`
 * and product M1.
 */
import { expect, test } from 'vitest'
import type { Report } from '../links'
import type { ReportedMaterial, TaskProducts } from '../records'
import { openQuantityByBatch } from './edition'

const material = (matCode: string, orderLine: string, batchNo: string, totalNum: number) => ({
  matCode,
  orderLine,
  batchNo,
  totalNum,
})
const materials = {
  processStockIn: [material('M1', '10', 'B1', 5), material('M1', '20', 'B1', 7), material('M1', '20', 'B2', 9)],
  workStepInfo: [{ ...material('M1', '20', 'B2', 3), workStepId: 4 }],
} as unknown as TaskProducts

// Numbers and strings must match, as with 20 and '20'. A step replaces the mode, so step 5 gives 0
// despite the 9 in `processStockIn`.
test.each([
  ['the order line and batch that was reported', {}, { orderLine: 20, proBatchNo: 'B2' }, 9],
  ['nothing of another batch', {}, { orderLine: '10', proBatchNo: 'B2' }, 0],
  ['the step of the work', { workStepId: '4' }, { orderLine: '20', proBatchNo: 'B2' }, 3],
  ['nothing of another step', { workStepId: '5' }, { orderLine: '20', proBatchNo: 'B2' }, 0],
  ['nothing where the service leaves the list out', { mode: 'workOrderStockIn' }, {}, 0],
] as const)('the open quantity is that of %s', (_, report, product, left) => {
  const currentReport = { mode: 'processStockIn', ...report } as unknown as Report
  expect(openQuantityByBatch(materials, currentReport, { productCode: 'M1', ...product } as unknown as ReportedMaterial)).toBe(
    left,
  )
})
