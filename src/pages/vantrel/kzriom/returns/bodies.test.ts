/*
 * Checks what is sent for a stored return, from the record through the return in hand to the body.
 * One case asks for approval, the other sends a formerly refused return without it.
 */
import { expect, test } from 'vitest'
import { returnBody } from './bodies'
import { vantrelReturns } from './edition'
import { returnInHand } from './returnInHand'

const way = { processId: 'flow', processName: '销售订单审批', submitRemark: '', ccUserList: ['hanxue'] }

test('a stored return keeps its id and number, and says anew what it comes to', () => {
  // The first line spells its warehouse key `omReturnstock`, the second `omReturnStock`. The body
  // must carry the latter on both, and the first keeps its old key besides.
  const lines = [
    { omProductmodel: 'M-1', omProductname: '螺栓', omProductinfoid: '71', omReturnstock: 'W101', returnUnitQuantity: 2 },
    {
      omProductmodel: 'M-2',
      omProductname: '支架',
      omProductinfoid: '72',
      omReturnStock: 'W102',
      returnUnitQuantity: '3.000000',
    },
  ].map(line => ({ ...line, omReturnQuantity: 24, omReturnAmount: 0.1, omTaxReturnAmount: '0.200000' }))
  // The stored total of 99 is out of date. The new one adds up `returnUnitQuantity`, 2 + 3 = 5,
  // and not the 24 of each line; the amounts come to 0.1 + 0.1 = 0.2 and 0.2 + 0.2 = 0.4.
  const stored = { id: 7, omReturnNo: 'TH7', omState: 'draft', remark: null, omReturnQuantity: 99, returnProductList: lines }
  const written = returnInHand(stored as never)

  // As it leaves the phone.
  const body = JSON.parse(JSON.stringify(returnBody(written, vantrelReturns, 'waitAudit', way)))
  const sent = [{ ...lines[0], omReturnStock: 'W101' }, lines[1]].map(line => ({ ...line, hasCoefficient: false }))
  // An exact match: of the approval, its name and the empty remark must not appear in the body.
  expect(body).toEqual({
    id: 7,
    omReturnNo: 'TH7',
    omState: 'waitAudit',
    omReturndiMension: 'order',
    custCode: '',
    custName: '',
    custAbbr: '',
    remark: '',
    omCustContract: '',
    omCustContractInfo: '',
    omCustContractAddr: '',
    returnProductList: sent,
    productinfoCrFormList: sent,
    omReturnType: 'hasDeliverReturn',
    omReturnQuantity: 5,
    omReturnAmount: 0.2,
    omTaxReturnAmount: 0.4,
    processId: 'flow',
    ccUserList: ['hanxue'],
    requiredApproval: true,
  })

  // It was refused, and by now needs no approval.
  const refused = returnInHand({ ...stored, processId: 'flow', requiredApproval: true } as never)
  // Without an approval passed in, the old `processId` and `requiredApproval` from the head must
  // be overwritten, or the return would go out under the flow that refused it.
  const again = returnBody(refused, vantrelReturns, 'warehousing')
  expect(again).toMatchObject({ omState: 'warehousing', processId: undefined, requiredApproval: undefined })
})
