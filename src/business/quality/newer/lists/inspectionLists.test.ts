/*
 * Checks the pure functions that build the parameters of a request, either from a list's folder,
 * tab, keyword and filters or from the text of a scanned label. No page is opened.
 */
import { expect, test } from 'vitest'
import { inspectionQuery, scanQuery, type Filters } from './inspectionLists'

const filters: Filters = { taskStatus: null, startTime: '2026-12-23 08:00:00', endTime: '' }

test.each([
  ['iqc', 0, { standardType: 'IQC' }],
  ['iqc', 1, { standardType: 'IQC', mine: 'DJY' }],
  ['oqc', 1, { standardType: 'OQC', headQuery: 'myTask', mine: 'DJY' }],
  ['fqc', 0, { standardType: 'FQC', headQuery: '' }],
  ['pqc', 1, { standardType: 'PQC', checkPoint: 'FI', headQuery: 'myTask', mine: 'DJY' }],
  ['ipqc', 1, { standardType: 'PQC', checkPoint: 'PI', mine: 'DJY' }],
] as const)('the list %s asks in its tab %i for %o', (folder, tab, kind) => {
  // `toEqual` ignores undefined properties, so the empty `checkPoint` of IQC, OQC and FQC is not
  // in the table.
  expect(inspectionQuery(folder, tab, ' B1 ', filters)).toEqual({ ...kind, ...filters, keyword: 'B1' })
})

// "12" is valid JSON but has no fields, so it is refused like plain text. The type of the list
// replaces the one in the label. Production lists do not parse the text at all.
test.each([
  ['iqc', '{"arrivalDocNo":"DH1","line":2,"standardType":"OQC"}', { arrivalDocNo: 'DH1', line: 2, standardType: 'IQC' }],
  // No labels of inspections: the service would return an arbitrary inspection.
  ['iqc', 'DH1', undefined],
  ['iqc', '12', undefined],
  ['iqc', '["DH1"]', undefined],
  ['iqc', '{"standardType":"IQC"}', undefined],
  ['fqc', '{"a":1}', { productionOrderCode: '{"a":1}', standardType: 'FQC' }],
  ['ipqc', 'GD1', { productionOrderCode: 'GD1', standardType: 'PQC', checkPoint: 'PI' }],
] as const)('on the list %s the label %s asks for %o', (folder, text, expectedQuery) => {
  expect(scanQuery(folder, text)).toEqual(expectedQuery)
})
