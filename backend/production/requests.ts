import type { Ids } from '../ids'
import { timeText } from '../records'
import type { Issue, IssueLine, Issues } from '../warehouse/issues'
import { placeFields, type PlaceCodes } from '../warehouse/places'
import { sumOf, type Quantity } from '../warehouse/quantities'
import type { Receipts } from '../warehouse/receipts'
import { workshops } from './machines'
import type { ProductionTask } from './tasks'

/** A request as the forms send it. Requests for one task name it in the head, others in each line. */
export interface RequestBody {
  id?: string | null
  pickType?: string
  documentDate?: string
  factoryCode?: string
  workshopCode?: string
  taskId?: string
  detailList?: RequestLineBody[]
}

export interface RequestLineBody extends Partial<PlaceCodes> {
  itemCode: string
  applyPickQty?: Quantity
  taskId?: string | null
}

export interface RequestLine {
  id: string
  materialNo: string
  quantity: number
  taskCode: string
  /** The line as it was sent. */
  body: RequestLineBody
  /** Line of the warehouse document that issues the material. Set once the request is submitted. */
  issueLine?: IssueLine
}

/** A workshop's request for material. It is a draft until it is submitted to the warehouse. */
export interface MaterialRequest {
  id: string
  requestNo: string
  pickType: string
  documentDate: string
  factoryCode: string
  workshopCode: string
  body: RequestBody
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

  /** Writes the entered fields into a request, which is new or a draft. */
  function write(request: MaterialRequest, { detailList = [], ...body }: RequestBody) {
    const task = taskOf(body.taskId ?? '')
    Object.assign(request, {
      body,
      pickType: body.pickType || 'quotaPick',
      documentDate: body.documentDate || timeText().slice(0, 10),
      factoryCode: body.factoryCode || 'F1',
      workshopCode: body.workshopCode || task?.workshopCode || 'C01',
      lines: detailList.map(line => ({
        id: newId('pickDetail'),
        materialNo: line.itemCode,
        quantity: Number(line.applyPickQty) || 0,
        taskCode: line.taskId || body.taskId || '',
        body: line,
      })),
    })
    return request
  }

  function add(body: RequestBody) {
    const request = write({ id: newId('pick'), requestNo: newNumber('LS') } as MaterialRequest, body)
    all.unshift(request)
    return request
  }

  /** Submits a request: the warehouse gets a stock-out document with its lines. */
  function submit(request: MaterialRequest) {
    const { lines, workshopCode, documentDate } = request
    request.issue = issues.add(
      'producePicking',
      lines.map(({ materialNo, quantity }) => [materialNo, quantity]),
      { partner: workshopName(workshopCode), billDate: documentDate },
    )
    request.issue.lines.forEach((issueLine, at) => {
      const { factoryCode, warehouseCode, shelfAreaCode, shelfCode } = placeFields(lines[at].body)
      if (warehouseCode) Object.assign(issueLine, { factoryCode, warehouseCode, shelfAreaCode, shelfCode })
      issueLine.enteredFields = { taskId: lines[at].taskCode, orderCode: taskOf(lines[at].taskCode)?.order.orderCode }
      lines[at].issueLine = issueLine
    })
  }

  function remove(request: MaterialRequest) {
    all.splice(all.indexOf(request), 1)
    if (request.issue) issues.issues.splice(issues.issues.indexOf(request.issue), 1)
  }

  // Each picking document that the warehouse already has gets a matching request.
  const pickingIssues = issues.issues.filter(({ type, status }) => type === 'producePicking' && status !== 'checking')
  for (const issue of pickingIssues.reverse()) {
    const { workshopCode } = workshops.find(({ workshopName: name }) => name === issue.partner)!
    const detailList = issue.lines.map(({ materialNo, requestedQuantity, ...place }) => ({
      itemCode: materialNo,
      applyPickQty: requestedQuantity,
      factoryCode: place.factoryCode,
      warehouseCode: place.warehouseCode,
    }))
    const request = add({ workshopCode, documentDate: issue.billDate, detailList })
    request.issue = issue
    request.lines.forEach((line, at) => (line.issueLine = issue.lines[at]))
  }

  /**
   * Sums a quantity over the request lines of a task, for one material or all. What the warehouse has taken back is subtracted.
   */
  const sumFor =
    (quantityOf: (line: RequestLine) => number) =>
    (taskCode: string, materialNo = '') =>
      sumOf(
        all.flatMap(({ lines }) => lines).filter(line => line.taskCode === taskCode && line.materialNo.includes(materialNo)),
        line =>
          quantityOf(line) -
          (line.issueLine ? sumOf(receipts.returnsOf(line.issueLine), ({ receivedQuantity }) => receivedQuantity) : 0),
      )

  return {
    all,
    add,
    write,
    submit,
    remove,
    find: (id: string) => all.find(request => request.id === id),
    /** "draft", or the status of the warehouse document: "todo", "partial" or "done". */
    statusOf: ({ issue }: MaterialRequest) => issue?.status ?? 'draft',
    /** Quantities of a task: requested including drafts, submitted to the warehouse, and issued by it. */
    requestedFor: sumFor(({ quantity }) => quantity),
    submittedFor: sumFor(({ issueLine, quantity }) => (issueLine ? quantity : 0)),
    issuedFor: sumFor(({ issueLine }) => issueLine?.issuedQuantity ?? 0),
  }
}
