/*
 * Lists the header fields that an order must have, separately for new and stored orders. Each rule
 * joins a field, a test that is true when it is at fault, and the message. The sequence matters,
 * because the first fault found is the one reported.
 */
import type { SalesOrder } from '@/business/sales/records'
import type { PlacedRule } from '@/utils/rules'

type Rules = PlacedRule<SalesOrder, HeadPlace>[]
export type HeadPlace = keyof SalesOrder & string

/** A chosen tax rate is a text, so "0" counts as filled in. */
const required = (at: HeadPlace, message: string): Rules[number] => [at, head => !head[at], message]
/**
 * Compares as a number, since a text such as "0.0000" would count as filled in. Empty values and
 * texts that are not numbers are refused too.
 */
const requiredRate = (message: string): Rules[number] => ['omExchangerate', head => !Number(head.omExchangerate), message]

/** Rules of a new order. */
export const newRules: Rules = [
  required('custCode', '请选择客户'),
  required('omMerchandisercn', '请选择跟单人'),
  required('omOrderdate', '请选择下单日期'),
  required('omContracttime', '请选择订单交期'),
  required('omSettlcurrency', '请选择结算货币'),
  requiredRate('请选择汇率'),
  required('omOrdertaxrate', '请选择订单税率'),
  required('omFaccode', '请选择所属工厂'),
  required('omNewcontact', '请选择客户联系人'),
  required('omNewcontactinfo', '请选择客户联系方式'),
  required('omNewcustomeradd', '请选择客户地址详情'),
]

/** Rules of a stored order. */
export const storedRules: Rules = [
  required('omMerchandiser', '请选择跟单人'),
  required('omOrderdate', '请选择下单日期'),
  required('omContracttime', '请选择订单交期'),
  required('omSettlcurrency', '请选择结算货币'),
  requiredRate('请输入汇率'),
  required('omFaccode', '请选择所属工厂'),
  required('omNewcontact', '请输入客户联系人'),
  required('omNewcontactinfo', '请输入客户联系方式'),
  required('omNewcustomeradd', '请输入客户地址详情'),
]
