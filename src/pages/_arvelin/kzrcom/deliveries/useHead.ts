import { computed, ref } from 'vue'
import type { DeliveryInHand } from '@/business/sales/deliveries/deliveryInHand'
import type { Delivery } from '@/business/sales/deliveries/records'
import { arvelinSales } from '@/business/sales/editions/arvelin'
import { currencyPlaces } from '@/business/sales/lines/currency'
import { useCodes } from '@/business/sales/orders/head/useCodes'
import type { Customer } from '@/business/sales/records'
import { renew } from '@/kit/reply'
import { faultAt, type PlacedRule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'

type HeadPlace = 'custCode' | 'omSettlecurrency' | 'omDeliverdate'
const missing = (at: HeadPlace, message: string): PlacedRule<Delivery, HeadPlace> => [at, head => !head[at], message]
const rules = [
  missing('custCode', '请选择客户名称'),
  missing('omSettlecurrency', '请选择结算货币'),
  missing('omDeliverdate', '请选择要求发货日期'),
]

interface Ways {
  /** What was chosen for one customer is not delivered to another one. */
  customerChanged: () => unknown
  /** Amounts have as many decimal places as their currency. */
  currencyChanged: () => unknown
}

/** To whom something is delivered, in which currency he pays, and when he wants it. */
export function useHead(form: DeliveryInHand, { customerChanged, currencyChanged }: Ways) {
  const currencies = useCodes('结算货币', arvelinSales.service.queryCurrencyList, ({ currencyCode, currencyName }) => ({
    value: currencyCode,
    label: currencyName || currencyCode,
  }))
  const isChecked = ref(false)

  return {
    form,
    /** Lines are not reckoned before it is known how many decimal places the currency has. */
    currencies: currencies.entries,
    places: computed(() => currencyPlaces(currencies.find(form.head.omSettlecurrency))),
    currencyName: computed(() => currencies.nameOf(form.head.omSettlecurrency) ?? form.head.omSettlecurrency),
    hasFixedCurrency: computed(() => form.head.enableCreditLimit === 'Y'),
    open: () => void renew(currencies.entries),
    /** What is wrong first, when it is to be sent. From then on it also stands at its fields, which ask with their name. */
    fault(at?: HeadPlace): string | undefined {
      if (!at) isChecked.value = true
      return isChecked.value ? faultAt(rules, form.head, at) : undefined
    },
    takeCustomer({ customerCode, customerName, customerAbbr, settlementCurrency, enableCreditLimit }: Customer) {
      if (isSameId(customerCode, form.head.custCode)) return
      Object.assign(form.head, {
        custCode: customerCode,
        custName: customerName,
        custAbbr: customerAbbr ?? '',
        omSettlecurrency: settlementCurrency ?? '',
        enableCreditLimit: enableCreditLimit ?? '',
        omCustContract: '',
        omCustContractInfo: '',
        omCustContractAddr: '',
      } satisfies Partial<Delivery>)
      customerChanged()
    },
    async chooseCurrency() {
      const chosen = await currencies.pick(form.head.omSettlecurrency)
      if (!chosen || isSameId(chosen.currencyCode, form.head.omSettlecurrency)) return
      form.head.omSettlecurrency = chosen.currencyCode
      currencyChanged()
    },
  }
}

export type HeadWork = ReturnType<typeof useHead>
