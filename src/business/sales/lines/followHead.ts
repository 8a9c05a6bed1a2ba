import { parseTime } from '@/utils/dates'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { OrderInHand } from '../orders/bodies'
import type { SalesOrder, SalesOrderLine } from '../records'
import type { Places } from './currency'
import { changeLine } from './figures'
import { changePrice } from './prices'

type PassedOn = SalesEdition['passedOn'][number]

const plannedDay = ({ omExpectedtime }: Partial<SalesOrder>) => parseTime(omExpectedtime, '{y}-{m}-{d}')

/**
 * The lines of an order take over what has changed in its head, one of `edition.passedOn`; `before`: the head until then. What is
 * available of them at another factory is asked: the lines get it as they are by then.
 */
export async function passOn(
  form: Pick<OrderInHand, 'head' | 'lines'>,
  field: PassedOn,
  edition: SalesEdition,
  places: Places,
  before: Partial<SalesOrder> = {},
) {
  const { head } = form
  const hasOwnDay = (line: SalesOrderLine) => edition.keepsOwnDays && !['', plannedDay(before)].includes(plannedDay(line))
  if (field === 'omFaccode') return renewAvailable(form, edition)
  for (const line of form.lines) {
    if (field === 'omContracttime') line.omProductExpectedTime = head.omContracttime
    else if (field === 'omExpectedtime') line.omExpectedtime = hasOwnDay(line) ? line.omExpectedtime : head.omExpectedtime
    // What was agreed stays, and its amounts have as many places as the currency.
    else if (field === 'omSettlcurrency') Object.assign(line, changeLine(line, 'quantity', '', edition.counting.fields, places))
    else Object.assign(line, changePrice(line, 'taxRate', storedNumber(head.omOrdertaxrate) ?? 0, edition, places))
  }
}

async function renewAvailable(form: Pick<OrderInHand, 'head' | 'lines'>, { service }: SalesEdition) {
  const { omFaccode: factoryCode } = form.head
  const itemCodes = [...new Set(form.lines.map(({ omProductmodel }) => omProductmodel))]
  if (!itemCodes.length) return
  const { data } = await service.availableStockWithFactory({ itemCodes, factoryCode })
  // It may be for another factory by now.
  if (!data || form.head.omFaccode !== factoryCode) return
  for (const line of form.lines)
    if (itemCodes.includes(line.omProductmodel))
      line.availableQuantity = data.find(({ itemCode }) => isSameId(itemCode, line.omProductmodel))?.availableQuantity
}
