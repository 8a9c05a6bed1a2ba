export interface PageQuestion {
  pageNo: number
  pageSize: number
}

export type Paged<Row> = { list?: Row[] | null; total?: number } | null
