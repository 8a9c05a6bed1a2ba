/*
 * Provides sample parameters for the links of the outsourcing pages. Most of them build on
 * `order`, the first row of the order list, while the batch choice takes a material and its place
 * from the shelf stock.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { batchChoice, materialChoice, materialIssue, orderDetail, orderForm, receipt, vendorChoice } from './links'
import type { OutsourcingOrderRow } from './records'

const order = async ({ first }: FixtureContext) => ({ item: await first<OutsourcingOrderRow>('work-procedure/getPageInfo') })

export default [
  linkFixture(orderDetail)(order),
  linkFixture(orderForm)(order),
  linkFixture(materialIssue)(order),
  linkFixture(receipt)(order),
  linkFixture(vendorChoice)(async visit => ({ item: { ...(await order(visit)).item, lossRatio: 0, receivedNum: 10 } })),
  linkFixture(materialChoice)(async visit => ({ itemCode: (await order(visit)).item.productCode })),
  linkFixture(batchChoice)(async ({ first }) => {
    const batches = { queryModel: 2, exactMaterialNo: 'M-2003' }
    // Material, factory and warehouse come from the same stock row, so the batch page is asked for
    // a combination that exists.
    const { materialNo, factoryCode, warehouseCode } = await first<
      Record<'materialNo' | 'factoryCode' | 'warehouseCode', string>
    >('shelf-model/list-shelf-model-page', batches)
    return { itemObj: { itemCode: materialNo, factoryCode, warehouseCode, warehouseAreaCode: '', warehouseSpaceCode: '' } }
  }),
]
