/*
 * Adapts the shared list of production records to two sources: the records of one task, or those
 * of a general query. Both reach the list in the same grouped form, so rules, fields and
 * corrections need no distinction between them. `find` evens out the difference.
 */
import type { RecordEdition } from '@/business/production/workshop/reported/edition'
import { quantityRules, sharedFieldRules } from '@/business/production/workshop/reported/change'
import type { ReportRecord } from '@/business/production/workshop/reported/records'
import { quantityFields, storageField } from '@/business/production/workshop/reported/fields'
import { shortageInText } from '@/business/production/workshop/report/shortage'
import type { WorkshopService } from '@/business/production/workshop/service'
import { storedNumber } from '@/utils/decimal'

/**
 * Shows three figures as one text. A figure of 0 is shown like a missing one: 4 pallets of 25 with
 * a remainder of 0 give '4/25/--'.
 */
const pallets = ({ palletsNum, palletsPerNum, surplusPalletsNum }: ReportRecord) =>
  [palletsNum, palletsPerNum, surplusPalletsNum].map(figure => storedNumber(figure) || '--').join('/')

/** Edition of vantrel's production records. `ofTask`: only those of one task, which the service sends one by one. */
export const vantrelRecords = (service: WorkshopService, ofTask: boolean): RecordEdition => ({
  service,
  async find(recordQuery) {
    if (!ofTask) return (await service.getReportRecord(recordQuery)).data
    const { data } = await service.getDetailReportRecord(recordQuery)
    // Makes each record a group with itself as the only detail, since `hasGroups` is set for both
    // sources. Three records become three groups, and the other fields of the answer, such as a
    // total, are kept.
    return { ...data, list: data?.list?.map(record => ({ ...record, details: [record] })) }
  },
  getUnits: service.getUnitsByItemcodes,
  hasGroups: true,
  fixedFigures: ['palletsPerNum', 'modeWeight', 'coefficient'],
  rules: [...quantityRules, ...sharedFieldRules],
  shortageIn: shortageInText,
  batchFields: [
    ['生产任务单号', 'productionOrderCode'],
    ['创建时间', 'createTime'],
    ['报工设备：', 'deviceName'],
    ['报工人：', 'repWorkName'],
    ['班组：', 'repGroupName'],
  ],
  recordFields: record => [...quantityFields(record), ['托数/每托数/余数', pallets], storageField],
})
