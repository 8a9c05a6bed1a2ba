import type { IssueEntry, IssueLine, OutsourcingIssue, ReceiptLine, StoragePlace } from '@/pages/_arvelin/kzrcsto/records'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf, timeText } from '../../records'
import { categoryName, materialOf, materials, type Material } from '../../warehouse/materials'
import { factories, treeOf, type PlaceCodes } from '../../warehouse/places'
import { boms, firstOrders, processes, statusNames, vendors, type Order } from './orders'

type Page = { pageNo: number; pageSize: number }
type Question = PlaceCodes & { materialNo: string; batchNo?: string }
type Filters = Page &
  Record<'keyWord' | 'outsourceSupplierNo' | 'processType' | 'receiptStatus' | 'startTime' | 'endTime', string>

type SentPlace = Partial<StoragePlace>
type Issue = IssueLine & Partial<IssueEntry & StoragePlace> & Pick<OutsourcingIssue, 'workOrderId' | 'productDetailId'>
interface Receipt {
  outsourceWorkId: string
  receiveDetailList: (ReceiptLine & SentPlace & { outsourceWorkProductDetailId: string })[]
}

const placeOf = ({ factoryCode = '', warehouseCode = '', warehouseAreaCode = '', warehouseSpaceCode = '' }: SentPlace) => ({
  factoryCode,
  warehouseCode,
  shelfAreaCode: warehouseAreaCode,
  shelfCode: warehouseSpaceCode,
})

/** Where the vendor's goods go: into the factory's first warehouse, unless the receipt names one. */
function putAway<Line extends SentPlace>(line: Line): Line {
  if (line.warehouseCode) return line
  const factory = factories.find(({ code }) => code === line.factoryCode) ?? factories[0]
  const [warehouse] = factory.below
  const place = { factoryCode: factory.code, factoryName: factory.name, warehouseCode: warehouse.code }
  return { ...line, ...place, warehouseName: warehouse.name }
}

const vendorOf = ({ materialNo }: Material) =>
  vendors[materials.findIndex(entry => entry.materialNo === materialNo) % vendors.length]
const percentLost = (processCode?: string) => 100 * (processes.find(entry => entry.processCode === processCode)?.lossRate ?? 0)

const sumOf = <Line>(lines: Line[], value: (line: Line) => unknown) => lines.reduce((sum, line) => sum + Number(value(line)), 0)
const issuedOf = ({ issues }: Order) => sumOf(issues, line => line.sendNumApply)
const receivedOf = ({ receipts }: Order) => sumOf(receipts, line => line.receiveNumApply)
/** In what the order is counted: packets, where somebody counted them. */
const countedOf = ({ byPacket, receipts }: Order) =>
  sumOf(receipts, line => (byPacket && Number(line.unitNum)) || line.receiveNumApply)

