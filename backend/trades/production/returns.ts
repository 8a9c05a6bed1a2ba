import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { workshopName } from '../../production/requests'
import { pageOf } from '../../records'
import type { Issue, IssueLine } from '../../warehouse/issues'
import { materialOf, unitFields } from '../../warehouse/materials'
import { placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf, type Quantity } from '../../warehouse/quantities'
import type { Receipt, ReceiptLine } from '../../warehouse/receipts'
import { auxiliary } from '../../warehouse/stock'

interface ReturnableQuery {
  factoryCode: string
  supplyCode?: string
}
interface ReturnQuery {
  keyWord?: string
  status?: string
  pageNo: number
  pageSize: number
}

/** A line as it was entered. `sourceDetailId` is the issued line that the material came with. */
interface ReturnLine extends PlaceCodes {
  /**
   * Matches a sent line with a stored one. Without it, the line counts as new.
   */
  id?: string | null
  materialNo: string
  sourceDetailId: string
  sourceBillNo: string
  sourceBillId: string
  applyQuantity: Quantity
  batchNo?: string
  /**
   * A line with this mark is left out on saving, even if it was stored before.
   */
  deleted?: boolean
}
interface ReturnBody {
  /**
   * Decides in `save` between changing a stored return and adding one.
   */
  stockInId?: string
  factoryCode: string
  factoryName: string
  supplyCode: string
  supplyName: string
  remark?: string
  status: string
  billDate: string
  stockInDetailCommandList: ReturnLine[]
}

/**
 * Undefined for a line that was not entered through an application, which is how `returns` tells
 * the two kinds of returns apart.
 */
const entryOf = ({ enteredFields }: ReceiptLine) => enteredFields as ReturnLine | undefined
/** Texts of a scanned code: the values of a JSON label, else the code itself. */
const textsOf = (code: string) => (code.startsWith('{') ? Object.values(JSON.parse(code) as object).map(String) : [code])

