export interface CheckFilters {
  status: string
  addressCode: string
  /** The first and the last day. */
  days: string[]
}

/** Query for the list of safety checks. `labels`: texts of the active filters. */
export const checkQuery = (
  keyWord: string,
  { status, addressCode, days: [first = '', last = ''] }: CheckFilters,
  labels: Partial<Record<keyof CheckFilters, string>>,
) => ({
  ...(status && { status, statusName: labels.status }),
  ...(addressCode && { addressCode, addressName: labels.addressCode }),
  ...(first && { startRecordDate: last ? `${first} 00:00:00` : first }),
  ...(last && { endRecordDate: first ? `${last} 23:59:59` : last }),
  ...(keyWord.trim() && { keyWord: keyWord.trim() }),
})
