/*
 * Checks how a stored return passes through `returnFormData` and `returnBody` to become a request
 * body, with and without an approval.
 */
import { expect, test } from 'vitest'
import { returnBody } from './bodies'
import { vantrelReturns } from './edition'
import { returnFormData } from './returnFormData'

const approval = { processId: 'flow', processName: '销售订单审批', submitRemark: '', ccUserList: ['hanxue'] }

test('the request body of a stored return keeps its id and number, and has new totals', () => {
  // The two lines differ on purpose: the first spells its warehouse field `omReturnstock`, and
  // quantities and amounts come as numbers or as text.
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
  // The stored total of 99 must give way to 2 + 3 = 5, summed from `returnUnitQuantity` and not
  // from the 24 in each line. The null remark is sent as an empty text.
  const stored = { id: 7, omReturnNo: 'TH7', omState: 'draft', remark: null, omReturnQuantity: 99, returnProductList: lines }
  const formData = returnFormData(stored as never)

  // The body as it is sent, without undefined fields.
  const body = JSON.parse(JSON.stringify(returnBody(formData, vantrelReturns, 'waitAudit', approval)))
  // The first line keeps its old field and gains `omReturnStock` with the same value.
  const sentLines = [{ ...lines[0], omReturnStock: 'W101' }, lines[1]].map(line => ({ ...line, hasCoefficient: false }))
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
    returnProductList: sentLines,
    productinfoCrFormList: sentLines,
    omReturnType: 'hasDeliverReturn',
    omReturnQuantity: 5,
    omReturnAmount: 0.2,
    omTaxReturnAmount: 0.4,
    processId: 'flow',
    ccUserList: ['hanxue'],
    requiredApproval: true,
  })

  // A rejected return that no longer needs an approval.
  const rejectedReturn = returnFormData({ ...stored, processId: 'flow', requiredApproval: true } as never)
  // Without an approval argument, the stored process and its flag must not be sent again.
  const newBody = returnBody(rejectedReturn, vantrelReturns, 'warehousing')
  expect(newBody).toMatchObject({ omState: 'warehousing', processId: undefined, requiredApproval: undefined })
})
