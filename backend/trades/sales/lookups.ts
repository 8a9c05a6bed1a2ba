/*
 * Maps request paths to handlers that read shared tables and reshape the rows into the field names
 * of the answers. The handlers change nothing and keep nothing between calls. The customer query
 * does the most work, since it joins each match with its currency and its leader.
 */
import { succeed } from '../../answers'
import type { Trade } from '../../factory'
import { currencies, customerOf, customers, dictionaries, nameOf } from '../../sales/customers'
import { salesRulesOf } from '../../sales/salesRules'
import { factories } from '../../warehouse/places'

/** Values of the settings, which are sent as texts. */
const settings: Record<string, string> = { defaultContractDays: '15', requiredOrderPrice: 'true' }

/**
 * Turns pairs of code and name into objects. An unknown code gives an empty list instead of
 * failing.
 */
const entriesOf = (code: string) => (dictionaries[code] ?? []).map(([enCode, fullName]) => ({ enCode, fullName }))

/** Choices and defaults for the head of an order. */
export const lookups: Trade = ({ people }) => ({
  'Order/queryCustomerInfo': ({ name = '' }: { name?: string }) =>
    customers
      .filter(({ customerCode, customerName, customerAbbr = '' }) =>
        [customerCode, customerName, customerAbbr].some(text => text.includes(name.trim())),
      )
      .map(({ businessLeader, ...customer }) => {
        // This lookup and the next must succeed. One matching customer without a known currency or
        // leader makes the whole query throw.
        const currency = currencies.find(({ currencyCode }) => currencyCode === customer.settlementCurrency)!
        const leader = people.find(({ account }) => account === businessLeader)!
        // The spread comes first so that the fields below win. The leader's account was taken out
        // above and returns as an id.
        return {
          ...customer,
          contacts: undefined,
          channelTypeCn: nameOf('customerArea', customer.channelType),
          businessLeader: leader.id,
          businessLeaderName: leader.realName,
          settlementCurrencycn: currency.currencyName,
          exchangeRate: currency.exchangeRate,
        }
      }),
  'Order/queryContactListByCustCode': ({ custCode }: { custCode: string }) => customerOf(custCode)?.contacts,
  'Order/queryCurrencyList': () => currencies,
  'Order/queryFactoryList': () => factories.map(({ code, name }) => ({ facCode: code, facDesc: name })),
  'Order/queryListByTypeCode': ({ code }: { code: string }) => entriesOf(code),
  'universal/getListByTypeDataCode/{code}': ({ code }: { code: string }) => entriesOf(code),
  'Order/queryParamConfigValue': ({ paramCode }: { paramCode: string }) => succeed(settings[paramCode] ?? ''),
  'Order/queryRequiredApproval': (_: object, { user }) => !!salesRulesOf(user).requiresApproval,
  'Order/queryViewAuth': () => true,
})
