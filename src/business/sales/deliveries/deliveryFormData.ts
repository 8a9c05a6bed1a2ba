import { definedFields } from '@/utils/sparse'
import { fileOf } from '../files'
import type { OrderFile } from '../records'
import { storedLines } from './lines/newLines'
import type { CostLine, Delivery, DeliveryLine, StoredDelivery } from './records'

/** The data of a delivery form. */
export interface DeliveryFormData {
  head: Delivery
  lines: DeliveryLine[]
  costs: CostLine[]
  files: OrderFile[]
}

/** An empty delivery head. */
export const newDelivery = (): Delivery => ({
  omDeliverorder: '',
  omState: '',
  dimensionType: 'order',
  custCode: '',
  custName: '',
  custAbbr: '',
  omDeliverdate: '',
  omIsinspection: 'false',
  omDeliverremark: '',
  remark: '',
  omInputNo: '',
  omTransCompany: '',
  omNetWeight: '',
  omRoughWeight: '',
  omContainerInfo: '',
  omTransType: '',
  omCustContract: '',
  omCustContractInfo: '',
  omCustContractAddr: '',
  examineFlag: '',
})

/** Stock quantities of products and batches. They change with every booking, also while a delivery is being edited. */
export const stockFigures = ['stockNum', 'deliverStockNum', 'availableQuantity', 'batchNoUnitNum']

/** The fields that users enter in a delivery. Changes of all other entries show in the amounts. */
const headFields = Object.keys(newDelivery()).filter(field => !['omState', 'examineFlag'].includes(field)) as (keyof Delivery)[]
const lineFields: (keyof DeliveryLine)[] = [
  'omProductinfoid',
  'omProductmodel',
  'deliverUnitQuantity',
  'omDeliverquantity',
  'omFzDeliverQuantity',
  'omPackageSize',
  'omPackageNum',
  'deliverUnitPrice',
  'deliverTaxUnitPrice',
  'omTaxrate',
  'omTaxDeliverAmount',
  'priceType',
  'volumePerPiece',
  'everyWeight',
  'omDeliverstock',
  'omCustProductName',
  'remark',
]
export const deliveryCostContent = ({ omCostDate, omCostItem, omCostAmount, remark }: CostLine) => [
  omCostDate,
  omCostItem,
  omCostAmount,
  remark,
]

export const deliveryLineContent = (line: DeliveryLine) => lineFields.map(field => line[field])
/** The content that users enter in a delivery. It is compared to find out whether the delivery was stored. */
export const deliveryContent = ({ head, lines, costs, files }: DeliveryFormData) => ({
  head: [headFields.map(field => head[field])],
  lines: lines.map(deliveryLineContent),
  costs: costs.map(deliveryCostContent),
  files: files.map(({ omEnclosuretext }) => omEnclosuretext),
})

/** Converts a stored delivery to the data of the form. Missing values become empty strings. */
export function deliveryFormData(stored: StoredDelivery): DeliveryFormData {
  const { deliverProductList, omDeliverCostsList, omDeliverEnclosureList, deliverOrderType, ...head } = stored
  return {
    head: {
      ...newDelivery(),
      ...definedFields(head),
      dimensionType: deliverOrderType === 'customer' ? 'customer' : 'order',
      omIsinspection: String(head.omIsinspection ?? false),
      examineFlag: '',
    },
    lines: storedLines(deliverProductList),
    costs: omDeliverCostsList ?? [],
    files: (omDeliverEnclosureList ?? []).map(fileOf),
  }
}
