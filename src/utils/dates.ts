/** A text, milliseconds since 1970, a date, or a record that stands for a point in time. */
export type TimeInput = string | { valueOf(): number } | null

const weekDays = ['星期日', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六']

export function formatNumber(value: number | string): string {
  const text = String(value)
  return text.length === 1 ? `0${text}` : text
}

/** Without an input: now. An input that is no time, null included, gives an invalid date. */
export function getTimeObject(input: TimeInput = new Date()): Date {
  if (input === null) return new Date(NaN)
  // Some services write their long numbers as texts.
  if (typeof input === 'string' && /^\d{13}$/.test(input)) return new Date(Number(input))
  // With "-" a day alone would be read as UTC, and Safari refuses a day with a time.
  if (typeof input === 'string') return new Date(input.includes('T') ? input : input.replace(/-/g, '/'))
  return new Date(input.valueOf())
}

export function getDateObject(input?: TimeInput) {
  const date = getTimeObject(input)
  return {
    year: formatNumber(date.getFullYear()),
    month: formatNumber(date.getMonth() + 1),
    day: formatNumber(date.getDate()),
    hour: formatNumber(date.getHours()),
    minute: formatNumber(date.getMinutes()),
    second: formatNumber(date.getSeconds()),
    milliseconds: String(date.getMilliseconds()).padStart(3, '0'),
    week: weekDays[date.getDay()],
  }
}

/** The date by a pattern of {y} {m} {d} {h} {i} {s}. A missing or unreadable one gives an empty text, as lists show it. */
export function parseTime(input: TimeInput | undefined, pattern = '{y}-{m}-{d} {h}:{i}:{s}'): string {
  const date = getTimeObject(input ?? null)
  if (Number.isNaN(date.getTime())) return ''
  const { year: y, month: m, day: d, hour: h, minute: i, second: s } = getDateObject(date)
  const parts: Record<string, string> = { y, m, d, h, i, s }
  return pattern.replace(/\{([ymdhis])\}/g, (_, part: string) => parts[part])
}

/** "2024-03-05 08:09:10", or the six parts joined by the separator. Without an input: now. */
export const formatTime = (input?: TimeInput, separator?: string) =>
  parseTime(getTimeObject(input), separator ? ['{y}', '{m}', '{d}', '{h}', '{i}', '{s}'].join(separator) : undefined)

/** "2024/03/05", as cards show the days of the services. */
export const slashedDate = (day?: string) => day?.replace(/-/g, '/')

/** "2024-03-05", or the three parts joined by the separator. Without an input: today. */
export const formatDate = (input?: TimeInput, separator?: string) =>
  parseTime(getTimeObject(input), ['{y}', '{m}', '{d}'].join(separator || '-'))
