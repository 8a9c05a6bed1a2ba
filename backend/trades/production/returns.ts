import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { workshopName } from '../../production/requests'
import { pageOf } from '../../records'
import type { Issue, IssueLine } from '../../warehouse/issues'
import { materialOf, unitFields } from '../../warehouse/materials'
import { placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf, type Quantity } from '../../warehouse/quantities'
import type { Receipt, ReceiptLine } from '../../warehouse/receipts'
import { auxiliary } from '../../warehouse/stock'

interface Asked {
  factoryCode: string
  supplyCode?: string
}
interface ListAsked {
  keyWord?: string
  status?: string
  pageNo: number
  pageSize: number
}

/** A line as it was entered: it names the line of the issue that its material came with. */
interface Entered extends PlaceCodes {
  id?: string | null
  materialNo: string
  sourceDetailId: string
  sourceBillNo: string
  sourceBillId: string
  applyQuantity: Quantity
  batchNo?: string
  deleted?: boolean
}
interface Return {
  stockInId?: string
  factoryCode: string
  factoryName: string
  supplyCode: string
  supplyName: string
  remark?: string
  status: string
  billDate: string
  stockInDetailCommandList: Entered[]
}

const entryOf = ({ entered }: ReceiptLine) => entered as Entered | undefined
/** What a code says, be it the label of a material or of a document. */
const wordsOf = (code: string) => (code.startsWith('{') ? Object.values(JSON.parse(code) as object).map(String) : [code])

