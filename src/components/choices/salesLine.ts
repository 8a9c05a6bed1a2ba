import type { ChoiceRow } from './choices'

interface SalesLine {
  omOrder: string
  omProductindex: number | string
  omProductname?: string
  omProductmodel?: string
  omQuantity?: number | string | null
}

/** The line of a sales order, whose product somebody works on. */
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
