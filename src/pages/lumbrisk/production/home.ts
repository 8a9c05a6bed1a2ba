/*
 * Settings by which the shared workshop home page shows its task list here: one filter, titles,
 * fields and services.
 */
import { createIssueService } from '@/api/issues'
import type { HomeEdition } from '@/business/production/workshop/home/edition'
import { taskChoices } from '@/business/production/workshop/home/taskChoices'

/** Task list of lumbrisk. */
export const home: HomeEdition = {
  filters: service => [{ key: 'workShopCode', ...taskChoices(service).workshops, label: '车间', several: false }],
  filterQuery: ({ query: { workShopCode } }) => ({ workShopCode }),
  // Only a missing `processSeq` becomes "--", so 0 stays; an empty name is replaced too: 0, "" and
  // "A1" give "(0)-- · A1".
  titleOf: ({ processSeq, processName, productionOrderCode }) =>
    `(${processSeq ?? '--'})${processName || '--'} · ${productionOrderCode || '--'}`,
  fields: [['工艺要求：', 'processRemark']],
  orderQuery: { formPage: '1' },
  mayFinish: true,
  // The service expects the process code under the name `routeopcode`.
  getDocuments: (service, { orderCode, processCode }) => service.getDocuments({ orderCode, routeopcode: processCode }),
  // Lumbrisk has no pages of its own for issues.
  issues: createIssueService('/pm/web'),
}
