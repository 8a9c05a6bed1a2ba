import { computed, ref } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import { loadOrReload, useReply, type Reply } from '@/kit/reply'
import { faultAt, type PlacedRule } from '@/utils/rules'
import { isNull, isSameId } from '@/utils/tool'
import type { SalesEdition } from '../../edition'
import { currencyPlaces } from '../../lines/currency'
import type { Currency, Customer } from '../../records'
import type { DeliveryContact } from '../records'
import type { DeliveryService } from '../service'
import { addressFault, headFromCustomer, useAddressNeed } from './contact'

interface CustomerHead extends DeliveryContact {
  custCode: string
  custName: string
  omSettlcurrency?: string
}
interface Options<Head, Place extends string> {
  sales: SalesEdition
  service: Pick<DeliveryService, 'getParamConfig'>
  /** Checks of further fields besides the customer. */
  rules?: PlacedRule<Head, Place>[]
  /** Applies a change without marking the form as edited by the user. */
  fill: (change: () => unknown) => void
}

/**
 * State of the customer fields of a delivery or a return. If there are lines already, choosing another
 * customer removes them after a confirmation.
 */
export function useCustomerHead<Head extends CustomerHead, Place extends string = never>(
  form: { head: Head; lines: unknown[] },
  { sales, service, rules = [], fill }: Options<Head, Place>,
) {
  const allRules: PlacedRule<Head, Place | 'custName'>[] = [
    ['custName', ({ custName }) => isNull(custName), '请选择 客户'],
    ...rules,
  ]
  const needsAddress = useAddressNeed(service)
  const addressFaultNow = () => addressFault(!!needsAddress.data, form.head)
  const isChecked = ref(false)

  /** Adds the customer's currency, which a stored document may lack. */
  async function findCurrency() {
    const { custCode, custName, omSettlcurrency } = form.head
    if (!custCode || omSettlcurrency) return
    const { data } = await sales.service.queryCustomerInfo({ name: custName })
    const currency = data?.find(({ customerCode }) => isSameId(customerCode, custCode))?.settlementCurrency
    // If another customer was chosen meanwhile, the currency is set already.
    if (currency && isSameId(form.head.custCode, custCode)) fill(() => (form.head.omSettlcurrency ||= currency))
  }
  const currencies = useReply<Currency[]>(async () => {
    const [{ data }] = await Promise.all([sales.service.queryCurrencyList(), findCurrency()])
    return data
  }, [])

  /** Removes the lines after a confirmation, as they no longer fit. Returns false if the user cancels. */
  async function confirmAndClearLines() {
    if (!form.lines.length) return true
    if (!(await askUser('是否清空产品列表数据'))) return false
    form.lines = []
    return true
  }

  return {
    /** Required before lines are calculated, for the decimal places of the customer's currency. */
    currencies,
    places: computed(() =>
      currencyPlaces(currencies.data.find(({ currencyCode }) => isSameId(currencyCode, form.head.omSettlcurrency))),
    ),
    /** Called for a new document, and each time a stored one was loaded. */
    open() {
      for (const reply of [needsAddress, currencies]) void loadOrReload(reply)
    },
    /** Returns the error of one field, or without `at` the first error. That call also turns on the messages at the fields. */
    fault(at?: Place | 'custName'): string | undefined {
      if (!at) isChecked.value = true
      return isChecked.value ? faultAt(allRules, form.head, at) : undefined
    },
    /** Whether the customer's address is required but missing. */
    lacksAddress: () => !!addressFaultNow(),
    contactFault: () => (isChecked.value ? addressFaultNow() : undefined),
    needsAddress: computed(() => !!needsAddress.data),
    /** Replies that are required before the document can be sent. */
    needs: [needsAddress, currencies] as Reply<unknown>[],
    confirmAndClearLines,
    async takeCustomer(customer: Customer) {
      if (isSameId(customer.customerCode, form.head.custCode) || (await confirmAndClearLines()))
        Object.assign(form.head, headFromCustomer(customer))
    },
  }
}
