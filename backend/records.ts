import dayjs from 'dayjs'

/** One page of a list, as the services answer. */
export function pageOf<Row>(rows: Row[], { pageNo, pageSize }: { pageNo?: number | string; pageSize?: number | string }) {
  const size = Number(pageSize) || 10
  const start = ((Number(pageNo) || 1) - 1) * size
  return { list: rows.slice(start, start + size), total: rows.length }
}

/** The time as the services write it, now or some hours ago. */
export const timeText = (hoursAgo = 0) => dayjs().subtract(hoursAgo, 'hour').format('YYYY-MM-DD HH:mm:ss')
export const isDay = (text: unknown) => /^\d{4}-\d\d-\d\d$/.test(String(text))
