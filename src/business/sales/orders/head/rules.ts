/*
 * Lists the required fields of an order head, each with its message. The order of the rules
 * matters, because the first missing field is the one announced to the user.
 */
import type { PlacedRule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { SalesOrder } from '../../records'

export type HeadPlace =
  | 'custName'
  | 'omCustchannel'
  | 'omFaccode'
  | 'omMerchandiser'
  | 'omOrderdate'
  | 'omContracttime'
  | 'omExpectedtime'
  | 'omSettlcurrency'
  | 'omExchangerate'
  | 'omOrdertaxrate'

/**
 * The place is also the key that is read from the head, so `HeadPlace` may only contain fields of
 * `SalesOrder`.
 */
const required = (at: HeadPlace, message: string): PlacedRule<SalesOrder, HeadPlace> => [at, head => isNull(head[at]), message]

/** Required fields of an order head. A tax rate of 0 is valid. */
export const headRules = [
  required('custName', '请选择 客户'),
  required('omCustchannel', '请选择 客户渠道'),
  required('omFaccode', '请选择 所属工厂'),
  required('omMerchandiser', '请选择 跟单人'),
  required('omOrderdate', '请选择 下单日期'),
  required('omContracttime', '请选择 订单交期'),
  required('omExpectedtime', '请选择 计划交期'),
  required('omSettlcurrency', '请选择 结算货币'),
  required('omExchangerate', '请输入 汇率'),
  required('omOrdertaxrate', '请选择 订单税率'),
]
