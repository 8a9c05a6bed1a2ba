import { weighsMaterials } from '@/api/industryItem'
import { emptyPlace, type Place } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { packetsOf, quantityOf } from '@/utils/packets'
import type { Rule } from '@/utils/rules'
import { definedFields } from '@/utils/sparse'
import { isNull } from '@/utils/tool'
import { placeFields, placeOfRecord, placeTexts } from '../fields/place'
import type { ChosenMaterial } from '../materials'
import { issuableQuantity, lossAfter, placesOf, type Counting, type Loss } from '../outsourcingRules'
import type { BatchStockRow, Figure, IssueEntry, IssueLine, OutsourcingIssue } from '../records'

const emptyBatch = {
  batchNo: '',
  shelfModelId: '',
  availableQuantity: '',
  availableUnitNum: '',
  sendNumApply: '',
  unitNum: '',
  grammage: '',
} satisfies Partial<IssueEntry>

const emptyEntry: IssueEntry = {
  ...emptyBatch,
  outsourceMaterial: '',
  outsourceMaterialCode: '',
  outsourceMaterialName: '',
  lossRatio: '',
  expectReceiveNum: '',
  price: '',
  supplierName: '',
  supplierNo: '',
  remark: '',
}

/** Form to issue material to a vendor for an order. */
export type IssueForm = OutsourcingIssue &
  IssueEntry & {
    /** 1: from stock; 2: by raw material, with a price and a supplier. */
    sendType: 1 | 2
    place: Place
  }

export const emptyIssue = (): IssueForm => ({ ...emptyEntry, workOrderId: '', sendType: 1, place: emptyPlace() })

/** Form values of a stored issue. Material that is counted in packets always comes from stock. */
export const issueOf = (record: OutsourcingIssue, counting: Counting): IssueForm => ({
  ...emptyIssue(),
  ...definedFields(record),
  byPacket: record.byPacket ?? 0,
  sendType: counting !== 'packets' && Number(record.sendType) === 2 ? 2 : 1,
  place: placeOfRecord(record),
})

export const materialFields = ({ code, name, spec, unitNo, vendorCode, vendorName }: ChosenMaterial): Partial<IssueForm> => ({
  outsourceMaterial: `${code}-${name}`,
  outsourceMaterialCode: code,
  outsourceMaterialName: name,
  specification: spec,
  ...(unitNo && ({ unitNo } satisfies Partial<IssueForm>)),
  supplierNo: vendorCode,
  supplierName: vendorName,
})

/** Form fields for the material that was issued for the order before. */
export const materialOfLine = ({ outsourceMaterialCode = '', outsourceMaterialName = '' }: IssueLine): Partial<IssueForm> => ({
  outsourceMaterial: `${outsourceMaterialCode}-${outsourceMaterialName}`,
  outsourceMaterialCode,
  outsourceMaterialName,
})

/** Form fields after a change of the issue mode, which clears the values typed for the other one. */
export const modeFields = (sendType: 1 | 2, material?: ChosenMaterial): Partial<IssueForm> => ({
  ...(sendType === 2 && { ...emptyBatch, place: emptyPlace() }),
  sendType,
  sendNumApply: '',
  price: '',
  supplierNo: (sendType === 2 && material?.vendorCode) || '',
  supplierName: (sendType === 2 && material?.vendorName) || '',
  remark: '',
})

/** Form fields for a chosen batch, all of which is proposed. */
export const batchFields = (batch: BatchStockRow): Partial<IssueForm> => ({
  batchNo: batch.batchNo,
  shelfModelId: batch.shelfModelId,
  availableQuantity: batch.availableQuantity ?? '',
  availableUnitNum: batch.unitNum ?? '',
  sendNumApply: batch.availableQuantity ?? '',
  unitNum: batch.unitNum ?? '',
  grammage: batch.grammage ?? '',
})

/** Form fields after a change of the place or the material. The batch is cleared with its quantities. */
export const withoutBatch = ({ batchNo }: IssueForm): Partial<IssueForm> =>
  batchNo ? { ...emptyBatch, expectReceiveNum: '' } : {}

export const lossOf = ({ sendNumApply, lossRatio, expectReceiveNum }: IssueForm): Loss => ({
  issued: sendNumApply,
  lossRatio,
  expected: expectReceiveNum,
})
export const lossFields = ({ lossRatio, expected }: Loss): Partial<IssueForm> => ({ lossRatio, expectReceiveNum: expected })

type IssueFigure = 'sendNumApply' | 'unitNum' | 'grammage'
const stockLimits: Record<IssueFigure, [available: 'availableQuantity' | 'availableUnitNum', message: string]> = {
  sendNumApply: ['availableQuantity', '申请发料数量不可超过库存！'],
  grammage: ['availableQuantity', '申请发料数量不可超过库存！'],
  unitNum: ['availableUnitNum', '申请小包数不可超过可用包数！'],
}

/** Updates the figures that depend on a typed one. For orders in packets, returns a message if the stock is exceeded. */
export function updateFigures(issue: IssueForm, field: IssueFigure, counting: Counting): string | undefined {
  issue[field] = issuableQuantity(issue[field])
  if (counting === 'loss') Object.assign(issue, lossFields(lossAfter.issued(lossOf(issue))))
  if (counting !== 'packets' || decimal(issue.grammage).eq(0)) return undefined

  const sourceField = field === 'unitNum' ? 'unitNum' : 'sendNumApply'
  const [available, message] = stockLimits[field]
  if (decimal(issue[sourceField]).gt(decimal(issue[available]))) {
    issue.sendNumApply = issue.unitNum = ''
    return message
  }
  const { sendNumApply, unitNum, grammage, availableQuantity, availableUnitNum } = issue
  if (sourceField === 'unitNum')
    issue.sendNumApply = unitNum && quantityOf(unitNum, grammage).toFixed(placesOf(availableQuantity))
  else issue.unitNum = sendNumApply && packetsOf(sendNumApply, grammage).toFixed(placesOf(availableUnitNum))
  return undefined
}

const required = (field: keyof IssueForm, message: string): Rule<IssueForm> => [issue => decimal(issue[field]).eq(0), message]
const quantityRule = required('sendNumApply', '请填写申请发料数量')

const rules: Record<Counting | 'material', Rule<IssueForm>[]> = {
  packets: [quantityRule, required('unitNum', '请填写申请小包数'), required('grammage', '请填写克重')],
  material: [quantityRule, required('price', '请填写单价'), [issue => !issue.supplierNo, '请填写供应商']],
  loss: [
    quantityRule,
    [issue => isNull(issue.lossRatio), '请填写损耗率%'],
    [issue => decimal(issue.lossRatio).gt(100), '损耗率%不可大于100'],
    required('expectReceiveNum', '请填写预计收料数量'),
  ],
  plain: [quantityRule],
}
/** Validation rules of an issue. */
export const issueRules = ({ sendType }: IssueForm, counting: Counting) => rules[sendType === 2 ? 'material' : counting]

/** Request body of an issue: the fields of the form, all others that the service has sent, and those of the chosen material. */
export function issueBody({ place, ...issue }: IssueForm, material: object, aviableStorage: Figure) {
  const body: OutsourcingIssue = {
    ...material,
    ...issue,
    ...placeFields(place),
    ...placeTexts(place),
    aviableStorage,
    sendDetails: undefined,
    saveType: '2',
  }
  if (!weighsMaterials()) delete body.byPacket
  return body
}
