/*
 * Keeps requests for small amounts of material in one in-memory list, newest first. A request
 * starts as a draft from write, and submit turns its lines into a warehouse issue that stays
 * linked to it. From then on the request has no status of its own, since statusOf reads the one of
 * the linked issue. Creation also fills the list from the issues already present, so those and the
 * sales lines must exist beforehand.
 */
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import type { SalesLine } from '../sales'
import type { Issue, Issues } from './issues'
import { placeFields, type PlaceCodes } from './places'
import type { Quantity } from './quantities'

/** A line as the form sends it. */
export interface LineBody extends Partial<PlaceCodes> {
  /**
   * Null or empty for a line that has not been stored yet; write then assigns an id.
   */
  id?: string | null
  materialNo: string
  stockOutQuantity?: Quantity
  /** The user removed the line from the document. */
  deleted?: boolean
}
export interface HeadBody {
  relatedDocumentType?: string
  relationNo?: string
  relatedSalesNoIndex?: string
  billDate?: string
  applyBy?: string
  remark?: string
}

/** Request for small amounts of material. The warehouse gets a stock-out document once it is submitted. */
export interface PiecemealDocument {
  id: string
  stockOutNo: string
  head: HeadBody
  lines: LineBody[]
  issue?: Issue
}

interface Services {
  issues: Issues
  people: Person[]
  salesLines: SalesLine[]
}

export function createPiecemeal({ newId, newNumber }: Ids, { issues, people, salesLines }: Services) {
  const all: PiecemealDocument[] = []

  /** Writes a new document, or changes a draft. */
  function write(head: HeadBody, lines: LineBody[], document?: PiecemealDocument) {
    const target = document ?? { id: newId('piecemeal'), stockOutNo: newNumber('LX'), head, lines }
    const remainingLines = lines.filter(({ deleted }) => !deleted)
    // Changes the stored object in place, so references to a draft stay valid. The head is
    // replaced as a whole, not merged.
    Object.assign(target, { head, lines: remainingLines.map(line => ({ ...line, id: line.id || newId('piecemealDetail') })) })
    if (!document) all.unshift(target)
    return target
  }

  function submit(document: PiecemealDocument) {
    const { stockOutNo, head, lines } = document
    const requestedLines = lines.map(
      ({ materialNo, stockOutQuantity }) => [materialNo, Number(stockOutQuantity)] as [string, number],
    )
    document.issue = issues.add('piecemealOut', requestedLines, { stockOutNo, billDate: head.billDate })
    // Pairs lines by position, so issue lines must keep the order of the request. Codes below an
    // unknown level become empty: W101 without a factory leaves all four empty.
    document.issue.lines.forEach((line, at) => {
      const { factoryCode, warehouseCode, shelfAreaCode, shelfCode } = placeFields(lines[at])
      Object.assign(line, { factoryCode, warehouseCode, shelfAreaCode, shelfCode })
    })
  }

  const [order] = salesLines
  const { omOrder: relationNo, omProductindex: relatedSalesNoIndex } = order
  const applyBy = people.find(({ account }) => account === 'arvelin')!.id
  const head = { relatedDocumentType: '0', relationNo, relatedSalesNoIndex, applyBy, remark: '' }

  // Each stock-out document that the warehouse already has gets a matching request.
  const piecemealIssues = issues.issues.filter(({ type }) => type === 'piecemealOut')
  // Oldest first, because write puts each document on top. The filtered copy is sorted, not the
  // shared list.
  for (const issue of piecemealIssues.sort((one, other) => one.billDate.localeCompare(other.billDate))) {
    const { stockOutNo, billDate } = issue
    const lines = issue.lines.map(({ materialNo, requestedQuantity, ...place }) => ({
      materialNo,
      stockOutQuantity: requestedQuantity,
      factoryCode: place.factoryCode,
      warehouseCode: place.warehouseCode,
    }))
    // Replaces the number that write has just drawn with that of the issue.
    Object.assign(write({ ...head, billDate }, lines), { stockOutNo, issue })
  }
  write({ ...head, billDate: timeText(2).slice(0, 10), remark: '设备检修用' }, [
    { materialNo: 'M-2002', stockOutQuantity: 4, factoryCode: 'F1', warehouseCode: 'W101' },
  ])

  return {
    all,
    write,
    submit,
    findDocument: (stockOutNo: string) => all.find(document => document.stockOutNo === stockOutNo),
    /** "draft", or the status of the stock-out document. */
    statusOf: ({ issue }: PiecemealDocument) => issue?.status ?? 'draft',
  }
}
