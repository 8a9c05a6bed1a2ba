import { stepDay, readDay } from '@/components/dates/spans'

export const hints: Record<string, string> = { 1: '请输入生产工单查询', 2: '请输入采购订单查询' }
export const salesHint = '请输入销售订单查询'

/** Number of days by which a period starts before today. */
const daysBack = { 1: 0, 2: 6, 3: 29 }
export type Period = keyof typeof daysBack
export const periods: { label: string; value: Period }[] = [
  { label: '今日', value: 1 },
  { label: '近7日', value: 2 },
  { label: '近1月', value: 3 },
]

/** First and last day of a period that ends today. */
export const spanOf = (period: Period, today = readDay()) => ({
  startValue: stepDay(today, -daysBack[period]),
  endValue: today,
})

// unconfirmed: the codes of all sources but the first
export const dataSources = [
  { label: '质量系统', value: 'vqlQrSource' },
  { label: 'ERP', value: 'erp' },
]
