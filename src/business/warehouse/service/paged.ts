/**
 * Shapes of a paged call; the answer, `list` and `total` can each be missing.
 */
export interface PageParams {
  pageNo: number
  pageSize: number
}

export type Paged<Row> = { list?: Row[] | null; total?: number } | null
