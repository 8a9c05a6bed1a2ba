/*
 * Adapts the shared stock-in by batch: it fills in the good quantity, looks up the device bound to
 * the task and sums what is reported.
 */
import { batchStockIn, type FixedStockIn } from '@/business/production/stockIn/edition'
import { isReject } from '@/business/production/stockIn/lines'
import { sumOf } from '@/utils/decimal'
import { boundDevice } from './feeding/service'

/** Cme: all that is still to be made counts as good until somebody says otherwise. */
export const expectedStockIn: FixedStockIn = {
  ...batchStockIn,
  classes: ['良品', '不良'],
  // With 160 open it proposes 160; with -5, where too much was made, it proposes 0.
  goodAtFirst: open => Math.max(0, open),
  deviceOf: async ({ task }) => {
    const { processCode, productionOrderCode } = task.data!
    return (await boundDevice.get({ processCode, productionOrderCode })).data?.productionEquip
  },
  // Rejects stay out of the sum: 150 good and 4 rejected give 150.
  body: report => ({
    ...batchStockIn.body(report),
    repNum: sumOf(
      report.lines.filter(line => !isReject(line)),
      ({ mainQuantity }) => mainQuantity,
    ),
  }),
}
