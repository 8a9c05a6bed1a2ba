/*
 * Runs the rules for changed production reports against three sets of figures, and compares the
 * first fault with the expected message, or with undefined if no rule may fail.
 */
import { expect, test } from 'vitest'
import { draftOf } from '@/business/production/workshop/reported/change'
import type { ReportRecord } from '@/business/production/workshop/reported/records'
import type { SharedFieldLists } from '@/business/production/workshop/report/sharedFields'
import type { WorkshopService } from '@/business/production/workshop/service'
import { firstFailure } from '@/utils/rules'
import { lumbriskRecords } from './edition'

const { rules } = lumbriskRecords({} as WorkshopService)

// Only the third case breaks the limit of 999999, by its `coefficient`. Quantities and
// `palletsPerNum` may exceed it.
test.each<[string | undefined, Partial<ReportRecord>]>([
  [undefined, { mainQuantity: 11000, secondQuantity: '1375000.000000' }],
  [undefined, { mainQuantity: 1200000, secondQuantity: 1200000, palletsPerNum: 1000000 }],
  ['数量不能大于999999', { mainQuantity: 11000, secondQuantity: 1375000, coefficient: 1250000 }],
])('%s: %o', (fault, figures) => {
  const record: ReportRecord = {
    id: '7',
    secondQuantityName: '克',
    repWorkAccount: 'hanxue',
    reportTime: '2026-12-24',
    ...figures,
  }
  // The empty `choices` contain no devices, so no device is demanded.
  expect(firstFailure(rules, { record, draft: draftOf(record, []), choices: {} as SharedFieldLists })).toBe(fault)
})
