import type { SalesOrder } from '@/business/sales/records'
import type { Person } from '../people'
import { placeFields } from '../warehouse/places'
import { currencies, customerOf, nameOf } from './customers'

const writtenFields = [
  ['custCode', 'custName', 'omCustchannel', 'omFaccode', 'omMerchandiser', 'follower', 'followerName'],
  ['omOrderdate', 'omContracttime', 'omExpectedtime', 'omSettlcurrency', 'omExchangerate', 'omOrdertaxrate'],
  ['omContractNo', 'omContractforcetime', 'omTradeterms', 'remark', 'omOrdertype', 'omOrderTypeCn'],
  ['omNewcontact', 'omNewcontactinfo', 'omNewcustomeradd', 'omLogcontact', 'omLogcontactinfo', 'omLogcustomeradd'],
].flat() as (keyof SalesOrder)[]
/** What somebody writes in the head of an order. All else the service knows by itself. */
export const writtenHead = (sent: SalesOrder) =>
  Object.fromEntries(writtenFields.map(field => [field, sent[field]])) as unknown as SalesOrder

/** The names that stand beside the codes of an order. */
export const namesBeside = (head: SalesOrder, people: Person[]) => ({
  custAbbr: customerOf(head.custCode)?.customerAbbr,
  omCustchannelCn: nameOf('customerArea', head.omCustchannel),
  omFacname: placeFields({ factoryCode: head.omFaccode }).factoryName,
  omMerchandisercn: people.find(({ id }) => id === head.omMerchandiser)?.realName ?? '',
  omSettlcurrencycn: currencies.find(({ currencyCode }) => currencyCode === head.omSettlcurrency)?.currencyName ?? '',
})

/** What a new order takes over from its customer. */
export function headFor(custCode: string) {
  const customer = customerOf(custCode)!
  return {
    custCode,
    custName: customer.customerName,
    omCustchannel: customer.channelType,
    omMerchandiser: `user-${customer.businessLeader}`,
    omSettlcurrency: customer.settlementCurrency!,
    omExchangerate: currencies.find(({ currencyCode }) => currencyCode === customer.settlementCurrency)!.exchangeRate!,
    omNewcontact: customer.contactUser ?? '',
    omNewcontactinfo: customer.contact ?? '',
    omNewcustomeradd: customer.detailaddress ?? '',
    omLogcontact: customer.logisticsContact ?? '',
    omLogcontactinfo: customer.logisticsWay ?? '',
    omLogcustomeradd: customer.logisticsAdd ?? '',
  }
}
