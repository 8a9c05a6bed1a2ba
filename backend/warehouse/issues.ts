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
  /** Of what the newer warehouse keeps. */
  stockOutBatchNoStockId?: string
}

export interface IssueLine extends PlaceCodes {
  id: string
  /** What it is called while goods are issued with it. */
  workId: string
  materialNo: string
  wanted: number
  issued: number
  /** What was left for a later visit. */
  draft?: { quantity?: Quantity; batches: IssueBatch[] }
  /** What the newer warehouse keeps until it is posted. */
  entries?: IssueEntry[]
  taken: StockRecord[]
  /** What was entered where the document was written by hand. */
  entered?: object
}

/** A document by which goods leave. */
export interface Issue {
  id: string
  stockOutNo: string
  type: string
  status: string
  materialProperties: string
  billDate: string
  partner: string
  /** A carrier of goods that waits to be emptied. */
  holderCode?: string
  head?: object
  lines: IssueLine[]
  /** Whoever wants the goods sent learns how far they are. */
  settled?: () => void
}

const prefixes: Record<string, string> = { shipment: 'XS', producePicking: 'LL', otherStock: 'QT' }

/** The documents of the factory, and what is booked with them. */
export function createIssues(stock: Stock, { newId, newNumber }: Ids) {
  const issues: Issue[] = []

  function add(type: string, lines: [materialNo: string, wanted: number, issued?: number][], more: Partial<Issue> = {}) {
    const issue: Issue = {
      id: newId('stockOut'),
      stockOutNo: newNumber(prefixes[type] ?? 'CK'),
      type,
      status: progress(lines.map(([, wanted, issued = 0]) => [wanted, issued])),
      materialProperties: 'OWN',
      billDate: timeText().slice(0, 10),
      partner: '',
      lines: lines.map(([materialNo, wanted, issued = 0]) => {
        const { factoryCode, warehouseCode } = stock.records.find(record => record.materialNo === materialNo)!
        return {
          id: newId('stockOutDetail'),
          workId: newId('stockOutWork'),
          materialNo,
          wanted,
          issued,
          taken: [],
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

  /** Where a line may take its goods from. A stock record is only what lies at the place that is named with it. */
  const recordsFor = (line: Partial<PlaceCodes> & { materialNo: string }, batch: IssueBatch = {}) =>
    batch.shelfModelId
      ? stock.at(batch).filter(({ id, materialNo }) => id === batch.shelfModelId && materialNo === line.materialNo)
      : stock
          .at({ ...line, ...(batch.warehouseCode ? batch : {}) })
          .filter(record => record.materialNo === line.materialNo && (!batch.batchNo || record.batchNo === batch.batchNo))

  /** Books what leaves with the lines: all of it, or nothing and why. */
  const book = (
    parts: { materialNo: string; from: StockRecord[]; quantity: number; serials?: IssueSerial[]; line?: IssueLine }[],
  ) =>
    stock.allOrNothing(() => {
      const taken = parts.map(part => {
        const named = part.serials?.map(({ serialNo }) => serialNo)
        return { ...part, records: stock.take(part.from, part.quantity, named) }
      })
      const short = taken.find(({ records }) => !records)
      if (short) return `物料${short.materialNo}可用库存不足`
      for (const { line, records } of taken) line?.taken.push(...records!)
      return undefined
    })

  /** What was asked for and not yet issued decides how far the document is. */
  function settle(issue: Issue) {
    issue.status = progress(issue.lines.map(({ wanted, issued }) => [wanted, issued]))
    issue.settled?.()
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
  // These are the first ones. What is added from now on stands above them.
  issues.reverse().forEach((issue, at) => (issue.billDate = timeText(at * 20).slice(0, 10)))

  return {
    issues,
    add,
    recordsFor,
    book,
    settle,
    find: (stockOutNo: string) => issues.find(issue => issue.stockOutNo === stockOutNo),
  }
}

export type Issues = ReturnType<typeof createIssues>

const available = (records: StockRecord[]) => sumOf(records, ({ quantity, reserved }) => quantity - reserved)
const factoryVOList = factories.map(({ code, name }) => ({ factoryCode: code, factoryName: name }))

/** A line as the work forms get it, with what was left there before or, where that is wanted, with a proposal. */
export function workLine(issue: Issue, line: IssueLine, { recordsFor }: Issues, proposes: boolean) {
  const { modelName, modelSpec, unitName, unitMeasure } = materialOf(line.materialNo)!
  const records = recordsFor(line)
  const left = round(line.wanted - line.issued)
  const proposed = proposes ? proposalFor(line.materialNo, records, left) : []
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
    stockOutQuantity: line.wanted,
    alreadyStockOutQuantity: line.issued,
    temporaryStorageStockOutQuantity: quantity,
    currentStockOutQuantity: left,
    stockQuantity: available(records),
    // Of what was kept it does not say from which stock records it is taken.
    stockOutWorkDetailBatchVoList: batches?.map(batch => ({ ...batch, shelfModelId: undefined })) ?? proposed,
  }
}

/** The oldest batches that make up the quantity. */
export function proposal(records: StockRecord[], wanted: number) {
  let left = wanted
  return oldestFirst(records).flatMap(record => {
    const quantity = Math.min(available([record]), left)
    left = round(left - quantity)
    const told = { batchNo: record.batchNo, quantity, availableQuantity: available([record]), shelfModelId: record.id }
    return quantity > 0 ? [{ ...placeFields(record), ...told }] : []
  })
}

/** The same as the older warehouse answers it: goods without batches come as one that has no number. */
export function proposalFor(materialNo: string, records: StockRecord[], wanted: number): IssueBatch[] {
  if (materialOf(materialNo)?.hasSerials) return proposal(records, wanted)
  const quantity = Math.min(available(records), wanted)
  return quantity > 0 ? [{ batchNo: '', quantity }] : []
}
