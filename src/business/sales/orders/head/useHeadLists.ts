/*
 * Loads the lists behind the head of an order, finds the labels for its codes and proposes
 * defaults. Each list is a `useCodes` or `useReply` whose callback hands its default to `propose`
 * once the answer is there, so the defaults may arrive in any order. `names` follows the form and
 * the lists, and `sentNames` reads it when the order is sent.
 */
import { computed } from 'vue'
import type { DictionaryEntry } from '@/api/account'
import { readDay, stepDay } from '@/components/dates/spans'
import { ignoreReportedError } from '@/kit/reportedError'
import { useReply } from '@/kit/reply'
import { isNull, isSameId } from '@/utils/tool'
import type { SalesEdition } from '../../edition'
import type { SalesOrder } from '../../records'
import type { OrderFormData } from '../bodies'
import { useCodes } from './useCodes'

/**
 * Codes become strings, since the service may send them as numbers.
 */
const entryOf = ({ enCode, fullName }: DictionaryEntry) => ({ value: String(enCode), label: fullName })
/** A stored order may have "13.00" where the list has "13". */
const isSameRate = (one: unknown, other: unknown) =>
  isSameId(one, other) || (!isNull(one) && !isNull(other) && Number(one) === Number(other))

/**
 * The lists from which the head of an order is filled in, and the defaults of a new order.
 * `propose` sets fields that are still empty.
 */
export function useHeadLists(
  form: Pick<OrderFormData, 'head'>,
  { service, startsWithCustomer, initialTaxRate, channelNames = {} }: SalesEdition,
  propose: (fields: Partial<SalesOrder>) => void,
) {
  const currencies = useCodes('结算货币', service.queryCurrencyList, ({ currencyCode, currencyName }) => ({
    value: currencyCode,
    label: currencyName || currencyCode,
  }))
  // Only editions that start with the customer propose the first factory; an empty list proposes
  // nothing.
  const factories = useCodes(
    '所属工厂',
    service.queryFactoryList,
    ({ facCode, facDesc }) => ({ value: facCode, label: facDesc }),
    ([first]) => startsWithCustomer && first && propose({ omFaccode: first.facCode }),
  )
  // If the edition finds no suitable rate, 0 is proposed.
  const taxRates = useCodes(
    '订单税率',
    () => service.queryDictByCode('orderTaxRate'),
    entryOf,
    rates => propose({ omOrdertaxrate: initialTaxRate(rates) ?? 0 }),
    isSameRate,
  )
  const channels = useCodes('客户渠道', () => service.queryDictByCode('customerArea'), entryOf)
  const firstDay = useReply(
    async () => {
      // A failed request must not block the form, so it is treated like a missing setting.
      const setting = await service.queryParamConfigValue({ paramCode: 'defaultContractDays' }).catch(ignoreReportedError)
      // With a setting of 15 both dates are 15 days from today; a missing or non-numeric one gives
      // 0 and thus today.
      return stepDay(readDay(), Number(setting?.msg) || 0)
    },
    '',
    day => propose({ omContracttime: day, omExpectedtime: day }),
  )

  /** Labels of the chosen codes, which stored orders mostly lack. */
  const names = computed(() => ({
    factory: factories.nameOf(form.head.omFaccode) || form.head.omFacname,
    currency: currencies.nameOf(form.head.omSettlcurrency) || form.head.omSettlcurrencycn,
    channel: form.head.omCustchannelCn || channelNames[form.head.omCustchannel ?? ''] || channels.nameOf(form.head.omCustchannel),
    taxRate: taxRates.nameOf(form.head.omOrdertaxrate),
  }))

  return {
    currencies,
    factories,
    taxRates,
    channels,
    firstDay,
    // Trade terms are requested on each call, and a missing list becomes an empty one.
    askTradeTerms: async () => ((await service.queryDictByCode('tradeTerms')).data ?? []).map(entryOf),
    names,
    /** The labels that are sent with the order. */
    sentNames: () => ({
      omFacname: names.value.factory,
      omCustchannelCn: names.value.channel ?? '',
      omSettlcurrencycn: names.value.currency,
    }),
  }
}
