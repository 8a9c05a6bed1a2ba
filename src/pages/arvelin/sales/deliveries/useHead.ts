import { computed, ref } from 'vue'
import type { DeliveryFormData } from '@/business/sales/deliveries/deliveryFormData'
import type { Delivery } from '@/business/sales/deliveries/records'
import { arvelinSales } from '@/business/sales/editions/arvelin'
import { currencyPlaces } from '@/business/sales/lines/currency'
import { useCodes } from '@/business/sales/orders/head/useCodes'
import type { Customer } from '@/business/sales/records'
import { loadOrReload } from '@/kit/reply'
import { faultAt, type PlacedRule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'

type HeadPlace = 'custCode' | 'omSettlecurrency' | 'omDeliverdate'
const required = (at: HeadPlace, message: string): PlacedRule<Delivery, HeadPlace> => [at, head => !head[at], message]
const rules = [
  required('custCode', '请选择客户名称'),
  required('omSettlecurrency', '请选择结算货币'),
  required('omDeliverdate', '请选择要求发货日期'),
]

interface HeadCallbacks {
  /** Called after another customer was chosen. The lines are only valid for the previous one. */
  onCustomerChange: () => unknown
  /** Called after another currency was chosen. It determines the decimal places of the amounts. */
  onCurrencyChange: () => unknown
}

/** State of the header of a delivery: the customer, the currency and the requested day. */
export function useHead(form: DeliveryFormData, { onCustomerChange, onCurrencyChange }: HeadCallbacks) {
  const currencies = useCodes('结算货币', arvelinSales.service.queryCurrencyList, ({ currencyCode, currencyName }) => ({
    value: currencyCode,
    label: currencyName || currencyCode,
  }))
  const isChecked = ref(false)

  return {
    form,
    /** List of currencies. The form calculates no amounts before it has loaded, since it contains their decimal places. */
    currencies: currencies.entries,
    places: computed(() => currencyPlaces(currencies.find(form.head.omSettlecurrency))),
    currencyName: computed(() => currencies.nameOf(form.head.omSettlecurrency) ?? form.head.omSettlecurrency),
    hasFixedCurrency: computed(() => form.head.enableCreditLimit === 'Y'),
    open: () => void loadOrReload(currencies.entries),
    /**
     * Returns the first error message of the header, or that of the field `at`. Fields show none until the user has tried to send
     * the form.
     */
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
      onCustomerChange()
    },
    async chooseCurrency() {
      const currency = await currencies.pick(form.head.omSettlecurrency)
      if (!currency || isSameId(currency.currencyCode, form.head.omSettlecurrency)) return
      form.head.omSettlecurrency = currency.currencyCode
      onCurrencyChange()
    },
  }
}

export type HeadWork = ReturnType<typeof useHead>