export const outsourcing: Trade = ({ links, salesLines, stock, newId, newNumber, keyOf }) => {
  links.push({ module: 'sto', name: '委外加工', links: [['无工单委外', 'work-procedure/index', 'arvelin', 'arvelin-b']] })
  const orders = firstOrders()
  const find = (id: string) => orders.find(({ workOrderId }) => workOrderId === id)
  const shown = (order: Order) => ({
    ...order,
    issues: undefined,
    receipts: undefined,
    receiptStatusStr: statusNames[order.receiptStatus],
  })

  function save(sent: Order, receiptStatus: string) {
    const known = sent.workOrderId ? find(sent.workOrderId) : undefined
    if (known && known.receiptStatus !== '1') return refuse(400, '已提交的委外单不能修改')
    if (known) return void Object.assign(known, sent, { receiptStatus })
    const numbers = { workOrderId: newId('outsourcing'), outsourceWorkNo: newNumber('WW') }
    orders.unshift({ ...sent, ...numbers, issues: [], receipts: [], receiptStatus })
  }

  const setStatus = (ids: string[], receiptStatus: string) => ids.forEach(id => Object.assign(find(id) ?? {}, { receiptStatus }))

  /** The only product line of an order. */
  const productLineOf = (workOrderId: string) => keyOf('outsourcingProduct', workOrderId)

  function issue(sent: Issue) {
    const order = find(sent.workOrderId)
    if (!order || sent.productDetailId !== productLineOf(order.workOrderId)) return refuse(404, '委外单不存在')
    if (Number(sent.sendType) === 1) {
      const lying = stock.at(placeOf(sent)).filter(record => record.materialNo === sent.outsourceMaterialCode)
      const from = sent.batchNo ? lying.filter(record => record.batchNo === sent.batchNo) : lying
      if (!stock.take(from, Number(sent.sendNumApply))) return refuse(400, '可用库存不足')
    }
    order.issues.push({ ...sent, submitTime: timeText() })
    order.receiptStatus = issuedOf(order) < Number(order.outsourceNum) ? '999' : '6'
  }

  function receive({ outsourceWorkId, receiveDetailList: [sent] }: Receipt) {
    const order = find(outsourceWorkId)
    if (!order || sent?.outsourceWorkProductDetailId !== productLineOf(outsourceWorkId)) return refuse(404, '委外单不存在')
    const output = order.outsourceMaterialCode
    const line = { ...(output ? putAway(sent) : sent), batchNo: sent.batchNo || newNumber('W') }
    const { outsourceSupplier: supplierName } = order
    if (output) stock.put(placeOf(line), output, line.batchNo, Number(line.receiveNumApply), { supplierName })
    order.receipts.push({ ...line, outsourceMaterialName: order.outsourceMaterialName, submitTime: timeText() })
    order.receiptStatus = countedOf(order) < Number(order.outsourceNum) ? '7' : '8'
  }

  /** Every vendor gets an order of its own for the next process. */
  function sendOn(sent: Order & { outsourceReceiveVo: Receipt; outsourceWorkDetailList: Partial<Order>[] }) {
    const { outsourceReceiveVo, outsourceWorkDetailList, ...next } = sent
    const fault = receive(outsourceReceiveVo)
    if (fault) return fault
    for (const line of outsourceWorkDetailList) save({ ...next, ...line, workOrderId: '' } as Order, '6')
  }

  const lyingAt = ({ materialNo, batchNo = '', ...place }: Question) =>
    stock.at(place).filter(record => record.materialNo === materialNo && record.batchNo.includes(batchNo))

  const item = (material: Material, processCode?: string) => ({
    itemCode: material.materialNo,
    itemName: material.modelName,
    itemSpec: material.modelSpec,
    unitCode: material.unitName,
    vendorCode: vendorOf(material).value,
    vendorName: vendorOf(material).label,
    lossRate: percentLost(processCode),
    itemTypeName: categoryName(material.category),
    filelist: [{ thumbnailUrlForApp: 'product.png' }],
  })

  const replies: ReturnType<Trade> = {
    getPageInfo: ({ keyWord, startTime, endTime, pageNo, pageSize, ...wanted }: Filters) =>
      pageOf(
        orders
          .filter(
            order =>
              (order.outsourceWorkNo.includes(keyWord) || order.productName.includes(keyWord)) &&
              (!startTime || (order.receiptDate >= startTime && order.receiptDate <= endTime)) &&
              Object.entries(wanted).every(([field, value]) => !value || order[field as keyof Order] === value),
          )
          .map(shown),
        { pageNo, pageSize },
      ),
    deleteBatchWork: (ids: string[]) => {
      orders.splice(0, Infinity, ...orders.filter(({ workOrderId }) => !ids.includes(workOrderId)))
    },
    closeOffBatchWork: ({ ids }: { ids: string[] }) => setStatus(ids, '2'),
    auditBatchWork: ({ ids }: { ids: string[] }) => setStatus(ids, '4'),

    queryNoOrderWorkInfo: ({ id }: { id: string }) => shown(find(id)!),
    saveNoOrderWork: (sent: Order) => save(sent, '1'),
    submitNoOrderWork: (sent: Order) => save(sent, '3'),
    queryInfoForNoOrder: ({ id }: { id: string }) => {
      const order = find(id)!
      return {
        ...shown(order),
        sendDetailByStockList: order.issues.filter(line => Number(line.sendType) === 1),
        sendDetailBySourceSupplierList: order.issues.filter(line => Number(line.sendType) !== 1),
        receiveDetailList: order.receipts,
      }
    },

    queryNoOrderWorkInfoAndSendDetail: ({ id }: { id: string }) => {
      const { workOrderId, byPacket, issues } = find(id)!
      return { workOrderId, productDetailId: productLineOf(workOrderId), byPacket, sendType: null, sendDetails: issues }
    },
    findProductAvailableQuantity: (question: Question) => sumOf(lyingAt(question), stock.available),
    queryBatchNoStorage: (question: Question) =>
      lyingAt(question).map(record => ({
        batchNo: record.batchNo,
        grammage: 250,
        availableQuantity: stock.available(record),
        unitNum: stock.available(record) * 4,
        shelfModelId: record.id,
      })),
    sendSaveWorkInfo: issue,

    queryDetailInfoForNoOrder: ({ id }: { id: string }) => {
      const order = find(id)!
      const { unitMeasure } = materialOf(order.productCode)!
      const { outsourceNum } = order
      const receiveNum = receivedOf(order)
      const received = { receiveNum, unitNumCount: countedOf(order) }
      const line = { id: productLineOf(id), unitMeasure, outsourceNum, ...received, receivePrice: 0 }
      const receipt = { receiveOrderNo: `SL${order.outsourceWorkNo}`, receiptDate: timeText().slice(0, 10) }
      return { ...shown(order), id, ...receipt, receiveNum, productDetailList: [line] }
    },
    submit: receive,
    submitContinue: sendOn,

    listOutsourcingProcessByProduct: () =>
      processes.map(({ processName, processCode }) => ({ label: processName, value: processCode })),
    queryProcessInfoList: ({ operationNo }: { operationNo: string }) =>
      processes.filter(({ processCode }) => processCode > operationNo),
    getLossRates: (asked: { processCode: string }[]) =>
      asked.map(({ processCode }) => ({ lossRate: percentLost(processCode) / 100 })),
    getItemBomListNew: ({ itemCode, processCode }: { itemCode: string; processCode?: string }) =>
      (boms[itemCode] ?? []).map(code => {
        const { itemCode: value, itemName: label, lossRate: lossRatePercent, ...more } = item(materialOf(code)!, processCode)
        return { value, label, labelJoin: `${value}-${label}`, lossRatePercent, ...more }
      }),
    queryListItemInfoPage: (
      asked: Partial<Page> & { keyword?: string; categorysCode?: string; itemCodeEq?: string; processCode?: string },
    ) => {
      const { keyword = '', categorysCode = '', itemCodeEq, processCode } = asked
      const found = materials.filter(
        ({ materialNo, modelName, category }) =>
          (materialNo.includes(keyword) || modelName.includes(keyword)) &&
          category.startsWith(categorysCode) &&
          (!itemCodeEq || materialNo === itemCodeEq),
      )
      return pageOf(
        found.map(material => item(material, processCode)),
        asked,
      )
    },
    pageListWorkOrderProduct: ({ customKeyword, ...page }: Page & { customKeyword: string }) =>
      pageOf(
        salesLines.filter(line => [line.omOrder, line.omProductname].some(text => text.includes(customKeyword))),
        page,
      ),
    getVendorSelect: ({ vendorName }: { vendorName: string }) => vendors.filter(({ label }) => label.includes(vendorName)),
    getFacSgAll: () => treeOf(factories),
  }
  return Object.fromEntries(Object.entries(replies).map(([ending, reply]) => [`work-procedure/${ending}`, reply]))
}
