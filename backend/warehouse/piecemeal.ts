import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import type { SalesLine } from '../sales'
import type { Issue, Issues } from './issues'
import { placeFields, type PlaceCodes } from './places'
import type { Quantity } from './quantities'

/** As the form sends it. */
export interface SentLine extends Partial<PlaceCodes> {
  id?: string | null
  materialNo: string
  stockOutQuantity?: Quantity
  /** The user took it out of the document. */
  deleted?: boolean
}
export interface SentHead {
  relatedDocumentType?: string
  relationNo?: string
  relatedSalesNoIndex?: string
  billDate?: string
  applyBy?: string
  remark?: string
}

/** Materials that somebody asks for in small amounts. The warehouse gets a document of it once it is handed in. */
export interface PiecemealDocument {
  id: string
  stockOutNo: string
  head: SentHead
  lines: SentLine[]
  issue?: Issue
}

interface Neighbours {
  issues: Issues
  people: Person[]
  salesLines: SalesLine[]
}

export function createPiecemeal({ newId, newNumber }: Ids, { issues, people, salesLines }: Neighbours) {
  const all: PiecemealDocument[] = []

  /** What is entered for a document: a new one, or a draft. */
  function write(head: SentHead, lines: SentLine[], document?: PiecemealDocument) {
    const written = document ?? { id: newId('piecemeal'), stockOutNo: newNumber('LX'), head, lines }
    const kept = lines.filter(({ deleted }) => !deleted)
    Object.assign(written, { head, lines: kept.map(line => ({ ...line, id: line.id || newId('piecemealDetail') })) })
    if (!document) all.unshift(written)
    return written
  }

  function handIn(document: PiecemealDocument) {
    const { stockOutNo, head, lines } = document
    const wanted = lines.map(({ materialNo, stockOutQuantity }) => [materialNo, Number(stockOutQuantity)] as [string, number])
    document.issue = issues.add('piecemealOut', wanted, { stockOutNo, billDate: head.billDate })
    document.issue.lines.forEach((line, at) => {
      const { factoryCode, warehouseCode, shelfAreaCode, shelfCode } = placeFields(lines[at])
      Object.assign(line, { factoryCode, warehouseCode, shelfAreaCode, shelfCode })
    })
  }

  const [order] = salesLines
  const { omOrder: relationNo, omProductindex: relatedSalesNoIndex } = order
  const applyBy = people.find(({ account }) => account === 'arvelin')!.id
  const head = { relatedDocumentType: '0', relationNo, relatedSalesNoIndex, applyBy, remark: '' }

  // What the warehouse has to do already was asked for by somebody.
  const asked = issues.issues.filter(({ type }) => type === 'piecemealOut')
  for (const issue of asked.sort((one, other) => one.billDate.localeCompare(other.billDate))) {
    const { stockOutNo, billDate } = issue
    const lines = issue.lines.map(({ materialNo, wanted, ...place }) => ({
      materialNo,
      stockOutQuantity: wanted,
      factoryCode: place.factoryCode,
      warehouseCode: place.warehouseCode,
    }))
    Object.assign(write({ ...head, billDate }, lines), { stockOutNo, issue })
  }
  write({ ...head, billDate: timeText(2).slice(0, 10), remark: '设备检修用' }, [
    { materialNo: 'M-2002', stockOutQuantity: 4, factoryCode: 'F1', warehouseCode: 'W101' },
  ])

  return {
    all,
    write,
    handIn,
    find: (stockOutNo: string) => all.find(document => document.stockOutNo === stockOutNo),
    /** "draft", or how far the warehouse is. */
    statusOf: ({ issue }: PiecemealDocument) => issue?.status ?? 'draft',
  }
}
