/*
 * Commits a report as a user of `standard-m` and reads the inspection list back, because the
 * inspection arises from the report and has no call that creates it.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

test('a full inspection is named after the reported product, which need not be the product of the order', () => {
  const { ask } = asUser('standard-m')
  const line = { productCode: 'M-2002', mainQuantity: 5, itemType: '' }
  ask('me/kzrMeWorkOrderOperateRecord/commit', { productionOrderCode: 'SC2601#20', isChecked: '1', list: [line] })
  const { list } = ask<{ list: object[] }>('me/kzrMeWorkOrderProduction/queryAllTaskPageInfo')
  // The 5 is the reported `mainQuantity`, and the name and specification belong to M-2002.
  expect(list[0]).toMatchObject({ checkNum: 5, productName: '深沟球轴承', materialSpec: '6204-2RS' })
})
