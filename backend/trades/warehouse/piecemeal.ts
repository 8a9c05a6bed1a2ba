import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { createPiecemeal, type PiecemealDocument, type HeadBody, type LineBody } from '../../warehouse/piecemeal'
import { placeFields } from '../../warehouse/places'
import { finished } from '../../workOrders/orders'
import { secondUnits } from './materials'
import { placeLists } from './places'

interface DocumentQuery {
  pageNo: number
  pageSize: number
  keyWord?: string
  status?: string
  startTime?: string
  endTime?: string
}

interface DocumentBody extends HeadBody {
  stockOutNo?: string
  status: 'draft' | 'todo'
  createdStockOutDetailCommandList?: LineBody[]
  updatedStockOutDetailCommandList?: LineBody[]
}

interface PlaceQuery {
  materialNo: string
  facCode?: string
  sgCode?: string
  subCode?: string
}

/**
 * queryStatusCondition turns these pairs into the choices of the status filter, in this order, so
 * a new status must be added here to become selectable.
 */
const statusNames = { draft: '草稿', todo: '待出库', partial: '部分出库', done: '已出库', close: '已取消' }
const unknownDocument = refuse(404, '单据不存在')

/** Requests of arvelin's users for small amounts of material. */
export const piecemeal: Trade = factory => {
  const { stock, people, workOrders } = factory
  const { all, write, submit, findDocument, statusOf } = createPiecemeal(factory, factory)
  // Gives an empty string for a missing or unknown id, so the views can show the result as it is.
  const nameOf = (id?: string) => people.find(person => person.id === id)?.realName ?? ''

  factory.links.push({
    module: 'sm',
    name: '领料管理',
    links: [['零星领料申请', 'piecemealDelivery/index', 'arvelin', 'arvelin-b', 'arvelin-m', 'arvelin-n']],
  })

  function lineView(line: LineBody) {
    // The assertion relies on save, which refuses lines whose material is unknown.
    const { modelName, modelSpec, unitName } = materialOf(line.materialNo)!
    const auxiliaryUnitList = secondUnits(line.materialNo)
    // The looked-up names come last and so replace any that were stored with the line.
    return { ...line, ...placeFields(line), modelName, modelSpec, unitName, auxiliaryUnitList }
  }

  // Creates or changes a document, depending on whether the request carries a stockOutNo. The
  // rest, `head`, is stored without number, status and lines, which are handled separately.
  function save({
    createdStockOutDetailCommandList,
    updatedStockOutDetailCommandList,
    stockOutNo,
    status,
    ...head
  }: DocumentBody) {
    const lines = createdStockOutDetailCommandList ?? updatedStockOutDetailCommandList ?? []
    const existing = findDocument(stockOutNo ?? '')
    if (stockOutNo && !existing) return unknownDocument
    if (existing?.issue) return refuse(400, '单据已提交，不能修改')
    // A missing or non-numeric quantity becomes NaN, and NaN > 0 is false, so such a line is
    // refused like one with quantity 0.
    const invalidLine = lines.find(
      line => !(materialOf(line.materialNo) && Number(line.stockOutQuantity) > 0 && line.warehouseCode),
    )
    if (invalidLine) return refuse(400, `物料${invalidLine.materialNo}的数量或仓库有误`)
    // The checks above come before this first change, so a refused request leaves the stored
    // document as it was. Submitting needs the written document and therefore follows.
    const document = write(head, lines, existing)
    if (status === 'todo') submit(document)
    return undefined
  }

  const listRow = (document: PiecemealDocument) => {
    // The status is worked out by statusOf and set after the spread of the head, so the list
    // filter compares the current one.
    const { id, stockOutNo, head } = document
    return { ...head, id, stockOutNo, status: statusOf(document), applyPerson: nameOf(head.applyBy) }
  }

  return {
    'kzrStockOut/query-piecemeal-out-list': ({ keyWord = '', status, startTime, endTime = '', ...page }: DocumentQuery) =>
      pageOf(
        all
          .map(listRow)
          .filter(
            ({ stockOutNo, relationNo = '', billDate = '', ...document }) =>
              [stockOutNo, relationNo].some(text => text.includes(keyWord)) &&
              (!status || document.status === status) &&
              (!startTime || (billDate >= startTime && billDate <= endTime)),
          ),
        page,
      ),
    'kzrStockOut/queryStatusCondition': () => Object.entries(statusNames).map(([code, name]) => ({ code, name })),
    /** The details lack the type of the related document, which only the list contains. */
    'kzrStockOut/query-info': ({ stockOutNo }: { stockOutNo: string }) => {
      const document = findDocument(stockOutNo)
      if (!document) return unknownDocument
      const { relationNo, applyBy, billDate, remark } = document.head
      return {
        relationNo,
        applyBy,
        applyPerson: nameOf(applyBy),
        billDate,
        remark,
        stockOutDetailVoList: document.lines.map(lineView),
      }
    },
    'kzrStockOut/create-stock-out': save,
    'kzrStockOut/update-stock-out': save,
    'kzrStockOut/batch-delete': ({ stockOutIds }: { stockOutIds: string[] }) => {
      // filter returns an array of its own, so removing documents from `all` in the loop below
      // does not skip any.
      const selectedDocuments = all.filter(({ id }) => stockOutIds.includes(id))
      if (!selectedDocuments.length) return unknownDocument
      // A single submitted document stops the whole deletion, before anything is removed.
      if (selectedDocuments.some(({ issue }) => issue)) return refuse(400, '单据已提交，不能删除')
      for (const document of selectedDocuments) all.splice(all.indexOf(document), 1)
      return undefined
    },
    'kzrStockOut/minor-cancel': ({ stockOutNo }: { stockOutNo: string }) => {
      // A document that has not been submitted has no issue and gets the same answer as an unknown
      // number.
      const issue = findDocument(stockOutNo)?.issue
      if (!issue) return unknownDocument
      if (issue.status !== 'todo') return refuse(400, '仓库已开始出库，不能取消')
      issue.status = 'close'
      return undefined
    },

    'kzrStockOut/list-able-picked-wm-order': ({
      keyword = '',
      ...page
    }: {
      keyword?: string
      pageNo: number
      pageSize: number
    }) =>
      pageOf(
        workOrders.orders
          .filter(({ status }) => status !== 0 && status !== finished)
          .map(({ orderCode, materialNo: productCode }) => {
            const { modelName: productName, modelSpec: productSpec } = materialOf(productCode)!
            // The keyword is compared with each of these values, so a field added here becomes
            // searchable and has to be a string.
            return { orderCode, productCode, productName, productSpec }
          })
          .filter(order => Object.values(order).some(text => text.includes(keyword))),
        page,
      ),
    'shelf-stock/getWarehouseCodeByItemCodeForAPP': ({ materialNo, facCode, sgCode, subCode }: PlaceQuery) => {
      // placeLists fills just one of the four lists, hence the optional calls below. Without a
      // factory code, 'all' asks for the factories.
      const { facList, sgList, subList, locationList } = placeLists({ facCode: facCode ?? 'all', sgCode, subCode }, stock)
      const place = { factoryCode: facCode, warehouseCode: sgCode, shelfAreaCode: subCode }
      // Tests a place one level below the chosen one. With F1 and W102 chosen, `below` adds an
      // area, and the area stays in the list only if a record there has this material with an
      // available amount above 0.
      const hasStock = (below: object) =>
        stock.at({ ...place, ...below }).some(record => record.materialNo === materialNo && stock.available(record) > 0)
      return {
        facList: facList?.filter(({ facCode: factoryCode }) => hasStock({ factoryCode })),
        sgList: sgList?.filter(({ sgCode: warehouseCode }) => hasStock({ warehouseCode })),
        subList: subList?.filter(({ subStorageCode: shelfAreaCode }) => hasStock({ shelfAreaCode })),
        locationList: locationList?.filter(({ locationCode: shelfCode }) => hasStock({ shelfCode })),
      }
    },
  }
}
