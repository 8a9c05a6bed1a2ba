/*
 * Adapts batch reporting to two classes, a proposed good quantity and the device bound to the
 * task.
 */
import { batchReporting, type FixedReportEdition } from '@/business/production/report/fixed/edition'
import { isReject } from '@/business/production/report/lines'
import { sumOf } from '@/utils/decimal'
import { boundDevice } from './feeding/service'

/** Reports of tenants that feed by recipe. The open quantity is proposed as good. */
export const expectedReporting: FixedReportEdition = {
  ...batchReporting,
  classes: ['良品', '不良'],
  // An overdelivered task proposes 0: an open quantity of -5 gives 0, 60 gives 60.
  initialGoodQuantity: open => Math.max(0, open),
  deviceOf: async ({ task }) => {
    // The task must be loaded before this is called.
    const { processCode, productionOrderCode } = task.data!
    return (await boundDevice.get({ processCode, productionOrderCode })).data?.productionEquip
  },
  // Rejects are left out: 150 good and 4 rejected give 150.
  body: report => ({
    ...batchReporting.body(report),
    repNum: sumOf(
      report.lines.filter(line => !isReject(line)),
      ({ mainQuantity }) => mainQuantity,
    ),
  }),
}
