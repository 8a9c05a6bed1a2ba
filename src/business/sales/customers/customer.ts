import { storedNumber } from '@/utils/decimal'
import type { Customer, SalesOrder } from '../records'
import type { SalesService } from '../service'

/** Whether a customer has a word in one of his names. */
export const isCalled = ({ customerName, customerAbbr }: Customer, word: string) =>
  [customerName, customerAbbr].some(name => name?.toLowerCase().includes(word.toLowerCase()))

/** A service that gives all customers, whoever is looked for, and their channels without names: both is mended here. */
export const searchingHere = (service: SalesService, channelNames: Record<string, string | undefined>): SalesService => ({
  ...service,
  async queryCustomerInfo({ name = '' }) {
    const reply = await service.queryCustomerInfo({})
    const named = (customer: Customer): Customer => ({
      ...customer,
      channelTypeCn: customer.channelTypeCn || channelNames[customer.channelType ?? ''],
    })
    return { ...reply, data: reply.data?.filter(customer => isCalled(customer, name)).map(named) ?? null }
  },
})

/** Of a customer or a currency. A rate of 0 is none: the order would be worth nothing. */
export const exchangeRateOf = ({ exchangeRate }: Pick<Customer, 'exchangeRate'>) =>
  storedNumber(exchangeRate) ? String(exchangeRate) : ''

/** What an order takes over from its customer. */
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
