/** The month that an analysis is about, and the industry of the tenant. */
export interface AnalysisQuery {
  year: string
  /** Without a leading zero. */
  month: string
  industryCode: string
}

/** `pickDate`: "2024-05". */
export function monthQuery(pickDate: string, industryCode = ''): AnalysisQuery {
  const [year, month] = pickDate.split('-')
  return { year, month: String(Number(month)), industryCode }
}

/** What the lists of the stock are asked with beside the month. */
export const everyItem = { itemName: '', stockSortType: '1' }
