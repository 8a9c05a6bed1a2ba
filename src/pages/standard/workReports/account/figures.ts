import { decimal } from '@/utils/decimal'
import type { WorkFigures } from '../records'

export const measures = [
  { label: '绩效', value: 'numCounting' },
  { label: '工资', value: 'salary' },
] as const
export type Measure = (typeof measures)[number]['value']

/** Sorts figures by a measure, largest first. Equal ones keep the order of the service. */
export const rankedRows = (figures: WorkFigures[], measure: Measure) =>
  [...figures]
    .sort((one, other) => decimal(other[measure]).cmp(decimal(one[measure])))
    .map(({ operatorName, date, [measure]: value }) => ({ name: operatorName || date || '', value }))
