/*
 * Turns ticked order lines into a delivery note of the supplier. The lines pass the rules, the
 * service validates them and hands out a number, and the head is created under a booking. The
 * lines are added afterwards because they need the number of the created head. Ticks are cleared
 * near the end, so an attempt that stops before the head exists keeps them.
 */
import type { Ticks } from '@/components/lists/useTicks'
import { useBooking } from '@/kit/booking'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import { firstFailure, type Rule } from '@/utils/rules'
import type { PurchasingEdition } from '../edition'
import { deliveryNote } from '../links'
import { deliveriesOf } from '../orders/offeredLine'
import { ofOneType, typeOf } from '../quantities'
import type { OrderLine } from '../records'
import type { NewDelivery } from '../service'
import { normalPurchase } from '../usePurchaseTypes'

/**
 * The first rule is needed because the others pass for an empty choice: `some` is false without
 * lines. Reading `lines[0]` below relies on it.
 */
const rules: Rule<OrderLine[]>[] = [
  [lines => !lines.length, '请至少选择一条数据！'],
  [lines => lines.some(({ confirm }) => confirm !== 'Y'), '仅确认状态为已确认可进行送货操作！'],
  ofOneType,
]

/** Creates a delivery note from the ticked order lines and opens it. */
export function useDelivering(edition: PurchasingEdition, ticks: Ticks<OrderLine>) {
  const { service, deliveredLine } = edition
  const { openPage } = usePage()
  const book = useBooking()

  return useSubmit(async () => {
    const lines = ticks.ticked.value
    const fault = firstFailure(rules, lines)
    if (fault) return showError(fault)
    const orderLines = lines.map(({ orderNo, rowIndex, salesOrderNoList, urgent, mrpBillNo, vendorMaterialSpec }) => ({
      orderNo,
      orderRowIndex: rowIndex,
      salesOrderNoList,
      urgent,
      mrpBillNo,
      vendorMaterialSpec,
    }))
    await service.validVendorByOrder({ purchaseArrivalDetailInfoVOS: orderLines })
    const { data: number } = await service.getAsnCode()
    if (!number) return showError('获取送货单号失败，请稍后再试')
    const { data: supplier } = await service.whetherVendorUser()
    // One head covers all lines: the address comes from the first line, the type from the first
    // line that has one. If none has a type, the normal purchase applies.
    const head: NewDelivery = {
      receiveAddr: lines[0].receiveAddr ?? '',
      shipDate: formatDate(),
      segment3: typeOf(lines) ?? normalPurchase.code,
      vendorName: supplier?.vendorName,
      vendorCode: supplier?.vendorCode,
      storageCode: supplier?.storageCode ?? '',
      arrivalNo: number,
      vendorFlag: 'Y',
      asnType: 'PO',
      asnStatus: 'ADD',
    }
    const reply = await book(() => service.createVendorArrival(head), deliveriesOf(lines))
    // Without a reply there is no note to which lines could be added.
    if (!reply) return
    const { id, arrivalNo, shipDate } = reply.data
    // Add the lines before the note opens: as parameters of the page, they would be added again with each visit. If this fails,
    // the note still opens and lines can be added there.
    const purchaseArrivalDetailInfoVOS = lines.map(deliveredLine)
    await service
      .addDeliveryLines({ arrivalNo, shipDate: shipDate || head.shipDate, purchaseArrivalDetailInfoVOS })
      .catch(ignoreReportedError)
    ticks.clear()
    await openPage(deliveryNote, { id, arrivalNo, isEdit: 'true', isCreate: 'false' })
  })
}
