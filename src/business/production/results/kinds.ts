/*
 * Gives two kinds of production records one common shape, so that the same cards can show either.
 * `pages` joins a service call with the function that maps its rows, and `recordKinds` adds the
 * title and the label. Only the label of reported batches uses the task code.
 */
import type { PageRequest } from '@/kit/pagedList'
import { batchLabel, checkSheet, inBothUnits, type Labelled } from './labels'
import { results, type CheckRecord, type ReportRecord } from './service'

/** A reported batch as its card shows it. */
export interface RecordCardData extends Labelled {
  number?: string
  material: string
  quality?: string | null
  orderLine?: string
  quantity: string
}

/**
 * Leaves out missing parts, so that "M1", "支架" and no specification give "M1 / 支架".
 */
const joined = (...texts: unknown[]) => texts.filter(Boolean).join(' / ')

/**
 * The spread comes first and keeps `id`, `recordId` and `processCode`, which the label needs.
 */
const fromReport = (record: ReportRecord): RecordCardData => ({
  ...record,
  number: record.batchNo,
  material: joined(record.matCode, record.matName, record.matSpec),
  quality: record.itemType,
  quantity: inBothUnits(record.mainQuantity, record.mainQuantityName, record.secondQuantity, record.secondQuantityName),
})
const fromCheck = (record: CheckRecord): RecordCardData => ({
  ...record,
  number: record.checkTaskNo,
  material: joined(record.materialCode, record.materialName, record.materialSpec),
  quantity: inBothUnits(record.checkNum, record.checkUnit, record.checkSecondNum, record.checkSecondUnit),
})

type RecordQuery = PageRequest & { productionOrderCode: string; processCode?: string }
const pages =
  <Row>(
    ask: (query: RecordQuery) => Promise<{ data: { list?: Row[] | null; total?: number } | null }>,
    read: (row: Row) => RecordCardData,
  ) =>
  async (query: RecordQuery) => {
    const { data } = await ask(query)
    // Without data both fields are undefined, which differs from an empty list and a total of 0.
    return { list: data?.list?.map(read), total: data?.total }
  }

/** The two kinds of records of a task: batches that went into stock, and batches sent to full inspections. */
export const recordKinds = {
  report: { title: '报工记录', find: pages(results.getReported, fromReport), label: batchLabel },
  check: { title: '全检记录', find: pages(results.getChecks, fromCheck), label: () => checkSheet },
}
