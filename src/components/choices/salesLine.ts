import type { PageRequest } from '@/kit/pagedList'
import type { ChoiceRow } from './choices'

/** Line of a sales order. */
export interface SalesLine {
  omOrder: string
  omProductindex: number | string
  omProductname?: string
  /** Code of the product. */
  omProductmodel?: string
  omProductspecification?: string
  omQuantity?: number | string | null
}

export interface SalesLinesQuery extends PageRequest {
  keyword: string
  workOrderType: 3
}
export type SalesLines<Line = SalesLine> = { list?: Line[] | null; total?: number } | null

/** Entry for a line of a sales order, in a list to pick the line whose product is worked on. */
export const salesLineRow = <Choice>(line: SalesLine, choice: Choice): ChoiceRow<Choice> => ({
  title: line.omProductname ?? '',
  caption: line.omProductmodel ?? '',
  fields: [
    ['销售订单：', line.omOrder],
    ['订单行：', line.omProductindex],
    ['数量：', line.omQuantity],
  ],
  choice,
})
