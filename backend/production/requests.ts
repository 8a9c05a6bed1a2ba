import type { Ids } from '../ids'
import { timeText } from '../records'
import type { Issue, IssueLine, Issues } from '../warehouse/issues'
import { placeFields, type PlaceCodes } from '../warehouse/places'
import { sumOf, type Quantity } from '../warehouse/quantities'
import type { Receipts } from '../warehouse/receipts'
import { workshops } from './machines'
import type { ProductionTask } from './tasks'

/** As the forms send it. Those of a task name it once, the others in each line. */
export interface SentRequest {
  id?: string | null
  pickType?: string
  documentDate?: string
  factoryCode?: string
  workshopCode?: string
  taskId?: string
  detailList?: SentRequestLine[]
}

export interface SentRequestLine extends Partial<PlaceCodes> {
  itemCode: string
  applyPickQty?: Quantity
  taskId?: string | null
}

export interface RequestLine {
  id: string
  materialNo: string
  quantity: number
  taskCode: string
  /** All that was entered for it. */
  sent: SentRequestLine
  /** What the warehouse does about it. */
  issued?: IssueLine
}

/** What a workshop asks the warehouse for. It is a draft until it is handed in. */
export interface MaterialRequest {
  id: string
  requestNo: string
  pickType: string
  documentDate: string
  factoryCode: string
  workshopCode: string
  sent: SentRequest
  lines: RequestLine[]
  issue?: Issue
}

export const workshopName = (code: string) => workshops.find(({ workshopCode }) => workshopCode === code)?.workshopName ?? ''

export function createRequests(
  { newId, newNumber }: Ids,
  issues: Issues,
  receipts: Receipts,
  taskOf: (code: string) => ProductionTask | undefined,
) {
  const all: MaterialRequest[] = []

  /** What is entered for a request: the known one changes, if it is a draft. */
  function write(request: MaterialRequest, { detailList = [], ...sent }: SentRequest) {
    const task = taskOf(sent.taskId ?? '')
    Object.assign(request, {
      sent,
      pickType: sent.pickType || 'quotaPick',
      documentDate: sent.documentDate || timeText().slice(0, 10),
      factoryCode: sent.factoryCode || 'F1',
      workshopCode: sent.workshopCode || task?.workshopCode || 'C01',
      lines: detailList.map(line => ({
        id: newId('pickDetail'),
        materialNo: line.itemCode,
        quantity: Number(line.applyPickQty) || 0,
        taskCode: line.taskId || sent.taskId || '',
        sent: line,
      })),
    })
    return request
  }

  /** A new draft. */
  function add(sent: SentRequest) {
    const request = write({ id: newId('pick'), requestNo: newNumber('LS') } as MaterialRequest, sent)
    all.unshift(request)
    return request
  }

  /** The warehouse gets a document of it, by which it issues what was asked for. */
  function handIn(request: MaterialRequest) {
    const { lines, workshopCode, documentDate } = request
    request.issue = issues.add(
      'producePicking',
      lines.map(({ materialNo, quantity }) => [materialNo, quantity]),
      { partner: workshopName(workshopCode), billDate: documentDate },
    )
    request.issue.lines.forEach((issued, at) => {
      const { factoryCode, warehouseCode, shelfAreaCode, shelfCode } = placeFields(lines[at].sent)
      if (warehouseCode) Object.assign(issued, { factoryCode, warehouseCode, shelfAreaCode, shelfCode })
      issued.entered = { taskId: lines[at].taskCode, orderCode: taskOf(lines[at].taskCode)?.order.orderCode }
      lines[at].issued = issued
    })
  }

  function remove(request: MaterialRequest) {
    all.splice(all.indexOf(request), 1)
    if (request.issue) issues.issues.splice(issues.issues.indexOf(request.issue), 1)
  }

  // What the warehouse has to do already was asked for by somebody.
  const asked = issues.issues.filter(({ type, status }) => type === 'producePicking' && status !== 'checking')
  for (const issue of asked.reverse()) {
    const { workshopCode } = workshops.find(({ workshopName: name }) => name === issue.partner)!
    const detailList = issue.lines.map(({ materialNo, wanted, ...place }) => ({
      itemCode: materialNo,
      applyPickQty: wanted,
      factoryCode: place.factoryCode,
      warehouseCode: place.warehouseCode,
    }))
    const request = add({ workshopCode, documentDate: issue.billDate, detailList })
    request.issue = issue
    request.lines.forEach((line, at) => (line.issued = issue.lines[at]))
  }

  /** Sums what was asked for a task: of one material, or of all. What the warehouse has taken back no longer counts. */
  const sumFor =
    (quantityOf: (line: RequestLine) => number) =>
    (taskCode: string, materialNo = '') =>
      sumOf(
        all.flatMap(({ lines }) => lines).filter(line => line.taskCode === taskCode && line.materialNo.includes(materialNo)),
        line => quantityOf(line) - (line.issued ? sumOf(receipts.returnsOf(line.issued), ({ received }) => received) : 0),
      )

  return {
    all,
    add,
    write,
    handIn,
    remove,
    find: (id: string) => all.find(request => request.id === id),
    /** "draft", or how far the warehouse is: "todo", "partial", "done". */
    statusOf: ({ issue }: MaterialRequest) => issue?.status ?? 'draft',
    /** How much was asked for with the drafts, how much without them, and how much of it the warehouse has issued. */
    writtenFor: sumFor(({ quantity }) => quantity),
    handedInFor: sumFor(({ issued, quantity }) => (issued ? quantity : 0)),
    issuedFor: sumFor(({ issued }) => issued?.issued ?? 0),
  }
}
