import { subIndustryItemB } from '@/api/industryItem'
import { emptyPlace, type Place } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { packetsOf, quantityOf } from '@/utils/packets'
import type { Rule } from '@/utils/rules'
import { filledIn } from '@/utils/sparse'
import { isNull } from '@/utils/tool'
import { placeFields, placeOfRecord, placeTexts } from '../fields/place'
import type { ChosenMaterial } from '../materials'
import { issuable, lossAfter, placesOf, type Counting, type Loss } from '../outsourcingRules'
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

/** What is sent to a vendor for an order. */
export type IssueForm = OutsourcingIssue &
  IssueEntry & {
    /** 1: from stock; 2: by raw material, with a price and a supplier. */
    sendType: 1 | 2
    place: Place
  }

export const emptyIssue = (): IssueForm => ({ ...emptyEntry, workOrderId: '', sendType: 1, place: emptyPlace() })

/** The stored issue as the form has it. What is counted in packets always leaves the stock. */
export const issueOf = (record: OutsourcingIssue, counting: Counting): IssueForm => ({
  ...emptyIssue(),
  ...filledIn(record),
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

/** The material that was issued for the order before. */
export const materialOfLine = ({ outsourceMaterialCode = '', outsourceMaterialName = '' }: IssueLine): Partial<IssueForm> => ({
  outsourceMaterial: `${outsourceMaterialCode}-${outsourceMaterialName}`,
  outsourceMaterialCode,
  outsourceMaterialName,
})

/** A vendor gets material from stock, or raw material that is bought for it. What was typed for the one does not fit the other. */
export const modeFields = (sendType: 1 | 2, material?: ChosenMaterial): Partial<IssueForm> => ({
  ...(sendType === 2 && { ...emptyBatch, place: emptyPlace() }),
  sendType,
  sendNumApply: '',
  price: '',
  supplierNo: (sendType === 2 && material?.vendorCode) || '',
  supplierName: (sendType === 2 && material?.vendorName) || '',
  remark: '',
})

/** All of a batch is proposed. */
export const batchFields = (batch: BatchStockRow): Partial<IssueForm> => ({
  batchNo: batch.batchNo,
  shelfModelId: batch.shelfModelId,
  availableQuantity: batch.availableQuantity ?? '',
  availableUnitNum: batch.unitNum ?? '',
  sendNumApply: batch.availableQuantity ?? '',
  unitNum: batch.unitNum ?? '',
  grammage: batch.grammage ?? '',
})

/** A batch lies at one place and is of one material: when either changes, it goes, and its quantities with it. */
export const withoutBatch = ({ batchNo }: IssueForm): Partial<IssueForm> =>
  batchNo ? { ...emptyBatch, expectReceiveNum: '' } : {}

export const lossOf = ({ sendNumApply, lossRatio, expectReceiveNum }: IssueForm): Loss => ({
  issued: sendNumApply,
  lossRatio,
  expected: expectReceiveNum,
})
export const lossFields = ({ lossRatio, expected }: Loss): Partial<IssueForm> => ({ lossRatio, expectReceiveNum: expected })

type Typed = 'sendNumApply' | 'unitNum' | 'grammage'
const tooMuch: Record<Typed, [available: 'availableQuantity' | 'availableUnitNum', message: string]> = {
  sendNumApply: ['availableQuantity', '申请发料数量不可超过库存！'],
  grammage: ['availableQuantity', '申请发料数量不可超过库存！'],
  unitNum: ['availableUnitNum', '申请小包数不可超过可用包数！'],
}

/** A figure was typed: fills in what follows from it, or gives what is wrong with it. */
export function typedFigure(issue: IssueForm, field: Typed, counting: Counting): string | undefined {
  issue[field] = issuable(issue[field])
  if (counting === 'loss') Object.assign(issue, lossFields(lossAfter.issued(lossOf(issue))))
  if (counting !== 'packets' || decimal(issue.grammage).eq(0)) return undefined

  const given = field === 'unitNum' ? 'unitNum' : 'sendNumApply'
  const [available, message] = tooMuch[field]
  if (decimal(issue[given]).gt(decimal(issue[available]))) {
    issue.sendNumApply = issue.unitNum = ''
    return message
  }
  const { sendNumApply, unitNum, grammage, availableQuantity, availableUnitNum } = issue
  if (given === 'unitNum') issue.sendNumApply = unitNum && quantityOf(unitNum, grammage).toFixed(placesOf(availableQuantity))
  else issue.unitNum = sendNumApply && packetsOf(sendNumApply, grammage).toFixed(placesOf(availableUnitNum))
  return undefined
}

const missing = (field: keyof IssueForm, message: string): Rule<IssueForm> => [issue => decimal(issue[field]).eq(0), message]
const quantity = missing('sendNumApply', '请填写申请发料数量')

const rules: Record<Counting | 'material', Rule<IssueForm>[]> = {
  packets: [quantity, missing('unitNum', '请填写申请小包数'), missing('grammage', '请填写克重')],
  material: [quantity, missing('price', '请填写单价'), [issue => !issue.supplierNo, '请填写供应商']],
  loss: [
    quantity,
    [issue => isNull(issue.lossRatio), '请填写损耗率%'],
    [issue => decimal(issue.lossRatio).gt(100), '损耗率%不可大于100'],
    missing('expectReceiveNum', '请填写预计收料数量'),
  ],
  plain: [quantity],
}
/** What an issue needs before it is sent. */
export const issueRules = ({ sendType }: IssueForm, counting: Counting) => rules[sendType === 2 ? 'material' : counting]

/** Beside its own fields the service gets back its own, and those of the material that was chosen. */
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
  if (!subIndustryItemB()) delete body.byPacket
  return body
}
