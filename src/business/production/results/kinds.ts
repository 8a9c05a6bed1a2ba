import type { PageAsked } from '@/kit/pagedList'
import { batchLabel, checkSheet, inBothUnits, type Labelled } from './labels'
import { results, type CheckRecord, type ReportRecord } from './service'

/** What a card says of something that was reported. */
export interface Recorded extends Labelled {
  number?: string
  material: string
  quality?: string | null
  orderLine?: string
  quantity: string
}

const joined = (...texts: unknown[]) => texts.filter(Boolean).join(' / ')

const reported = (record: ReportRecord): Recorded => ({
  ...record,
  number: record.batchNo,
  material: joined(record.matCode, record.matName, record.matSpec),
  quality: record.itemType,
  quantity: inBothUnits(record.mainQuantity, record.mainQuantityName, record.secondQuantity, record.secondQuantityName),
})
const sentToCheck = (record: CheckRecord): Recorded => ({
  ...record,
  number: record.checkTaskNo,
  material: joined(record.materialCode, record.materialName, record.materialSpec),
  quantity: inBothUnits(record.checkNum, record.checkUnit, record.checkSecondNum, record.checkSecondUnit),
})

type Asked = PageAsked & { productionOrderCode: string; processCode?: string }
const pages =
  <Row>(ask: (asked: Asked) => Promise<{ data: { list?: Row[] | null; total?: number } | null }>, read: (row: Row) => Recorded) =>
  async (asked: Asked) => {
    const { data } = await ask(asked)
    return { list: data?.list?.map(read), total: data?.total }
  }

/** What can be looked up of a task: what went into stock, and what was sent to full inspections. */
export const recordKinds = {
  report: { title: '报工记录', find: pages(results.getReported, reported), label: batchLabel },
  check: { title: '全检记录', find: pages(results.getChecks, sentToCheck), label: () => checkSheet },
}
