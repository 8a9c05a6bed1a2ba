import { filledIn } from '@/utils/sparse'
import { fileOf } from '../files'
import type { OrderFile } from '../records'
import { storedLines } from './lines/newLines'
import type { CostLine, Delivery, DeliveryLine, StoredDelivery } from './records'

/** A delivery as it is written. */
export interface DeliveryInHand {
  head: Delivery
  lines: DeliveryLine[]
  costs: CostLine[]
  files: OrderFile[]
}

/** The head of a delivery that nobody has written anything in. */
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

/** What lies in stock of its products and batches changes with each document that somebody books. */
export const stockFigures = ['stockNum', 'deliverStockNum', 'availableQuantity', 'batchNoUnitNum']

/** What is written in a delivery, and what shows all that follows from it. */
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
export const writtenCost = ({ omCostDate, omCostItem, omCostAmount, remark }: CostLine) => [
  omCostDate,
  omCostItem,
  omCostAmount,
  remark,
]

export const writtenInLine = (line: DeliveryLine) => lineFields.map(field => line[field])
/** What somebody has written in a delivery, to find out whether it was stored. */
export const writtenIn = ({ head, lines, costs, files }: DeliveryInHand) => ({
  head: [headFields.map(field => head[field])],
  lines: lines.map(writtenInLine),
  costs: costs.map(writtenCost),
  files: files.map(({ omEnclosuretext }) => omEnclosuretext),
})

/** A stored delivery as it is worked on. What the service has left empty is an empty text. */
export function deliveryInHand(stored: StoredDelivery): DeliveryInHand {
  const { deliverProductList, omDeliverCostsList, omDeliverEnclosureList, deliverOrderType, ...head } = stored
  return {
    head: {
      ...newDelivery(),
      ...filledIn(head),
      dimensionType: deliverOrderType === 'customer' ? 'customer' : 'order',
      omIsinspection: String(head.omIsinspection ?? false),
      examineFlag: '',
    },
    lines: storedLines(deliverProductList),
    costs: omDeliverCostsList ?? [],
    files: (omDeliverEnclosureList ?? []).map(fileOf),
  }
}
