import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Issue, IssueBatch } from '../../warehouse/issues'
import { placeFields, type PlaceCodes } from '../../warehouse/places'

interface Line extends PlaceCodes {
  id?: string | null
  materialNo: string
  stockOutQuantity: number | string
  /** The user took it out of the document. */
  deleted?: boolean
  batchNoList?: IssueBatch[]
}

interface Document {
  stockOutNo?: string
  status: string
  billDate?: string
  materialProperties?: string
  createdStockOutDetailCommandList?: Line[]
  updatedStockOutDetailCommandList?: Line[]
}

/** Goods that leave for purposes of their own: their documents are written by hand, and booked when they are confirmed. */
export const otherStockOuts: Trade = ({ issues, newId }) => {
  function save({ createdStockOutDetailCommandList, updatedStockOutDetailCommandList, ...head }: Document) {
    const sent = (createdStockOutDetailCommandList ?? updatedStockOutDetailCommandList ?? []).filter(({ deleted }) => !deleted)
    const known = issues.find(head.stockOutNo ?? '')
    if (head.stockOutNo && !known) return refuse(404, '单据不存在')
    if (known?.status === 'done') return refuse(400, '单据已出库，不能修改')
    const lines = sent.map(entered => ({
      ...placeFields(entered),
      id: entered.id || newId('stockOutDetail'),
      workId: newId('stockOutWork'),
      materialNo: entered.materialNo,
      wanted: Number(entered.stockOutQuantity),
      issued: 0,
      taken: [],
      entered,
    }))
    if (head.status === 'confirmed') {
      const fault = issues.book(
        lines.flatMap(line =>
          (line.entered.batchNoList?.length ? line.entered.batchNoList : [{ quantity: line.wanted } as IssueBatch]).map(
            batch => ({
              materialNo: line.materialNo,
              line,
              from: issues.recordsFor(line, batch),
              quantity: Number(batch.quantity),
            }),
          ),
        ),
      )
      if (fault) return refuse(400, fault)
      for (const line of lines) line.issued = line.wanted
    }
    const issue: Issue = known ?? issues.add('otherStock', [])
    const { billDate = issue.billDate, materialProperties = '' } = head
    Object.assign(issue, { lines, head, billDate, materialProperties, status: head.status === 'confirmed' ? 'done' : 'draft' })
    return { stockOutNo: issue.stockOutNo }
  }

  return {
    'stock-out/create-stock-out': save,
    'stock-out/update-stock-out': save,
    'stock-out/batch-delete': ({ stockOutIds }: { stockOutIds: string[] }) => {
      const wanted = issues.issues.filter(({ id }) => stockOutIds.includes(id))
      if (wanted.some(({ status }) => status !== 'draft')) return refuse(400, '单据已提交，不能删除')
      for (const issue of wanted) issues.issues.splice(issues.issues.indexOf(issue), 1)
      return undefined
    },
  }
}
