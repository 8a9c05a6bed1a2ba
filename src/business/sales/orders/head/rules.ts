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

const needed = (at: HeadPlace, message: string): PlacedRule<SalesOrder, HeadPlace> => [at, head => isNull(head[at]), message]

/** What an order cannot do without. A tax rate of 0 is one. */
export const headRules = [
  needed('custName', '请选择 客户'),
  needed('omCustchannel', '请选择 客户渠道'),
  needed('omFaccode', '请选择 所属工厂'),
  needed('omMerchandiser', '请选择 跟单人'),
  needed('omOrderdate', '请选择 下单日期'),
  needed('omContracttime', '请选择 订单交期'),
  needed('omExpectedtime', '请选择 计划交期'),
  needed('omSettlcurrency', '请选择 结算货币'),
  needed('omExchangerate', '请输入 汇率'),
  needed('omOrdertaxrate', '请选择 订单税率'),
]
