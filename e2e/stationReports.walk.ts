/*
 * Follows reports of work from the station to the leader, and on to the work account, repairs and
 * wages. Worker and leader are separate pages with their own login but use the same server, so a
 * report sent on one turns up on the other. Waits for a request are set up before the tap that
 * sends it. The quantities build on each other within a test, so another typed number also changes
 * what later screens and requests must hold.
 */
import { expect, test } from 'vitest'
import { button, field, message, pick, scan, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a worker reports for themselves and for a colleague, the leader confirms both, and the work account shows it', async () => {
  const worker = await phone.signIn('arvelin')
  await tap(worker, /工位报工/)
  await scan(worker, 'GW11&ZP&C01&ZP&L12')
  await field(worker, '报工数量').fill('10')
  await tap(worker, '提交报工')
  // The report of 10 is taken back, so only the second one with 12.5 counts.
  await tap(worker, '撤回报工')
  await field(worker, '报工数量').fill('12.5')
  const request = worker.waitForRequest(/submitOperate/)
  await tap(worker, '提交报工')
  expect((await request).url()).toContain('workOrderSn=BG2612003&coverAccount=')
  expect((await request).postDataJSON()).toMatchObject([{ processName: '装配', operateNumber: 12.5, scanCodeFlag: '1' }])
  await message(worker, '待确认')

  await scan(worker, 'GW12&BZ&C01&ZP&L12')
  await worker.getByText('包装-包装台').waitFor()
  await tap(worker, '代他人报工')
  // The colleagues may be offered as checkboxes or as radio buttons, and either is accepted.
  await touch(worker.getByRole('checkbox', { name: /韩雪/ }).or(worker.getByRole('radio', { name: /韩雪/ })))
  await tap(worker, '确定')
  await field(worker, '报工数量').fill('7')
  const colleagueRequest = worker.waitForRequest(/submitOperate/)
  await tap(worker, '提交报工')
  expect((await colleagueRequest).url()).toContain('coverAccount=hanxue')
  await message(worker, '待确认')

  const leader = await phone.signIn()
  await tap(leader, /待办事项/)
  // The first step already has a report of a colleague.
  const steps = [
    { name: '装配', good: 37.5, operator: 'arvelin', own: 12.5 },
    { name: '包装', good: 7, operator: 'hanxue', own: 7 },
  ]
  // For the first step 37.5 is the sum of 25 reported earlier and the 12.5 from this walk, while
  // the second step has only the 7. The value own checks the single report within that sum.
  for (const { name, good, operator, own } of steps) {
    // Both steps belong to BG2612003, so the name of the step is needed to find one entry.
    const todo = leader.getByRole('article').filter({ hasText: 'BG2612003' }).filter({ hasText: name })
    await touch(todo.getByRole('button', { name: '立即处理' }))
    // The number may be filled in after the form opens, and confirming before it is there could
    // send a wrong one.
    await expect.poll(() => field(leader, '报工数量').inputValue()).toBe(String(good))
    const confirmRequest = leader.waitForRequest(/OperateRecords\/confirm$/)
    await tap(leader, '确认')
    const body = (await confirmRequest).postDataJSON()
    expect(body).toMatchObject({ orderCode: 'BG2612003', confirmNumber: good, unqualifiedNumber: 0 })
    expect(body.operateRecords).toContainEqual(expect.objectContaining({ operatorAccount: operator, operateNumberConfirm: own }))
    await tap(leader, '返回')
    // The entry has to leave the list before the next one is handled, which shows that the
    // confirmation took effect.
    await todo.waitFor({ state: 'detached' })
  }
  await tap(leader, '返回')
  await tap(leader, /工作台账/)
  await leader.getByText('韩雪').waitFor()

  await tap(worker, '返回')
  await tap(worker, /工作台账/)
  // exact keeps a longer text that merely contains 12.5 from matching.
  await worker.getByText('12.5', { exact: true }).waitFor()
})

