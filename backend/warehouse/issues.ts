import type { Ids } from '../ids'
import { timeText } from '../records'
import type { IssueEntry } from './issueEntries'
import { materialOf } from './materials'
import { factories, placeFields, type PlaceCodes } from './places'
import { progress, round, sumOf, type Quantity } from './quantities'
import { oldestFirst, type Stock, type StockRecord } from './stock'

export interface IssueSerial {
  serialNo: string
  quantity?: Quantity
}

export interface IssueBatch extends Partial<PlaceCodes> {
  batchNo?: string
  quantity?: Quantity
  shelfModelId?: string | null
  stockOutWorkSerialCommandList?: IssueSerial[] | null
  /** Id of an entry that the newer warehouse service has stored. */
  stockOutBatchNoStockId?: string
}

export interface IssueLine extends PlaceCodes {
  id: string
  /** Id of the line in the forms that issue goods. */
  workId: string
  materialNo: string
  requestedQuantity: number
  issuedQuantity: number
  /** Draft of an issue, saved for later. */
  draft?: { quantity?: Quantity; batches: IssueBatch[] }
  /** Entries that the newer warehouse service stores until they are posted. */
  entries?: IssueEntry[]
  takenRecords: StockRecord[]
  /** The line as it was entered, if users write the document themselves. */
  enteredFields?: object
}

/** A stock-out document. */
export interface Issue {
  id: string
  stockOutNo: string
  type: string
  status: string
  materialProperties: string
  billDate: string
  partner: string
  /** Code of a carrier, such as a pallet, whose goods belong to the document. */
  holderCode?: string
  head?: object
  lines: IssueLine[]
  /** Called when the status of the document has been updated. */
  onStatusChange?: () => void
}

const prefixes: Record<string, string> = { shipment: 'XS', producePicking: 'LL', otherStock: 'QT' }

/** The stock-out documents of the factory, and their postings. */
export function createIssues(stock: Stock, { newId, newNumber }: Ids) {
  const issues: Issue[] = []

  function add(type: string, lines: [materialNo: string, requested: number, issued?: number][], more: Partial<Issue> = {}) {
    const issue: Issue = {
      id: newId('stockOut'),
      stockOutNo: newNumber(prefixes[type] ?? 'CK'),
      type,
      status: progress(lines.map(([, requested, issued = 0]) => [requested, issued])),
      materialProperties: 'OWN',
      billDate: timeText().slice(0, 10),
      partner: '',
      lines: lines.map(([materialNo, requestedQuantity, issuedQuantity = 0]) => {
        const { factoryCode, warehouseCode } = stock.records.find(record => record.materialNo === materialNo)!
        return {
          id: newId('stockOutDetail'),
          workId: newId('stockOutWork'),
          materialNo,
          requestedQuantity,
          issuedQuantity,
          takenRecords: [],
          factoryCode,
          warehouseCode,
          shelfAreaCode: '',
          shelfCode: '',
        }
      }),
      ...more,
    }
    issues.unshift(issue)
    return issue
  }

  /** Stock records that a line can be issued from. `shelfModelId` names one record, which has to be at the given place. */
  const recordsFor = (line: Partial<PlaceCodes> & { materialNo: string }, batch: IssueBatch = {}) =>
    batch.shelfModelId
      ? stock.at(batch).filter(({ id, materialNo }) => id === batch.shelfModelId && materialNo === line.materialNo)
      : stock
          .at({ ...line, ...(batch.warehouseCode ? batch : {}) })
          .filter(record => record.materialNo === line.materialNo && (!batch.batchNo || record.batchNo === batch.batchNo))

  /** Takes the goods of all parts from stock. If one part is short, nothing is taken, and an error message is returned. */
  const book = (
    parts: { materialNo: string; from: StockRecord[]; quantity: number; serials?: IssueSerial[]; line?: IssueLine }[],
  ) =>
    stock.allOrNothing(() => {
      const takenParts = parts.map(part => {
        const serialNos = part.serials?.map(({ serialNo }) => serialNo)
        return { ...part, records: stock.take(part.from, part.quantity, serialNos) }
      })
      const shortPart = takenParts.find(({ records }) => !records)
      if (shortPart) return `物料${shortPart.materialNo}可用库存不足`
      for (const { line, records } of takenParts) line?.takenRecords.push(...records!)
      return undefined
    })

  /** Updates the status of a document from the issued quantities of its lines. */
  function settle(issue: Issue) {
    issue.status = progress(issue.lines.map(({ requestedQuantity, issuedQuantity }) => [requestedQuantity, issuedQuantity]))
    issue.onStatusChange?.()
  }

  add(
    'shipment',
    [
      ['M-3002', 30],
      ['M-3001', 3],
    ],
    { partner: '华东自动化设备有限公司', holderCode: 'ZJ-0001' },
  )
  add('shipment', [['M-3002', 60, 20]], { partner: '宁波港口机械厂' })
  add('shipment', [['M-3001', 2]], { partner: '苏州精密仪器有限公司', materialProperties: 'CUSTOMER' })
  for (const name of ['杭州', '无锡', '常州', '南通']) add('shipment', [['M-3002', 5]], { partner: `${name}智能装备有限公司` })
  add(
    'producePicking',
    [
      ['M-1001', 80],
      ['M-2001', 200],
      ['M-2003', 2],
    ],
    { partner: '装配车间' },
  )
  add('producePicking', [['M-1002', 45.5]], { partner: '机加工车间', status: 'checking' })
  add('producePicking', [['M-2002', 30, 10]], { partner: '装配车间' })
  add('otherStock', [['M-2004', 4]])
  add('otherStock', [
    ['M-1003', 25],
    ['M-1004', 12.5],
  ])
  add('piecemealOut', [['M-1003', 10]])
  add('purchaseOut', [['M-2002', 6]], { partner: '洛阳轴承销售中心' })
  add('outsourceReceive', [['M-1002', 20]], { partner: '昆山精密加工厂' })
  add('scrapOut', [['M-2001', 15]])
  add(
    'outSourceIssue',
    [
      ['M-1001', 60],
      ['M-2001', 100],
    ],
    { partner: '常熟表面处理有限公司' },
  )
  add('TRANSFER_OUT', [['M-1004', 30]])
  for (const type of ['piecemealOut', 'purchaseOut', 'outsourceReceive', 'scrapOut', 'outSourceIssue', 'TRANSFER_OUT'])
    add(type, [['M-2001', 12, 12]], { partner: '宁波紧固件有限公司' })
  // Initial documents. Later ones are added above them.
  issues.reverse().forEach((issue, at) => (issue.billDate = timeText(at * 20).slice(0, 10)))

  return {
    issues,
    add,
    recordsFor,
    book,
    settle,
    findIssue: (stockOutNo: string) => issues.find(issue => issue.stockOutNo === stockOutNo),
  }
}

