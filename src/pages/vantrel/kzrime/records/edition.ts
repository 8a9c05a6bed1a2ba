/*
 * Sets up how reported production records are found, checked and shown. Records come from one of
 * two calls, depending on `ofTask`, and both have to end in the same grouped shape, because the
 * edition declares groups.
 */
import type { RecordEdition } from '@/business/production/workshop/reported/edition'
import { quantityRules, toldRules } from '@/business/production/workshop/reported/change'
import type { ReportRecord } from '@/business/production/workshop/reported/records'
import { quantityFields, storageField } from '@/business/production/workshop/reported/fields'
import { shortageInText } from '@/business/production/workshop/report/shortage'
import type { WorkshopService } from '@/business/production/workshop/service'
import { storedNumber } from '@/utils/decimal'

/**
 * A figure that is missing or zero shows as dashes: 3 pallets of 20 without a rest read 3/20/--.
 */
const pallets = ({ palletsNum, palletsPerNum, surplusPalletsNum }: ReportRecord) =>
  [palletsNum, palletsPerNum, surplusPalletsNum].map(figure => storedNumber(figure) || '--').join('/')

/** Vantrel's records. `ofTask`: only its own, which come one by one. */
export const vantrelRecords = (service: WorkshopService, ofTask: boolean): RecordEdition => ({
  service,
  async find(asked) {
    if (!ofTask) return (await service.getReportRecord(asked)).data
    const { data } = await service.getDetailReportRecord(asked)
    // Each record becomes a group of its own, with itself as the only detail. Without a list,
    // `list` stays undefined.
    return { ...data, list: data?.list?.map(record => ({ ...record, details: [record] })) }
  },
  getUnits: service.getUnitsByItemcodes,
  hasGroups: true,
  fixedFigures: ['palletsPerNum', 'modeWeight', 'coefficient'],
  rules: [...quantityRules, ...toldRules],
  shortageIn: shortageInText,
  batchFields: [
    ['生产任务单号', 'productionOrderCode'],
    ['创建时间', 'createTime'],
    ['报工设备：', 'deviceName'],
    ['报工人：', 'repWorkName'],
    ['班组：', 'repGroupName'],
  ],
  // The pallet figures stand between the quantities and the storage.
  recordFields: record => [...quantityFields(record), ['托数/每托数/余数', pallets], storageField],
})
