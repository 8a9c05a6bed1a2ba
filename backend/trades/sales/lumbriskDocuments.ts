/*
 * Answers requests for a return or a release order by combining a fixed document with the state of
 * its approval. The documents are built once, when the module loads, from the customer and product
 * tables. On each request `approvalOf` searches the shared `flows` for the requested number and
 * derives the state from the flow found there. The number from the request is then written into
 * the answer, so the fixed content serves any number that has a flow the user takes part in.
 */
import type { ReleaseLine, ReleaseOrder, SalesReturnLine, SalesReturnOrder } from '@/pages/lumbrisk/sales/documents/records'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import { timeText } from '../../records'
import { customerOf } from '../../sales/customers'
import { productOf } from '../../sales/products'

/** Product fields of a document line. */
function productFields(code: string) {
  // The code must exist in the product table. Otherwise this throws while the module loads,
  // because the lines are built then.
  const { materialNo, modelName, modelSpec, unitName, auxiliaryUnitName } = productOf(code)!
  return {
    omProductmodel: materialNo,
    omProductname: modelName,
    omProductspecification: modelSpec,
    omUnitName: unitName,
    fzUnitName: auxiliaryUnitName,
  }
}

/**
 * Both returned lines and the order total derive from this price. Twelve units give 12 * 14464 =
 * 173568, sent as "173568.00".
 */
const price = 14464
/**
 * Each line returns one unit, so its amount equals the unit price and only the decimal places
 * differ.
 */
const cabinet = (remark: string): SalesReturnLine => ({
  ...productFields('M-3001'),
  omProductindex: '10',
  // Quantities and amounts are sent as they are stored, with trailing zeros.
  returnUnitQuantity: '1.000000',
  fzQuantity: '1.000000',
  returnTaxUnitPrice: price.toFixed(4),
  omTaxReturnAmount: price.toFixed(2),
  remark,
})

/** A return for an order that has been delivered in part. */
const returnOrder: SalesReturnOrder = {
  omFacname: '第一工厂',
  omReturnStockName: '不良品仓',
  omOrder: 'XS2612018',
  custName: customerOf('KH-003')!.customerName,
  omSettlcurrencycn: '人民币',
  salesStockOut: '3.000000',
  salesUnitQuantity: '12.000000',
  omTaxSaleAmount: (12 * price).toFixed(2),
  returnTypeStr: '质量退货',
  remark: '客户现场验收不合格，要求换货',
  returnProductList: [cabinet('通电后控制面板无显示'), cabinet('柜门运输途中划伤')],
}

/**
 * `figures` is spread last, so it would win over a product field of the same name.
 */
const releaseLine = (code: string, omDeliverorder: string, figures: ReleaseLine): ReleaseLine => ({
  ...productFields(code),
  omDeliverorder,
  omOrder: 'XS2612044',
  ...figures,
})

const releaseOrder: ReleaseOrder = {
  custName: customerOf('KH-001')!.customerName,
  omFacname: '第一工厂',
  preloadDate: timeText(-24).slice(0, 10),
  preloadStartTime: `${timeText(-24).slice(0, 10)} 08:30:00`,
  preloadEndTime: `${timeText(-24).slice(0, 10)} 10:00:00`,
  omTransCompany: '顺达物流',
  carNo: '浙A·7K318',
  driverName: '马师傅',
  driverPhone: '13900004018',
  omContainerInfo: '9.6 米厢式货车',
  remark: '支架立放，不可叠压',
  releaseDetailDomainList: [
    releaseLine('M-3002', 'FH2612005', { preloadQuantity: '20.000000', preloadVolume: '4.100000', releaseAmount: '3821.66' }),
    releaseLine('M-3002', 'FH2612006', { preloadQuantity: '10.000000', preloadVolume: '2.200000', releaseAmount: '1910.83' }),
    // The volume is unknown.
    releaseLine('M-2001', 'FH2612006', { preloadQuantity: '480.000000', preloadVolume: null, releaseAmount: '227.81' }),
  ],
}

/** Returns and release orders, which only the approval centre of lumbrisk opens. Their state follows from their approval. */
export const lumbriskDocuments: Trade = ({ flows, people }) => {
  // The states must be given in the order rejected, waiting, passed, because they are picked by
  // position.
  const approvalOf = (
    businessKey: string,
    { account }: Person,
    [rejectedState, waitingState, passedState]: [string, string][],
  ) => {
    // Only the approver and the accounts in `copies` find the flow. Having launched it is not
    // enough.
    const flow = flows.find(
      candidate => candidate.businessKey === businessKey && [candidate.approver, ...candidate.copies].includes(account),
    )
    // The handlers pass this undefined on instead of a document.
    if (!flow) return undefined
    // The result counts only once the flow has ended. A return with an ended flow and a true
    // result becomes `warehousing`, with a false one `draft`, and before the end it is
    // `waitAudit`.
    const [omState, omStatename] = flow.isEnded ? (flow.approvalResult ? passedState : rejectedState) : waitingState
    return {
      omState,
      omStatename,
      approvalInstanceId: flow.id,
      processId: flow.processId,
      approvalInitUserName: people.find(person => person.account === flow.launchedBy)?.realName,
      approvalInitTime: flow.startTime,
    }
  }
  // States shared by both documents. Each handler appends its own passed state as the third.
  const earlierStates: [string, string][] = [
    ['draft', '草稿'],
    ['waitAudit', '待审核'],
  ]

  return {
    'ReturnOrder/queryReturnInfo': ({ returnNo }: { returnNo: string }, { user }) => {
      const approval = approvalOf(returnNo, user, [...earlierStates, ['warehousing', '待入库']])
      return approval && { ...returnOrder, ...approval, omReturnNo: returnNo }
    },
    'ReleaseOrder/queryReleaseOrderInfo': ({ businessKey }: { businessKey: string }, { user }) => {
      const approval = approvalOf(businessKey, user, [...earlierStates, ['released', '已放行']])
      return approval && { ...releaseOrder, ...approval, releaseNo: businessKey }
    },
  }
}