/** Material that a workshop did not use up goes back to the warehouse, which books it like all that comes in. */
export const productionReturns: Trade = ({ links, issues: { issues }, receipts: all }) => {
  links.push({ module: 'me', name: '生产管理', links: [['生产退料申请', 'production-return/index', 'lumbrisk']] })

  /** Those of a workshop. The warehouse knows others, which nobody has applied for. */
  const returns = () => all.receipts.filter(({ type, lines }) => type === 'PICK_RETURN_IN' && lines.some(entryOf))
  const returnable = (source: IssueLine, besides?: Receipt) =>
    round(source.issued - sumOf(all.returnsOf(source, besides), ({ wanted }) => wanted))
  const sourceOf = (detailId?: string) => issues.flatMap(({ lines }) => lines).find(({ id }) => id === detailId)

  const materialView = ({ id: stockOutId, stockOutNo }: Issue, line: IssueLine) => {
    const material = materialOf(line.materialNo)!
    const { modelName, modelSpec } = material
    // What it was asked for with.
    const { orderCode = '', taskId = '' } = (line.entered ?? {}) as { orderCode?: string; taskId?: string }
    const ableReturnQuantity = returnable(line)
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
      totalApplyQuantity: sumOf(all.returnsOf(line), ({ wanted }) => wanted),
      totalStockInQuantity: sumOf(all.returnsOf(line), ({ received }) => received),
      orderCode,
      taskId,
    }
  }

  function returnableFor({ factoryCode, supplyCode }: Asked) {
    return issues
      .filter(({ type, partner }) => type === 'producePicking' && (!supplyCode || partner === workshopName(supplyCode)))
      .map(issue => {
        const lines = issue.lines.filter(line => line.factoryCode === factoryCode && returnable(line) > 0)
        return { stockOutNo: issue.stockOutNo, materials: lines.map(line => materialView(issue, line)) }
      })
      .filter(({ materials }) => materials.length)
  }

  const shown = ({ id, stockInNo, status, billDate, materialProperties, head }: Receipt) => ({
    materialProperties,
    ...head,
    id,
    stockInNo,
    status,
    billDate,
  })

  /** Stored lines stay unless they are named, changed or as deleted. */
  function save({ stockInId, stockInDetailCommandList: sent, ...head }: Return) {
    const known = stockInId ? all.find(stockInId) : undefined
    if (stockInId && !known) return refuse(404, '单据不存在')
    if (known && known.status !== 'draft') return refuse(400, '单据已提交，不能修改')
    const lines = [
      ...(known?.lines ?? []).filter(({ id }) => !sent.some(row => row.id === id)),
      ...sent
        .filter(({ deleted }) => !deleted)
        .map(row => ({
          ...all.line(row.materialNo, Number(row.applyQuantity)),
          ...(row.id && { id: row.id }),
          entered: row,
        })),
    ]
    if (!lines.length) return refuse(400, '物料明细不能为空')
    const excess = lines.find(line => {
      const source = sourceOf(entryOf(line)?.sourceDetailId)
      return !source || line.wanted > returnable(source, known)
    })
    if (excess) return refuse(400, `物料${excess.materialNo}可退数量不足`)
    const receipt = known ?? all.add('PICK_RETURN_IN', [])
    Object.assign(receipt, { head, lines, partner: head.supplyName, status: head.status, billDate: head.billDate })
    // It is proposed to put the material where the workshop wants it.
    if (head.status === 'todo') for (const line of lines) all.propose({ lines: [line] }, entryOf(line)!)
    return done(head.status === 'todo' ? '提交成功' : '保存成功')
  }

  // A workshop has begun to give something back.
  const picked = issues.find(({ type, lines }) => type === 'producePicking' && lines[0].issued)!
  const [first] = picked.lines
  const { factoryCode, factoryName } = placeFields(first)
  save({
    factoryCode,
    factoryName,
    supplyCode: 'C01',
    supplyName: workshopName('C01'),
    remark: '多领的轴承',
    status: 'draft',
    billDate: picked.billDate,
    stockInDetailCommandList: [
      {
        ...materialView(picked, first),
        sourceBillNo: picked.stockOutNo,
        sourceBillId: picked.id,
        sourceDetailId: first.id,
        applyQuantity: 4,
      },
    ],
  })

  return {
    'kzrStockIn/query-able-return-stock-out-app': ({
      keyword = '',
      ...asked
    }: Asked & { keyword?: string; pageNo: number; pageSize: number }) =>
      pageOf(
        returnableFor(asked).filter(
          ({ stockOutNo, materials }) =>
            stockOutNo.includes(keyword) ||
            materials.some(({ materialNo, modelName }) => materialNo.includes(keyword) || modelName.includes(keyword)),
        ),
        asked,
      ),
    'kzrStockIn/query-able-return-stock-out-scan': ({ keyword, ...asked }: Asked & { keyword: string }) =>
      returnableFor(asked)
        .flatMap(({ materials }) => materials)
        .filter(({ stockOutNo, materialNo }) => wordsOf(keyword).some(word => word === stockOutNo || word === materialNo)),

    'kzrStockIn/list-stock-in': ({ keyWord = '', status, ...page }: ListAsked) =>
      pageOf(
        returns()
          .filter(receipt => receipt.stockInNo.includes(keyWord) && (!status || receipt.status === status))
          .map(shown),
        page,
      ),
    'kzrStockIn/get-stock-in-edit': ({ stockInId }: { stockInId: string }) => {
      const receipt = returns().find(({ id }) => id === stockInId)
      return (
        receipt && {
          ...shown(receipt),
          stockInDetailExpVOList: receipt.lines.map(line => ({
            ...entryOf(line),
            id: line.id,
            applyQuantity: line.wanted,
            stockInQuantity: line.received,
            ableApplyQuantity: returnable(sourceOf(entryOf(line)!.sourceDetailId)!, receipt),
          })),
        }
      )
    },
    'kzrStockIn/create-stock-in': save,
    'kzrStockIn/update-stock-in': save,
    'kzrStockIn/delete-stock-in': (ids: string[]) => {
      const wanted = returns().filter(({ id }) => ids.includes(id))
      if (wanted.some(({ status }) => status !== 'draft')) return refuse(400, '单据已提交，不能删除')
      for (const receipt of wanted) all.receipts.splice(all.receipts.indexOf(receipt), 1)
      return done('删除成功')
    },
    'kzrStockIn/cancel': ({ stockInId }: { stockInId: string }) => {
      const receipt = returns().find(({ id }) => id === stockInId)
      if (receipt?.status !== 'todo') return refuse(400, '单据已入库或已取消')
      receipt.status = 'close'
      return done('取消成功')
    },
  }
}
