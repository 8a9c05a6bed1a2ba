/*
 * Holds what the head of an order must have, in one list for new orders and one for stored ones. A
 * rule is a field, a test that is true when something is wrong, and the text to show. The stored
 * list asks for neither customer nor tax rate, and tests the merchandiser's id instead of the
 * name.
 */
import type { SalesOrder } from '@/business/sales/records'
import type { PlacedRule } from '@/utils/rules'

type Rules = PlacedRule<SalesOrder, HeadPlace>[]
export type HeadPlace = keyof SalesOrder & string

/** A tax rate that was chosen is a text, also "0". */
const missing = (at: HeadPlace, message: string): Rules[number] => [at, head => !head[at], message]
/**
 * Tests the number and not the text: "0" or "0.00" would pass `missing`, but gives 0 here and is
 * refused, as is a text that is no number (NaN).
 */
const worthless = (message: string): Rules[number] => ['omExchangerate', head => !Number(head.omExchangerate), message]

/** What a new order cannot do without. */
export const newRules: Rules = [
  missing('custCode', '请选择客户'),
  missing('omMerchandisercn', '请选择跟单人'),
  missing('omOrderdate', '请选择下单日期'),
  missing('omContracttime', '请选择订单交期'),
  missing('omSettlcurrency', '请选择结算货币'),
  worthless('请选择汇率'),
  missing('omOrdertaxrate', '请选择订单税率'),
  missing('omFaccode', '请选择所属工厂'),
  missing('omNewcontact', '请选择客户联系人'),
  missing('omNewcontactinfo', '请选择客户联系方式'),
  missing('omNewcustomeradd', '请选择客户地址详情'),
]

/** The same for one that is stored. */
export const storedRules: Rules = [
  missing('omMerchandiser', '请选择跟单人'),
  missing('omOrderdate', '请选择下单日期'),
  missing('omContracttime', '请选择订单交期'),
  missing('omSettlcurrency', '请选择结算货币'),
  worthless('请输入汇率'),
  missing('omFaccode', '请选择所属工厂'),
  missing('omNewcontact', '请输入客户联系人'),
  missing('omNewcontactinfo', '请输入客户联系方式'),
  missing('omNewcustomeradd', '请输入客户地址详情'),
]
