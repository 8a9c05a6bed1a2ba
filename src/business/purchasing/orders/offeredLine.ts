import { currentUser } from '@/api/userInfo'
import { formatDate } from '@/utils/dates'
import type { NewArrivalLine, OrderLine, Quantity } from '../records'
import type { NewArrival } from '../service'

/** Order line that can be delivered, with the entered quantity. */
export interface OfferedLine {
  line: OrderLine
  quantity?: Quantity
}

/** Unique key of an order line. pelmora returns one line for each batch. */
export const keyOf = ({ orderNo, rowIndex, batchNo, stoveBatchNo }: OrderLine) =>
  [orderNo, rowIndex, batchNo, stoveBatchNo].join('|')
/** Booking subjects for deliveries of order lines, shared by all pages that create one. */
export const deliveriesOf = (lines: OrderLine[]) => lines.map(line => `送货 ${keyOf(line)}`)

/** Request body of a new arrival. */
export const newArrival = (status: string, purchaseType: string, purchaseArrivalDetailInfoVOS: NewArrivalLine[]): NewArrival => {
  const { userId, userName } = currentUser()
  return {
    currencyCode: '',
    moneyDecimal: '',
    unitDecimal: '',
    status,
    shipDate: formatDate(),
    remark: '',
    purchaserId: userId,
    purchaser: userName,
    purchaseType,
    purchaseArrivalDetailInfoVOS,
  }
}

/** Reads the number of a new arrival from the message of the service, such as "新增成功,DH26121022". */
export const arrivalNoIn = (msg: string) => msg.split(',')[1]?.trim() ?? ''
