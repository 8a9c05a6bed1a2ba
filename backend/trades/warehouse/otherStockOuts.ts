/*
 * Saves and deletes stock-out documents that users write themselves. Creating and updating share
 * save, which tells them apart by whether a document number was sent. A confirmed document books
 * its stock first and is stored as done only if that succeeds. From then on it can be neither
 * changed nor deleted here.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Issue, IssueBatch } from '../../warehouse/issues'
import { placeFields, type PlaceCodes } from '../../warehouse/places'

interface Line extends PlaceCodes {
  id?: string | null
  materialNo: string
  stockOutQuantity: number | string
  /** The user removed the line from the document. */
  deleted?: boolean
  batchNoList?: IssueBatch[]
}

interface StockOutBody {
  stockOutNo?: string
  status: string
  billDate?: string
  materialProperties?: string
  createdStockOutDetailCommandList?: Line[]
  updatedStockOutDetailCommandList?: Line[]
}

/** Other stock-outs. Users write these documents themselves, and confirming one posts it. */
export const otherStockOuts: Trade = ({ issues, newId }) => {
  function save({ createdStockOutDetailCommandList, updatedStockOutDetailCommandList, ...head }: StockOutBody) {
    // Lines marked as deleted are dropped here. The remaining ones replace all stored lines of the
    // document.
    const lineBodies = (createdStockOutDetailCommandList ?? updatedStockOutDetailCommandList ?? []).filter(
      ({ deleted }) => !deleted,
    )
    const existing = issues.findIssue(head.stockOutNo ?? '')
    // A number that is not found is refused and does not create a new document.
    if (head.stockOutNo && !existing) return refuse(404, '单据不存在')
    if (existing?.status === 'done') return refuse(400, '单据已出库，不能修改')
    // Lines are rebuilt on each save. A sent id is kept, while the workId is new each time.
    const lines = lineBodies.map(lineBody => ({
      ...placeFields(lineBody),
      id: lineBody.id || newId('stockOutDetail'),
      workId: newId('stockOutWork'),
      materialNo: lineBody.materialNo,
      requestedQuantity: Number(lineBody.stockOutQuantity),
      issuedQuantity: 0,
      takenRecords: [],
      enteredFields: lineBody,
    }))
    if (head.status === 'confirmed') {
      // All lines are booked in one call. A line with batches of 30 and 20 gives two entries, and
      // one without batches gives a single entry for its requested quantity.
      const fault = issues.book(
        lines.flatMap(line =>
          (line.enteredFields.batchNoList?.length
            ? line.enteredFields.batchNoList
            : [{ quantity: line.requestedQuantity } as IssueBatch]
          ).map(batch => ({
            materialNo: line.materialNo,
            line,
            from: issues.recordsFor(line, batch),
            quantity: Number(batch.quantity),
          })),
        ),
      )
      if (fault) return refuse(400, fault)
      for (const line of lines) line.issuedQuantity = line.requestedQuantity
    }
    // A new document is added only after the booking, so a refused confirmation does not leave an
    // empty one behind.
    const issue: Issue = existing ?? issues.add('otherStock', [])
    // Without a sent date the document keeps its own.
    const { billDate = issue.billDate, materialProperties = '' } = head
    Object.assign(issue, { lines, head, billDate, materialProperties, status: head.status === 'confirmed' ? 'done' : 'draft' })
    return { stockOutNo: issue.stockOutNo }
  }

  return {
    'stock-out/create-stock-out': save,
    'stock-out/update-stock-out': save,
    'stock-out/batch-delete': ({ stockOutIds }: { stockOutIds: string[] }) => {
      const selectedIssues = issues.issues.filter(({ id }) => stockOutIds.includes(id))
      // One document that is not a draft stops the whole deletion, so no part of the selection is
      // removed.
      if (selectedIssues.some(({ status }) => status !== 'draft')) return refuse(400, '单据已提交，不能删除')
      for (const issue of selectedIssues) issues.issues.splice(issues.issues.indexOf(issue), 1)
      return undefined
    },
  }
}
