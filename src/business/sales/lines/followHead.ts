import { parseTime } from '@/utils/dates'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { OrderFormData } from '../orders/bodies'
import type { SalesOrder, SalesOrderLine } from '../records'
import type { Places } from './currency'
import { changeLine } from './figures'
import { changePrice } from './prices'

type PassedField = SalesEdition['fieldsPassedToLines'][number]

const plannedDay = ({ omExpectedtime }: Partial<SalesOrder>) => parseTime(omExpectedtime, '{y}-{m}-{d}')

/**
 * Applies a change in the head of an order to its lines. `field`: the changed field. `previousHead`: the head before the change.
 * For another factory, the available quantities are loaded anew.
 */
export async function passToLines(
  form: Pick<OrderFormData, 'head' | 'lines'>,
  field: PassedField,
  edition: SalesEdition,
  places: Places,
  previousHead: Partial<SalesOrder> = {},
) {
  const { head } = form
  const hasOwnDay = (line: SalesOrderLine) => edition.keepsLineDates && !['', plannedDay(previousHead)].includes(plannedDay(line))
  if (field === 'omFaccode') return updateAvailableQuantities(form, edition)
  for (const line of form.lines) {
    if (field === 'omContracttime') line.omProductExpectedTime = head.omContracttime
    else if (field === 'omExpectedtime') line.omExpectedtime = hasOwnDay(line) ? line.omExpectedtime : head.omExpectedtime
    // Agreed prices stay, and the amounts are rounded to the places of the new currency.
    else if (field === 'omSettlcurrency') Object.assign(line, changeLine(line, 'quantity', '', edition.counting.fields, places))
    else Object.assign(line, changePrice(line, 'taxRate', storedNumber(head.omOrdertaxrate) ?? 0, edition, places))
  }
}

async function updateAvailableQuantities(form: Pick<OrderFormData, 'head' | 'lines'>, { service }: SalesEdition) {
  const { omFaccode: factoryCode } = form.head
  const itemCodes = [...new Set(form.lines.map(({ omProductmodel }) => omProductmodel))]
  if (!itemCodes.length) return
  const { data } = await service.availableStockWithFactory({ itemCodes, factoryCode })
  // The factory may have changed again meanwhile.
  if (!data || form.head.omFaccode !== factoryCode) return
  for (const line of form.lines)
    if (itemCodes.includes(line.omProductmodel))
      line.availableQuantity = data.find(({ itemCode }) => isSameId(itemCode, line.omProductmodel))?.availableQuantity
}
