/*
 * Checks and builds the request that saves a receipt and sends its goods on. In `continueRules` a
 * condition that holds is a fault, and its message stands beside it. `continueBody` then combines
 * the record, the form and the vendor lines into new objects, so the record stays usable for
 * another attempt.
 */
import { decimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { Figure, OutsourcingReceipt, ReceiptProduct } from '../records'
import type { VendorDetailEntry } from './vendorLine'

/** A receipt whose goods are sent on to the next vendor. */
export type ContinuedReceipt = OutsourcingReceipt & { receivedNum: Figure }

export interface ContinueForm {
  operationName: string
  operationNo: string
  outsourceMaterialName: string
  outsourceMaterialCode: string
  receiptDate: string
  preparedByUserName?: string
  preparedByUserId?: string
  remark: string
}

interface ContinueInput {
  form: ContinueForm
  lines: VendorDetailEntry[]
  receivedNum: Figure
}

/**
 * The order matters: without lines the sum is 0, and the last rule would complain about the total
 * instead of the missing lines.
 */
export const continueRules: Rule<ContinueInput>[] = [
  [({ form }) => !form.operationName, '请选择委外工序'],
  [({ lines }) => !lines.length, '请填写委外明细'],
  [
    ({ lines, receivedNum }) => !decimal(receivedNum).eq(sumOf(lines, line => line.sendNumApply)),
    '委外明细的发料数量的总和需要等于可发料数量',
  ],
]

/** Request body that saves a receipt together with the quantities that are sent on. */
export function continueBody(record: ContinuedReceipt, form: ContinueForm, lines: readonly VendorDetailEntry[]) {
  // Taken out of the rest because the nested receipt sends both under other names.
  const { id, productDetailList, ...receipt } = record
  const { outsourceWorkNo, receiveOrderNo, byPacket, processType, productCode, productName, receivedNum, saleOrderLineCode } =
    record
  // Only the first product gets its id repeated and a `dataSource`; the others pass through as
  // they are. Without products the list is empty.
  const [first, ...others] = productDetailList ?? []
  return {
    outsourceWorkNo,
    receiveOrderNo,
    byPacket,
    processType,
    productCode,
    productName,
    receivedNum,
    saleOrderLineCode,
    ...form,
    outsourceWorkDetailList: lines.map(line => ({ ...line, row_id: undefined })),
    outsourceReceiveVo: {
      ...receipt,
      ...form,
      outsourceNumCountApply: record.receiveNum,
      outsourceWorkId: id,
      receiveDetailList: (first
        ? [{ ...first, outsourceWorkProductDetailId: first.id, dataSource: '1' }, ...others]
        : []) satisfies ReceiptProduct[],
    },
  }
}
