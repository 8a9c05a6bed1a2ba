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

/** Query fields of the stock lists in addition to the month. */
export const allItemsQuery = { itemName: '', stockSortType: '1' }
