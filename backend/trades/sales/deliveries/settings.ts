/*
 * Tells the pages which delivery rules apply to a user and which print templates he can choose.
 * The rules come from deliveryRulesOf at each request, and are mostly sent as the texts "true" and
 * "false" rather than as booleans. The parameter list is put together for the user, then filtered
 * by code and paged like any other list.
 */
import { succeed } from '../../../answers'
import type { Trade } from '../../../factory'
import { pageOf } from '../../../records'
import { deliveryRulesOf } from '../../../sales/deliveryRules'

const template = (templateCode: string, templateName: string) => ({ templateCode, templateName })
/** Print templates for deliveries. vantrel has two, quondel none, all others one. */
const templatesOf = (account: string) =>
  account === 'quondel'
    ? []
    : [template('XSFH-01', '销售发货单'), ...(account === 'vantrel' ? [template('XSFH-02', '销售发货单（不含金额）')] : [])]
/**
 * The keys are the marks that pages send to ask for return templates. A mark that is not among
 * them gets undefined instead of an empty list.
 */
const returnTemplates: Record<string, ReturnType<typeof templatesOf>> = {
  销售退货单_订单维度: [template('XSTH-01', '销售退货单')],
  销售退货单_客户维度: [template('XSTH-02', '客户退货单'), template('XSTH-03', '客户退货单（英文）')],
}

/** Settings and print templates of deliveries and returns. */
export const settings: Trade = () => ({
  'DeliverOrder/queryDeliverParamConfig': (_: object, { user }) => {
    const { checkAvailable, requiredStock } = deliveryRulesOf(user)
    return { checkAvailable: String(checkAvailable), requiredStock: String(requiredStock) }
  },
  'DeliverOrder/queryDeliverOrderRequiredApproval': (_: object, { user }) => !!deliveryRulesOf(user).requiresApproval,
  'ParamConfig/queryList': ({ paramCode, ...page }: { paramCode?: string; pageNo: number; pageSize: number }, { user }) => {
    const weighingFields = 'grammage,unitNum,customGrammage,deliveryWeight'
    // The list differs by user: the batch fields are added only for the sub-industry that weighs
    // its goods. Without a paramCode, everything in it is returned.
    const parameters = [
      { paramCode: 'requiredDeliver', paramValue: String(deliveryRulesOf(user).requiredDeliver) },
      // Fields that are shown for each batch.
      ...(user.tenantVO.subIndustryItem === 'B' ? [{ paramCode: 'createDeliverOrderField', paramValue: weighingFields }] : []),
    ]
    return pageOf(
      parameters.filter(parameter => !paramCode || parameter.paramCode === paramCode),
      page,
    )
  },
  'Order/queryAliasDefaultTag': (_: object, { user }) => succeed(String(user.account === 'arvelin-m')),
  'DeliverOrder/queryPrintTemplateList': ({ scenesMark }: { scenesMark: string }, { user }) =>
    scenesMark === '销售发货单' ? templatesOf(user.account) : returnTemplates[scenesMark],
})
