/*
 * Translates between the sales board and its service: `salesQuery` turns the selected time unit
 * into a query, and `salesTexts` turns the reply into the texts that replace `unknownSales`.
 */
import type { Slice } from '@/components/charts/chart'
import { rateText } from '@/components/charts/figure'
import { formatNum } from '@/utils/decimal'
import type { SalesCondition, SalesQuery } from '../service'
import type { TimeUnit } from '../time/units'

/**
 * The service calls a quarter 'season'. `as const` keeps the literal types that `SalesQuery`
 * demands.
 */
const dateTypes = { day: 'day', month: 'month', quarter: 'season', year: 'year' } as const

export const salesQuery = ({ kind, startDate, endDate }: TimeUnit): SalesQuery => ({
  dateType: dateTypes[kind],
  startDate,
  endDate,
})

interface Sales {
  money: string
  completionRate: string
  delayedOrders: string
  changeToLastYear?: unknown
  changeToLastPeriod?: unknown
}

/** Placeholder until the service has replied: a 0 would be read as no sales. */
export const unknownSales: Sales = { money: '--', completionRate: '--', delayedOrders: '--' }
export const unknownShares: { saleMoney?: unknown; listValue: Slice[] } = { listValue: [] }

/**
 * A missing completion rate becomes 0, while missing changes stay undefined, so that the board can
 * tell them from a change of 0.
 */
export const salesTexts = (condition: SalesCondition): Sales => ({
  money: formatNum(condition.saleMoney),
  completionRate: rateText(condition.saleOrderDelayRate || 0),
  delayedOrders: formatNum(condition.orderDelayTotal),
  changeToLastYear: condition.monthOnMonth,
  changeToLastPeriod: condition.monthCircleMonth,
})
