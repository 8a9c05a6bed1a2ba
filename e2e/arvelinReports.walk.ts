/*
 * One product is scanned, its packing step is reported with 20 good pieces, and these are
 * allocated to a worker of the welding step. The test checks the request first and then the
 * allocation in the records, which depend on the report made before.
 */
import { expect, test } from 'vitest'
import { field, message, scan, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a scanned product is reported without an order, and the records show the allocation of the good pieces', async () => {
  const page = await phone.signIn('arvelin')
  await tap(page, /无工单报工/)
  await tap(page, /选择产品/)
  await message(page, 'M-3002')
  await scan(page, 'M-3002')
  // The report on the last step allocates the good pieces of all steps.
  const step = page.getByRole('article').filter({ hasText: '包装' })
  // The match is exact because the same article has a button 报工记录, whose name contains 报工.
  await touch(step.getByRole('button', { name: '报工', exact: true }))
  await field(page, '良品').fill('20')
  await touch(field(page, '良品分配'))
  await tap(page, '焊接')
  await tap(page, '韩雪')
  await tap(page, '确定')
  await touch(page.getByRole('checkbox', { name: '黑色' }))
  // The wait starts before the tap and is awaited after it. Awaiting it here would block the tap
  // that causes the request.
  const request = page.waitForRequest(/kzrWmNoOrderReport\/insertReport$/)
  await tap(page, '提交')
  expect((await request).postDataJSON()).toMatchObject({
    itemCode: 'M-3002',
    processName: '包装',
    repWorkAccount: 'arvelin',
    repNum: 20,
    pieceWage: 0.3,
  })

  await touch(step.getByRole('button', { name: '报工记录' }))
  await tap(page, '分配详情')
  await page
    .getByRole('dialog')
    .getByRole('article')
    .filter({ hasText: /韩雪.*焊接.*20$/ })
    .waitFor()
})