test('a report of bad pieces only is sent from a bound station, inspected, confirmed and repaired', async () => {
  const worker = await phone.signIn('kelvarn')
  await tap(worker, /个人报工/)
  await scan(worker, 'KH-26/07#A&B')
  // pick confirms both choices with '确定', first the process 调试 and then the station 调试台.
  await pick(worker, button(worker, '工序'), '调试', '调试台')
  await tap(worker, '保存绑定')
  await field(worker, '不合格数量').fill('4')
  await pick(worker, button(worker, '不良原因'), '自定义')
  // After the choice of 自定义, a text field with the same label as the button takes the reason.
  await field(worker, '不良原因').fill('线束过短')
  const request = worker.waitForRequest(/submitOperate/)
  await tap(worker, '提交报工')
  // The order number holds characters that have a meaning in an address, so it must arrive encoded
  // as KH-26%2F07%23A%26B. A bare & would end the value early. The closing & in the expected text
  // shows that the value is complete.
  expect((await request).url()).toContain(`workOrderSn=${encodeURIComponent('KH-26/07#A&B')}&`)
  expect((await request).postDataJSON()).toMatchObject([{ unqualifiedNumber: 4, remark: '线束过短', scanCodeFlag: '2' }])
  await tap(worker, '申请检验')
  await field(worker, '申请检验数量').fill('2')
  const inspectionRequest = worker.waitForRequest(/createForFirstPatrol$/)
  await tap(worker, '提交申请')
  expect((await inspectionRequest).postDataJSON()).toMatchObject({ productionNo: 'KH-26/07#A&B', checkType: 'firstCheck' })

  const leader = await phone.signIn()
  await tap(leader, /待办事项/)
  await touch(leader.getByRole('article').filter({ hasText: 'KH-26/07#A&B' }).getByRole('button', { name: '立即处理' }))
  // The reason may be shown as plain text or inside a field, and first() is needed in case both
  // match.
  await leader
    .getByText('线束过短')
    .or(leader.getByRole('textbox', { name: '不良原因' }))
    .first()
    .waitFor()
  const confirmRequest = leader.waitForRequest(/OperateRecords\/confirm$/)
  await tap(leader, '确认')
  // No good pieces were reported, so 0 is confirmed next to the 4 bad ones. Of these 4, the worker
  // then repairs 3.
  expect((await confirmRequest).postDataJSON()).toMatchObject({ confirmNumber: 0, unqualifiedNumber: 4, assignForm: null })

  await tap(worker, '返回')
  await tap(worker, /不合格处理/)
  await touch(worker.getByRole('article').filter({ hasText: 'KH-26/07#A&B' }).getByRole('button', { name: '处理' }))
  await tap(worker, /新增/)
  await field(worker, '处理数量').fill('3')
  const repairRequest = worker.waitForRequest(/operateUnqualified$/)
  await tap(worker, '提交')
  expect((await repairRequest).postDataJSON()).toMatchObject({ operateType: 1, operateCount: 3 })
  await worker.getByText('产线修复').first().waitFor()
})

test('a wage group is created, and reports what it has put into stock', async () => {
  const page = await phone.signIn('vantrel')
  await tap(page, /工资小组/)
  await tap(page, '新增')
  await field(page, '小组名称').fill('夜班突击组')
  await touch(field(page, '生产单元'))
  await touch(page.getByRole('radio', { name: /装配/ }).first())
  await tap(page, '确认')
  await tap(page, '新增')
  for (const name of [/韩雪/, /邓伟/]) await touch(page.getByRole('checkbox', { name }))
  await tap(page, /^确定/)
  // Only the hours of 韩雪 and the coefficient of 邓伟 are typed. The request must therefore mix typed
  // and preset values: 6.5 and 8 hours, coefficients 1 and 1.25.
  await field(page, '韩雪工时').fill('6.5')
  await touch(field(page, '工资系数'))
  await field(page, '邓伟工资系数').fill('1.25')
  await tap(page, '确定')
  const saveRequest = page.waitForRequest(/addCombInfo$/)
  await tap(page, '提交')
  expect((await saveRequest).postDataJSON()).toMatchObject({
    groupName: '夜班突击组',
    wageDurationRecordListVOS: [
      { userAccount: 'hanxue', timeDuration: 6.5 },
      { userAccount: 'dengwei', timeDuration: 8 },
    ],
    userWagesList: [{ wageCoefficient: 1 }, { wageCoefficient: 1.25 }],
  })
  await message(page, '夜班突击组')
  await tap(page, '返回')

  await tap(page, /报工入库/)
  await touch(page.getByRole('article').filter({ hasText: '夜班突击组' }))
  await tap(page, '新增')
  await page.getByPlaceholder('请输入产品名称').fill('M-3001')
  await page.keyboard.press('Enter')
  await touch(page.getByRole('checkbox', { name: /M-3001/ }))
  await tap(page, /^确定/)
  await field(page, 'M-3001入库数量').fill('25')
  const receiptRequest = page.waitForRequest(/saveWageSettlement$/)
  await tap(page, '提交')
  expect((await receiptRequest).postDataJSON()).toMatchObject({ productList: [{ productCode: 'M-3001', receiptQuantity: 25 }] })
  // The product's delete button disappears after the submit, which shows that the entry is no
  // longer open for input.
  await button(page, '删除M-3001').waitFor({ state: 'detached' })
})
