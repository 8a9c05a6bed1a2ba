import { storedNumber } from '@/utils/decimal'
import type { Customer, SalesOrder } from '../records'
import type { SalesService } from '../service'

/** Whether the name or the short name of a customer contains a word. */
export const hasNameContaining = ({ customerName, customerAbbr }: Customer, word: string) =>
  [customerName, customerAbbr].some(name => name?.toLowerCase().includes(word.toLowerCase()))

/**
 * Wraps a service that ignores the search text and returns channels without labels: filters the customers, and adds the labels.
 */
export const withLocalSearch = (service: SalesService, channelNames: Record<string, string | undefined>): SalesService => ({
  ...service,
  async queryCustomerInfo({ name = '' }) {
    const reply = await service.queryCustomerInfo({})
    const withChannelName = (customer: Customer): Customer => ({
      ...customer,
      channelTypeCn: customer.channelTypeCn || channelNames[customer.channelType ?? ''],
    })
    return { ...reply, data: reply.data?.filter(customer => hasNameContaining(customer, name)).map(withChannelName) ?? null }
  },
})

/** The exchange rate of a customer or a currency. Empty if it is 0, which means that none is configured. */
export const exchangeRateOf = ({ exchangeRate }: Pick<Customer, 'exchangeRate'>) =>
  storedNumber(exchangeRate) ? String(exchangeRate) : ''

/** The fields of an order that are copied from its customer. */
export const headerFromCustomer = (customer: Customer) =>
  ({
    custCode: customer.customerCode,
    custName: customer.customerName,
    custAbbr: customer.customerAbbr ?? '',
    omCustchannel: customer.channelType ?? '',
    omCustchannelCn: customer.channelTypeCn ?? '',
    omMerchandiser: String(customer.businessLeader ?? ''),
    omMerchandisercn: customer.businessLeaderName ?? '',
    omSettlcurrency: customer.settlementCurrency ?? '',
    omSettlcurrencycn: customer.settlementCurrencycn ?? '',
    omExchangerate: exchangeRateOf(customer),
    omNewcontact: customer.contactUser ?? '',
    omNewcontactinfo: customer.contact ?? '',
    omNewcustomeradd: customer.detailaddress ?? '',
    omLogcontact: customer.logisticsContact ?? '',
    omLogcontactinfo: customer.logisticsWay ?? '',
    omLogcustomeradd: customer.logisticsAdd ?? '',
  }) satisfies Partial<SalesOrder>
