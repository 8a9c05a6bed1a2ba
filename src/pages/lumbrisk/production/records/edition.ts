/*
 * Defines how stored production reports are loaded, shown and checked when they are changed. The
 * rules work on the record, its draft and the loaded choices, while the field lists pair a label
 * with a key or a function of the record. The service is handed in, so the same rules can be
 * tested without a backend.
 */
import { quantityRules, sharedFieldRules, type RecordWithForm } from '@/business/production/workshop/reported/change'
import type { RecordEdition } from '@/business/production/workshop/reported/edition'
import type { ReportRecord } from '@/business/production/workshop/reported/records'
import type { TypedFigure } from '@/business/production/workshop/quantities/countingRules'
import { quantityFields, storageField } from '@/business/production/workshop/reported/fields'
import { shortageInExtra } from '@/business/production/workshop/report/shortage'
import type { WorkshopService } from '@/business/production/workshop/service'
import { propertiesText } from '@/components/batches/properties'
import type { Fields } from '@/components/cards/fields'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { validatenull } from '@/utils/tool'

/**
 * Highest value that still passes: 999999 is accepted, 1000000 is not.
 */
const maximum = 999_999
/** Fields limited to `maximum`. Quantities have no limit: small parts and grams quickly add up to millions. */
const limitedFields: TypedFigure[] = ['palletsNum', 'modeWeight', 'coefficient']
/**
 * The order matters, since the first failing rule supplies the message. The second quantity is
 * demanded only if the record names a unit for it, and a device only if the loaded list has at
 * least one.
 */
const rules: Rule<RecordWithForm>[] = [
  // A report without a quantity is not allowed.
  [({ draft }) => !decimal(draft.row.mainQuantity).gt(0), '请输入数量'],
  [({ record, draft }) => record.secondQuantityName && validatenull(draft.row.secondQuantity), '请输入辅单位数量'],
  ...quantityRules,
  [({ draft }) => limitedFields.some(figure => decimal(draft.row[figure]).gt(maximum)), `数量不能大于${maximum}`],
  [({ draft, choices }) => !draft.sharedFields.device && choices.devices?.data.length, '请选择报工设备'],
  ...sharedFieldRules,
]

const batchProperties: Fields<ReportRecord> = [['批次属性', ({ batchPropertyList }) => propertiesText(batchPropertyList ?? [])]]

/** Rules and fields of lumbrisk's production reports. */
export const lumbriskRecords = (service: WorkshopService): RecordEdition => ({
  service,
  find: async query => (await service.getReportRecord(query)).data,
  getUnits: service.getUnitsByItemCodes,
  needed: ['mainQuantity', 'secondQuantity', 'device'],
  rules,
  shortageIn: shortageInExtra,
  batchFields: [
    ['生产任务单号', 'productionOrderCode'],
    ['创建时间', 'createTime'],
    ['报工人：', 'repWorkName'],
  ],
  // The row for batch properties is left out if the list is missing or empty, so no blank row
  // appears.
  recordFields: record => [
    ...quantityFields(record),
    ['报工时间', 'reportTime'],
    ['报工设备', 'deviceName'],
    storageField,
    ...(record.batchPropertyList?.length ? batchProperties : []),
  ],
})
