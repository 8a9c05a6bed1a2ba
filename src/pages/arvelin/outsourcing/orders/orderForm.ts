/*
 * Converts outsourcing orders between the records of the service and the values of the form, and
 * holds the rules of the form. A form starts from `newOrder` or `formOf`, takes the fields of a
 * chosen product from `productFields`, and leaves through `orderBody`. The packet flag is a
 * boolean inside the form and 0 or 1 in the record, so both conversions have to be used.
 */
import { weighsMaterials } from '@/api/industryItem'
import { currentUser } from '@/api/userInfo'
import { formatDate } from '@/utils/dates'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { definedFields } from '@/utils/sparse'
import type { ChosenMaterial } from '../materials'
import type { Figure, OutsourcingOrder, WorkOrderProductRow } from '../records'

/** The chosen item: a product, or the line of a sales order. */
export type ChosenProduct =
  ({ currentType: 'product' } & Pick<ChosenMaterial, 'code' | 'name'>) | ({ currentType: 'order' } & WorkOrderProductRow)

/**
 * `OrderForm` is derived from these values, so a field added here also becomes part of the form.
 * The casts widen fields that can hold more than a text.
 */
const blank = {
  productCode: '',
  productName: '',
  operationNo: '',
  operationName: '',
  outsourceMaterialCode: '',
  outsourceMaterialName: '',
  processType: '0',
  outsourceNum: '' as number | string,
  outsourceSupplierNo: '',
  outsourceSupplier: '',
  receiptDate: '',
  outsourceDeliveryDate: '',
  preparedByUserId: '' as string | undefined,
  preparedByUserName: '' as string | undefined,
  remark: '',
  saleMethod: '',
  saleOrderCode: '',
  saleOrderLineCode: '',
} satisfies Partial<OutsourcingOrder>

export type OrderForm = typeof blank & { workOrderId?: string; receiptStatus?: Figure; byPacket: boolean }

/**
 * A new order has neither an id nor a receipt status.
 */
export function newOrder(): OrderForm {
  const { userId, userName } = currentUser()
  return { ...blank, byPacket: false, receiptDate: formatDate(), preparedByUserId: userId, preparedByUserName: userName }
}

const byLargePackage = (saleMethod?: string) => saleMethod === 'byLargePackage'

/** Form for a stored order, with all fields that the service has sent. */
export const formOf = (order: OutsourcingOrder): OrderForm => ({
  ...blank,
  ...definedFields(order),
  processType: String(order.processType ?? ''),
  byPacket: Number(order.byPacket) === 1 || byLargePackage(order.saleMethod),
})

/** Clears the process and its output, which depend on the product. */
const withoutProcess = { operationNo: '', operationName: '', outsourceMaterialCode: '', outsourceMaterialName: '' }

/**
 * A product without a sales order leaves the typed quantity alone, while an order line replaces
 * it. Both clear the process, which belongs to the previous product.
 */
export function productFields(chosenProduct: ChosenProduct): Partial<OrderForm> {
  if (chosenProduct.currentType === 'product') {
    const { code: productCode, name: productName } = chosenProduct
    // Without these empty values the form would stay linked to the sales order chosen before.
    const noOrder = { saleMethod: '', saleOrderCode: '', saleOrderLineCode: '' }
    return { productCode, productName, ...noOrder, byPacket: false, ...withoutProcess }
  }
  const { omQuantity = '', packageAmount, saleMethod = '' } = chosenProduct
  const byPacket = byLargePackage(saleMethod)
  // For tenants that weigh materials, a quantity in large packages is multiplied by the package
  // size: 3 packages of 12 give '36.000000'. In the other cases the quantity of the line is kept
  // unchanged.
  return {
    productCode: chosenProduct.omProductmodel,
    productName: chosenProduct.omProductname,
    saleMethod,
    saleOrderCode: chosenProduct.omOrder,
    saleOrderLineCode: chosenProduct.omProductindex,
    byPacket,
    outsourceNum: byPacket && weighsMaterials() ? decimal(omQuantity).times(decimal(packageAmount)).toFixed(6) : omQuantity,
    ...withoutProcess,
  }
}

/**
 * The order matters, because the first rule that fails supplies the message. A quantity above zero
 * is demanded for type 0 only, and an output only where materials are weighed and the order is
 * counted in packets.
 */
export const orderRules: Rule<OrderForm>[] = [
  [form => !form.productCode, '请选择委外产品'],
  [form => !form.operationNo, '请选择委外工序'],
  [form => !['0', '2'].includes(form.processType), '请选择加工类型'],
  [form => !form.outsourceSupplierNo, '请选择委外商'],
  [form => weighsMaterials() && form.byPacket && !form.outsourceMaterialCode, '请选择工序产出'],
  [form => form.processType === '0' && !decimal(form.outsourceNum).gt(0), '请选择委外数量'],
]

/**
 * Fields that `formOf` took over from the service without knowing them go back with the rest.
 */
export const orderBody = (form: OrderForm): OutsourcingOrder => ({ ...form, byPacket: form.byPacket ? 1 : 0 }) as OutsourcingOrder