/** Returns of unused material from workshops. The warehouse handles them like other stock-in documents. */
export const productionReturns: Trade = ({ links, issues: { issues }, receipts: receiptStore }) => {
  links.push({ module: 'me', name: '生产管理', links: [['生产退料申请', 'production-return/index', 'lumbrisk']] })

  /** Returns that a workshop has applied for. The warehouse also has returns without an application. */
  const returns = () => receiptStore.receipts.filter(({ type, lines }) => type === 'PICK_RETURN_IN' && lines.some(entryOf))
  const returnableQuantity = (source: IssueLine, except?: Receipt) =>
    round(source.issuedQuantity - sumOf(receiptStore.returnsOf(source, except), ({ requestedQuantity }) => requestedQuantity))
  // Searches the lines of all issues. It gives undefined for an unknown or missing id, which
  // `save` treats as nothing being returnable.
  const issuedLineOf = (detailId?: string) => issues.flatMap(({ lines }) => lines).find(({ id }) => id === detailId)

  const materialView = ({ id: stockOutId, stockOutNo }: Issue, line: IssueLine) => {
    const material = materialOf(line.materialNo)!
    const { modelName, modelSpec } = material
    // Order and task that the material was requested for.
    const { orderCode = '', taskId = '' } = (line.enteredFields ?? {}) as { orderCode?: string; taskId?: string }
    // The quantity issued less what returns of this line have requested: with 10 issued and 4
    // requested, 6 are left. Requested quantities count, so the amount is reserved before the
    // warehouse receives it.
    const ableReturnQuantity = returnableQuantity(line)
    return {
      ...unitFields(line.materialNo),
      ...placeFields(line),
      stockOutNo,
      stockOutId,
      stockOutDetailId: line.id,
      materialNo: line.materialNo,
      modelName,
      modelSpec,
      ableReturnQuantity,
      auxiliaryAbleReturnQuantity: auxiliary(material, ableReturnQuantity),
      totalApplyQuantity: sumOf(receiptStore.returnsOf(line), ({ requestedQuantity }) => requestedQuantity),
      totalStockInQuantity: sumOf(receiptStore.returnsOf(line), ({ receivedQuantity }) => receivedQuantity),
      orderCode,
      taskId,
    }
  }

  function returnableIssues({ factoryCode, supplyCode }: ReturnableQuery) {
    // Issues store the workshop as a partner name, so the code is converted to its name for the
    // comparison. Without a code, issues to any workshop match.
    return issues
      .filter(({ type, partner }) => type === 'producePicking' && (!supplyCode || partner === workshopName(supplyCode)))
      .map(issue => {
        // Lines of other factories and lines with nothing left are dropped. An issue that loses
        // its last line this way is removed by the filter below.
        const lines = issue.lines.filter(line => line.factoryCode === factoryCode && returnableQuantity(line) > 0)
        return { stockOutNo: issue.stockOutNo, materials: lines.map(line => materialView(issue, line)) }
      })
      .filter(({ materials }) => materials.length)
  }

  const returnView = ({ id, stockInNo, status, billDate, materialProperties, head }: Receipt) => ({
    materialProperties,
    ...head,
    id,
    stockInNo,
    status,
    billDate,
  })

  /** Saves a return. Stored lines that are not sent stay as they are. */
  function save({ stockInId, stockInDetailCommandList: lineBodies, ...head }: ReturnBody) {
    const existing = stockInId ? receiptStore.findReceipt(stockInId) : undefined
    // An id that finds nothing is refused instead of creating a second return.
    if (stockInId && !existing) return refuse(404, '单据不存在')
    if (existing && existing.status !== 'draft') return refuse(400, '单据已提交，不能修改')
    // Stored lines whose id was not sent come first, followed by the sent lines that are not
    // marked as deleted. If a and b are stored, and b is sent as deleted together with a new line,
    // the result is a and the new line. A sent id is kept, so the line can be matched again at the
    // next save.
    const lines = [
      ...(existing?.lines ?? []).filter(({ id }) => !lineBodies.some(row => row.id === id)),
      ...lineBodies
        .filter(({ deleted }) => !deleted)
        .map(row => ({
          ...receiptStore.line(row.materialNo, Number(row.applyQuantity)),
          ...(row.id && { id: row.id }),
          enteredFields: row,
        })),
    ]
    // Checked after merging, because deleting the last stored line also leaves the return empty.
    if (!lines.length) return refuse(400, '物料明细不能为空')
    // `existing` is excluded so that a draft does not compete with its own earlier quantity. With
    // 10 issued, 3 in another return and 4 in this draft, up to 7 may be entered, not 3. A line
    // whose source cannot be found is refused as well.
    const excessLine = lines.find(line => {
      const source = issuedLineOf(entryOf(line)?.sourceDetailId)
      return !source || line.requestedQuantity > returnableQuantity(source, existing)
    })
    if (excessLine) return refuse(400, `物料${excessLine.materialNo}可退数量不足`)
    // A new receipt is added only after the checks have passed, so a refused save leaves no empty
    // return in the store.
    const receipt = existing ?? receiptStore.add('PICK_RETURN_IN', [])
    // The receipt is changed in place, which keeps its id and number. Status and bill date are
    // copied out of `head`, because the other services read them from the receipt.
    Object.assign(receipt, { head, lines, partner: head.supplyName, status: head.status, billDate: head.billDate })
    // The place that the workshop entered is proposed to the warehouse.
    if (head.status === 'todo') for (const line of lines) receiptStore.propose({ lines: [line] }, entryOf(line)!)
    return succeed(head.status === 'todo' ? '提交成功' : '保存成功')
  }

  // Initial draft of a return.
  const pickingIssue = issues.find(({ type, lines }) => type === 'producePicking' && lines[0].issuedQuantity)!
  // Setup needs a picking issue whose first line has an issued quantity.
  const [firstLine] = pickingIssue.lines
  const { factoryCode, factoryName } = placeFields(firstLine)
  // Goes through the same checks as a sent return, so the 4 pieces count against the issued line
  // from the start.
  save({
    factoryCode,
    factoryName,
    supplyCode: 'C01',
    supplyName: workshopName('C01'),
    remark: '多领的轴承',
    status: 'draft',
    billDate: pickingIssue.billDate,
    stockInDetailCommandList: [
      {
        ...materialView(pickingIssue, firstLine),
        sourceBillNo: pickingIssue.stockOutNo,
        sourceBillId: pickingIssue.id,
        sourceDetailId: firstLine.id,
        applyQuantity: 4,
      },
    ],
  })

  return {
    'kzrStockIn/query-able-return-stock-out-app': ({
      keyword = '',
      ...query
    }: ReturnableQuery & { keyword?: string; pageNo: number; pageSize: number }) =>
      pageOf(
        returnableIssues(query).filter(
          ({ stockOutNo, materials }) =>
            stockOutNo.includes(keyword) ||
            materials.some(({ materialNo, modelName }) => materialNo.includes(keyword) || modelName.includes(keyword)),
        ),
        query,
      ),
    'kzrStockIn/query-able-return-stock-out-scan': ({ keyword, ...query }: ReturnableQuery & { keyword: string }) =>
      returnableIssues(query)
        .flatMap(({ materials }) => materials)
        .filter(({ stockOutNo, materialNo }) => textsOf(keyword).some(word => word === stockOutNo || word === materialNo)),

    'kzrStockIn/list-stock-in': ({ keyWord = '', status, ...page }: ReturnQuery) =>
      pageOf(
        returns()
          .filter(receipt => receipt.stockInNo.includes(keyWord) && (!status || receipt.status === status))
          .map(returnView),
        page,
      ),
    'kzrStockIn/get-stock-in-edit': ({ stockInId }: { stockInId: string }) => {
      // Each line's limit leaves this return out, as `save` does, so the form offers the same
      // maximum that saving accepts.
      const receipt = returns().find(({ id }) => id === stockInId)
      return (
        receipt && {
          ...returnView(receipt),
          stockInDetailExpVOList: receipt.lines.map(line => ({
            ...entryOf(line),
            id: line.id,
            applyQuantity: line.requestedQuantity,
            stockInQuantity: line.receivedQuantity,
            ableApplyQuantity: returnableQuantity(issuedLineOf(entryOf(line)!.sourceDetailId)!, receipt),
          })),
        }
      )
    },
    'kzrStockIn/create-stock-in': save,
    'kzrStockIn/update-stock-in': save,
    'kzrStockIn/delete-stock-in': (ids: string[]) => {
      // Ids that do not belong to a workshop's application are ignored.
      const selectedReturns = returns().filter(({ id }) => ids.includes(id))
      // A single submitted return refuses the whole selection before anything is removed.
      if (selectedReturns.some(({ status }) => status !== 'draft')) return refuse(400, '单据已提交，不能删除')
      // Removes from the shared array in place. The position is looked up for each receipt, since
      // every removal shifts those behind it.
      for (const receipt of selectedReturns) receiptStore.receipts.splice(receiptStore.receipts.indexOf(receipt), 1)
      return succeed('删除成功')
    },
    'kzrStockIn/cancel': ({ stockInId }: { stockInId: string }) => {
      const receipt = returns().find(({ id }) => id === stockInId)
      // An unknown id has no status and ends up here as well.
      if (receipt?.status !== 'todo') return refuse(400, '单据已入库或已取消')
      // The receipt stays in the store as closed, and is still listed.
      receipt.status = 'close'
      return succeed('取消成功')
    },
  }
}
