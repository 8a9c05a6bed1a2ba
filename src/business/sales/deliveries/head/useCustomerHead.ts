import { computed, ref } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import { renew, useReply, type Reply } from '@/kit/reply'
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
interface Ways<Head, Place extends string> {
  sales: SalesEdition
  service: Pick<DeliveryService, 'getParamConfig'>
  /** What has to be filled in beside the customer. */
  rules?: PlacedRule<Head, Place>[]
  /** The page itself fills something in: that alone is no work of the user. */
  fill: (change: () => unknown) => void
}

/**
 * For whom something is delivered, or who gives it back, and what follows from that. Where there are lines already, another customer
 * asks, and then clears them.
 */
export function useCustomerHead<Head extends CustomerHead, Place extends string = never>(
  form: { head: Head; lines: unknown[] },
  { sales, service, rules = [], fill }: Ways<Head, Place>,
) {
  const allRules: PlacedRule<Head, Place | 'custName'>[] = [
    ['custName', ({ custName }) => isNull(custName), '请选择 客户'],
    ...rules,
  ]
  const needsAddress = useAddressNeed(service)
  const addressFaultNow = () => addressFault(!!needsAddress.data, form.head)
  const isChecked = ref(false)

  /** A stored document may not say in which currency its customer pays. */
  async function findCurrency() {
    const { custCode, custName, omSettlcurrency } = form.head
    if (!custCode || omSettlcurrency) return
    const { data } = await sales.service.queryCustomerInfo({ name: custName })
    const found = data?.find(({ customerCode }) => isSameId(customerCode, custCode))?.settlementCurrency
    // Another customer, chosen meanwhile, has brought his own.
    if (found && isSameId(form.head.custCode, custCode)) fill(() => (form.head.omSettlcurrency ||= found))
  }
  const currencies = useReply<Currency[]>(async () => {
    const [{ data }] = await Promise.all([sales.service.queryCurrencyList(), findCurrency()])
    return data
  }, [])

  /** Lines that were chosen for another customer, or in another way, do not stay. */
  async function beginsAnew() {
    if (!form.lines.length) return true
    if (!(await askUser('是否清空产品列表数据'))) return false
    form.lines = []
    return true
  }

  return {
    /** Lines are not reckoned before it is known how many decimal places the customer's currency has. */
    currencies,
    places: computed(() =>
      currencyPlaces(currencies.data.find(({ currencyCode }) => isSameId(currencyCode, form.head.omSettlcurrency))),
    ),
    /** For a new document, and for a stored one each time it came. */
    open() {
      for (const reply of [needsAddress, currencies]) void renew(reply)
    },
    /** What is wrong first, when the document is to be sent. From then on it also stands at its fields, which ask with their name. */
    fault(at?: Place | 'custName'): string | undefined {
      if (!at) isChecked.value = true
      return isChecked.value ? faultAt(allRules, form.head, at) : undefined
    },
    /** Nothing goes without the address of its customer, and there is none. */
    lacksAddress: () => !!addressFaultNow(),
    contactFault: () => (isChecked.value ? addressFaultNow() : undefined),
    needsAddress: computed(() => !!needsAddress.data),
    /** Replies without which it cannot be sent. */
    needs: [needsAddress, currencies] as Reply<unknown>[],
    beginsAnew,
    async takeCustomer(customer: Customer) {
      if (isSameId(customer.customerCode, form.head.custCode) || (await beginsAnew()))
        Object.assign(form.head, headFromCustomer(customer))
    },
  }
}
