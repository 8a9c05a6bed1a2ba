import { currentUser } from '@/api/userInfo'
import { formatDate } from '@/utils/dates'
import type { NewArrivalLine, OrderLine, Quantity } from '../records'
import type { NewArrival } from '../service'

/** An order line of which goods may arrive, with the quantity that is typed for it. */
export interface OfferedLine {
  line: OrderLine
  quantity?: Quantity
}

/** Tells lines of orders apart. Pelmora offers each batch of a line apart. */
export const keyOf = ({ orderNo, rowIndex, batchNo, stoveBatchNo }: OrderLine) =>
  [orderNo, rowIndex, batchNo, stoveBatchNo].join('|')
/** What is booked when some of them are delivered, wherever that is. */
export const deliveriesOf = (lines: OrderLine[]) => lines.map(line => `送货 ${keyOf(line)}`)

/** What is sent for a new arrival. */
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

/** The reply to a new arrival names it behind a comma: "新增成功,DH26121022". */
export const arrivalIn = (msg: string) => msg.split(',')[1]?.trim() ?? ''
