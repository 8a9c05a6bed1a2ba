/*
 * Prepares the head of a sales order in three independent steps: picking the fields that users may
 * enter, looking up the names that belong to its codes, and taking defaults from the customer.
 * Codes are the source, and names follow from them, so `namesOfCodes` has to run again whenever a
 * code changes. For most unknown codes it falls back to an empty or undefined name, while
 * `headFor` throws.
 */
import type { SalesOrder } from '@/business/sales/records'
import type { Person } from '../people'
import { placeFields } from '../warehouse/places'
import { currencies, customerOf, nameOf } from './customers'

/**
 * A field missing from this list is dropped by `enteredHead`, even if a user sends it. The
 * grouping has no effect, since the rows are flattened.
 */
const headFields = [
  ['custCode', 'custName', 'omCustchannel', 'omFaccode', 'omMerchandiser', 'follower', 'followerName'],
  ['omOrderdate', 'omContracttime', 'omExpectedtime', 'omSettlcurrency', 'omExchangerate', 'omOrdertaxrate'],
  ['omContractNo', 'omContractforcetime', 'omTradeterms', 'remark', 'omOrdertype', 'omOrderTypeCn'],
  ['omNewcontact', 'omNewcontactinfo', 'omNewcustomeradd', 'omLogcontact', 'omLogcontactinfo', 'omLogcustomeradd'],
].flat() as (keyof SalesOrder)[]
/** The fields of an order head that users enter. All others are set by the service. */
export const enteredHead = (order: SalesOrder) =>
  Object.fromEntries(headFields.map(field => [field, order[field]])) as unknown as SalesOrder

/** Names that an order contains in addition to its codes. */
export const namesOfCodes = (head: SalesOrder, people: Person[]) => ({
  custAbbr: customerOf(head.custCode)?.customerAbbr,
  omCustchannelCn: nameOf('customerArea', head.omCustchannel),
  omFacname: placeFields({ factoryCode: head.omFaccode }).factoryName,
  omMerchandisercn: people.find(({ id }) => id === head.omMerchandiser)?.realName ?? '',
  omSettlcurrencycn: currencies.find(({ currencyCode }) => currencyCode === head.omSettlcurrency)?.currencyName ?? '',
})

/** Fields that a new order takes from its customer. */
export function headFor(custCode: string) {
  // The code must belong to a known customer, and the settlement currency of that customer must be
  // listed in `currencies`.
  const customer = customerOf(custCode)!
  // `omMerchandiser` has to equal the id of a person, with its `user-` prefix, or `namesOfCodes`
  // finds no name for it. Missing contact details become empty strings.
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
