import type { Slice } from '@/components/charts/chart'
import { rateText } from '@/components/charts/figure'
import { formatNum } from '@/utils/decimal'
import type { SalesCondition, SalesQuery } from '../service'
import type { TimeUnit } from '../time/units'

const dateTypes = { day: 'day', month: 'month', quarter: 'season', year: 'year' } as const

export const salesQuery = ({ kind, startDate, endDate }: TimeUnit): SalesQuery => ({
  dateType: dateTypes[kind],
  startDate,
  endDate,
})

interface Sales {
  money: string
  done: string
  delayed: string
  sinceLastYear?: unknown
  sinceLast?: unknown
}

/** What stands there until the service has answered: a 0 would be read as no sales. */
export const unknownSales: Sales = { money: '--', done: '--', delayed: '--' }
export const unknownShares: { saleMoney?: unknown; listValue: Slice[] } = { listValue: [] }

export const salesTexts = (given: SalesCondition): Sales => ({
  money: formatNum(given.saleMoney),
  done: rateText(given.saleOrderDelayRate || 0),
  delayed: formatNum(given.orderDelayTotal),
  sinceLastYear: given.monthOnMonth,
  sinceLast: given.monthCircleMonth,
})