export type Issues = ReturnType<typeof createIssues>

const available = (records: StockRecord[]) => sumOf(records, ({ quantity, reserved }) => quantity - reserved)
const factoryVOList = factories.map(({ code, name }) => ({ factoryCode: code, factoryName: name }))

/** A line as the issue forms get it: with its saved draft, else with proposed batches if `withProposal` is set. */
export function workLine(issue: Issue, line: IssueLine, { recordsFor }: Issues, withProposal: boolean) {
  const { modelName, modelSpec, unitName, unitMeasure } = materialOf(line.materialNo)!
  const records = recordsFor(line)
  const openQuantity = round(line.requestedQuantity - line.issuedQuantity)
  const proposedBatches = withProposal ? proposalFor(line.materialNo, records, openQuantity) : []
  const { quantity = null, batches } = line.draft ?? {}
  return {
    id: line.workId,
    stockOutId: issue.id,
    stockOutDetailId: line.id,
    materialNo: line.materialNo,
    modelName,
    modelSpec,
    unitName,
    unitMeasure,
    ...placeFields(line),
    factoryVOList,
    stockOutQuantity: line.requestedQuantity,
    alreadyStockOutQuantity: line.issuedQuantity,
    temporaryStorageStockOutQuantity: quantity,
    currentStockOutQuantity: openQuantity,
    stockQuantity: available(records),
    // Saved drafts do not name the stock records that they take from.
    stockOutWorkDetailBatchVoList: batches?.map(batch => ({ ...batch, shelfModelId: undefined })) ?? proposedBatches,
  }
}

/** Proposes the oldest batches that make up the quantity. */
export function proposal(records: StockRecord[], requested: number) {
  let remaining = requested
  return oldestFirst(records).flatMap(record => {
    const quantity = Math.min(available([record]), remaining)
    remaining = round(remaining - quantity)
    const batchFields = { batchNo: record.batchNo, quantity, availableQuantity: available([record]), shelfModelId: record.id }
    return quantity > 0 ? [{ ...placeFields(record), ...batchFields }] : []
  })
}

/** Batch proposal of the older warehouse service. Materials without serial numbers get one batch without a number. */
export function proposalFor(materialNo: string, records: StockRecord[], requested: number): IssueBatch[] {
  if (materialOf(materialNo)?.hasSerials) return proposal(records, requested)
  const quantity = Math.min(available(records), requested)
  return quantity > 0 ? [{ batchNo: '', quantity }] : []
}
