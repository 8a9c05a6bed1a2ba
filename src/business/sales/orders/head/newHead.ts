import { validatenull } from '@/utils/tool'
import type { SalesOrder, StoredOrder } from '../../records'

/**
 * The head of an order that nobody has written anything in. Each field that can be written stands here: by them `inHand` finds out
 * whether an order was stored.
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

/** The head of a stored order as it is worked on. What the service has left empty is an empty text. */
export function headOf({ omProductInfoList: _lines, ...stored }: StoredOrder): SalesOrder {
  const filled = Object.fromEntries(Object.entries(stored).filter(([, value]) => !validatenull(value)))
  return { ...newHead(), ...filled, omExchangerate: String(stored.omExchangerate ?? '') }
}
