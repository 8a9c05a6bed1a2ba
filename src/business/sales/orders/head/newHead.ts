import { validatenull } from '@/utils/tool'
import type { SalesOrder, StoredOrder } from '../../records'

/**
 * An empty order head. It has to contain every field that users can enter, since these are compared
 * to find out whether an order was stored.
 */
export const newHead = (): SalesOrder => ({
  omOrder: '',
  omState: '',
  omOrdertype: 'saleOrder',
  omOrderTypeCn: '销售订单',
  custCode: '',
  custName: '',
  custAbbr: '',
  omCustchannel: '',
  omCustchannelCn: '',
  omFaccode: '',
  omFacname: '',
  omMerchandiser: '',
  omMerchandisercn: '',
  omOrderdate: '',
  omContracttime: '',
  omExpectedtime: '',
  omSettlcurrency: '',
  omSettlcurrencycn: '',
  omExchangerate: '',
  omOrdertaxrate: 0,
  omContractNo: '',
  omContractforcetime: '',
  omTradeterms: '',
  remark: '',
  omNewcontact: '',
  omNewcontactinfo: '',
  omNewcustomeradd: '',
  omLogcontact: '',
  omLogcontactinfo: '',
  omLogcustomeradd: '',
  examineFlag: '',
  contractEnclosurelist: [],
  enclosureCrformlist: [],
})

/** Converts the head of a stored order for the form. Missing values become empty strings. */
export function headOf({ omProductInfoList: _lines, ...stored }: StoredOrder): SalesOrder {
  const filled = Object.fromEntries(Object.entries(stored).filter(([, value]) => !validatenull(value)))
  return { ...newHead(), ...filled, omExchangerate: String(stored.omExchangerate ?? '') }
}
