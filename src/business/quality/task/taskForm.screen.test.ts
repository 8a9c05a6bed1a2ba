/*
 * Runs the task form in a browser against a backend whose replies can be replaced, held back,
 * failed or lost. A test usually finds a task through the service, opens its form by URL, works it
 * like a user and then compares the requests that were sent. Replies and failures have to be
 * arranged before the step that triggers the request. `findTask` also signs in, so it comes before
 * the other service calls.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, pick, press, tap } from '@/testing/phone'
import { signInAs, type Account } from '@/testing/signInAs'
import { inspectionKinds, type SampledKind } from '../kinds'
import type { InspectionTask } from '../records'
import { quality, type TaskBody } from '../service'

const app = useApp()
/**
 * Bodies of the requests sent so far to one endpoint, oldest first, so `pop()` gives the latest.
 */
const sent = (ending: string) => app.backend.sent(`taskCheckout/${ending}`)

/** Returns a task to inspect that needs no approval (`isAudit` "1"), or one that does ("0"). */
async function findTask(kind: SampledKind, isAudit: '0' | '1', account?: Account) {
  await signInAs(account)
  // Just the first 20 tasks are searched. If none fits, the result is undefined and the caller
  // fails when it takes `id` from it.
  const filters = { headQuery: '', keyword: '', queryStartTime: '', queryEndTime: '', currentPage: 1, pageSize: 20 }
  const { data } = await quality.getTasks({ businessScenario: inspectionKinds[kind].scenario, status: '2', ...filters })
  return (data!.records as InspectionTask[]).find(task => task.isAudit === isAudit)!
}
/**
 * Passes the items through the service instead of the page, so an open form does not learn of it
 * until it loads the task again.
 */
async function passItems(taskCheckoutId: string) {
  const { data } = await quality.getTask({ taskCheckoutId })
  const items = Object.values(data!.taskCheckoutItemJson!).flatMap(group => group ?? [])
  await quality.passItems({ idArr: items.map(({ id }) => id) })
}
/**
 * The pattern is anchored at both ends, so a count of 7 is not found in 70.
 */
const pending = (count: number) => message(new RegExp(`^未检测数量${count}$`))

test('the inspector is picked out of all people: those of the task stand first, the others are found by name', async () => {
  const { id } = await findTask('oqc', '1')
  const people = Array.from({ length: 400 }, (_, at) => ({ id: at, realName: `员工${at}` }))
  app.backend.reply('external/getUsersInfoList', people)
  // The task's own person is 300, while the stored inspector is 301, so the order of the list and
  // the initial selection are tested apart.
  const own = [{ userId: '300', userName: '员工300' }]
  app.backend.reply('taskCheckout/thisTaskApp', { id, status: '2', isAudit: '1', checkoutUser: '301', checkoutUserArr: own })
  await app.open(`/pages/kzrqr/oqc/detailEdit/index?id=${id}&isEdit=true`)
  const names = () => [...document.querySelectorAll('.van-picker-column li')].map(({ textContent }) => textContent)
  const inspector = field('检验员')
  await inspector.click()
  await expect.poll(() => names().slice(0, 2)).toEqual(['员工300', '员工0'])
  // 员工300 moves to the front and is not listed twice: 1 + 399 = 400.
  expect(names()).toHaveLength(400)
  // The inspector does not change if the user confirms without scrolling.
  await tap('确定')
  await expect.element(inspector).toHaveValue('员工301')

  await inspector.click()
  const search = page.getByPlaceholder('搜索')
  await search.fill('没有')
  await message('暂无数据')
  // Confirming an empty list must leave the picker open, as the next step types into the same
  // search field.
  await tap('确定')
  await search.fill('工39')
  // 员工39 and 员工390 to 员工399 match, which makes 11.
  await expect.poll(names).toHaveLength(11)
  await search.fill('工399')
  await tap('确定')
  await expect.element(inspector).toHaveValue('员工399')
})

test('a result is sent for approval with the input from before its items were opened', async () => {
  const { id } = await findTask('oqc', '0')
  const file = { fileName: '外观.jpg', filePath: '/qr/1.jpg', fileType: '1' }
  const { data } = await quality.getTask({ taskCheckoutId: id })
  // Stores a template flag and a file beforehand, to show below that the form sends both back
  // along with the new input.
  await quality.saveTask({ ...data!, isSyncTemplate: '1', approveFileList: [file] } as TaskBody)
  await app.open(`/pages/kzrqr/oqc/detailEdit/index?id=${id}&isEdit=true`)

  await choice('NG').click()
  await field('备注').fill('外箱破损')
  // The upload reply has no `fileType`; the form has to add the "1" that is expected in the
  // request.
  app.backend.reply('web/file/uploadFilesByApp', [{ fileName: '外箱.jpg', filePath: '/qr/2.jpg' }])
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('图片'), new File(['x'], '外箱.jpg', { type: 'image/jpeg' }))
  await pending(7)
  await tap('保存并提交')
  await message('还有7项未检验')

  await tap(/检验作业/)
  await expect.poll(() => location.hash).toContain(`oqc/detailEdit/checkListPage?taskCheckoutId=${id}&isEdit=true`)
  // The items change while the form is in the background. On return the count must be fresh, but
  // the unsaved remark must survive the reload.
  await passItems(id)
  await back()
  await pending(0)
  await expect.element(field('备注')).toHaveValue('外箱破损')
  await tap('保存并提交')
  await expect.poll(() => location.hash).toContain(`kzrqr/approval/index?type=oqc&id=${id}&fromType=1`)

  // The approval route saves the result and opens the approval page; it does not hand the task in
  // itself.
  expect(sent('submitFromApp')).toEqual([])
  // The preparation above already saved the task once, so the last request is the one to check.
  // The result is still "2" although all items passed, because the user chose NG.
  expect(sent('updateCheckoutFromApp').pop()).toMatchObject({
    id,
    materialCode: data!.materialCode,
    checkoutUser: 'user-standard',
    checkoutResult: '2',
    fillRemark: '外箱破损',
    isSyncTemplate: '1',
    approveFileList: [file, { fileName: '外箱.jpg', filePath: '/qr/2.jpg', fileType: '1' }],
  })
})

const scheme = (name: string) => button(new RegExp(`^处理结果.*${name}`))

test('an NG item makes the proposed result NG, unless the task already has a result', async () => {
  const { id } = await findTask('iqc', '1')
  const task = { id, status: '2', isAudit: '1', taskCheckoutItemJson: { sizeList: [{ id: 'a', checkoutResult: '2' }] } }
  // With no stored result, the NG item proposes NG. A stored "1" stays OK despite that item, and
  // this second task remains open for the steps below.
  for (const [checkoutResult, proposed] of [['', 'NG'] as const, ['1', 'OK'] as const]) {
    app.backend.reply('taskCheckout/thisTaskApp', { ...task, checkoutResult })
    await app.open(`/pages/kzrqr/iqc/detailEdit/index?id=${id}&isEdit=true`)
    await expect.element(choice(proposed)).toBeChecked()
  }
  // The result may have been chosen before the item turned out to be NG.
  await tap('保存并提交')
  await message('有检验项为NG，结果仍为OK，是否提交？')
  await tap('取消')
  // Cancelling the question must not send anything.
  expect(sent('submitFromApp')).toEqual([])
  // Now the user has chosen the result knowingly.
  await choice('NG').click()
  await pick(button(/^处理结果/), '报废')
  await choice('OK').click()
  // 报废 was picked for NG, so it must not carry over to OK.
  await expect.element(scheme('报废')).not.toBeInTheDocument()
  // Each result has its own processing scheme, also after switching back and forth.
  await pick(button(/^处理结果/), '合格入库')
  await choice('NG').click()
  await expect.element(scheme('报废')).toBeVisible()
  await choice('OK').click()
  await tap('保存并提交')
  // There is no second question, since OK was chosen again after the warning. The single request
  // carries the scheme of OK, not the 报废 picked for NG.
  await expect.poll(() => sent('submitFromApp')).toMatchObject([{ checkoutResult: '1', processSchemeName: '合格入库' }])
})

test('the processing scheme of an OK result is kept while switching to NG, and a cleared scheme does not return', async () => {
  const { id } = await findTask('iqc', '1')
  await app.open(`/pages/kzrqr/iqc/detailEdit/index?id=${id}&isEdit=true`)
  await choice('NG').click()
  await choice('OK').click()
  await pick(button(/^处理结果/), '合格入库')
  await choice('NG').click()
  // No scheme was picked for NG yet, so the one of OK stays visible after the switch.
  await expect.element(scheme('合格入库')).toBeVisible()
  // Clears the scheme for NG alone: OK still shows its own afterwards, and NG stays empty instead
  // of taking it over again.
  await tap('清除处理结果')
  await choice('OK').click()
  await expect.element(scheme('合格入库')).toBeVisible()
  await choice('NG').click()
  await expect.element(scheme('合格入库')).not.toBeInTheDocument()
})

test('a result without approval is handed in once, however often the button is tapped', async () => {
  const { id } = await findTask('fai', '1', 'kelvarn')
  await passItems(id)
  await app.open('/pages/kzrhome/workbench/index', 'kelvarn')
  // Holds the task's reply back, to show that the submit button is missing until the task is
  // loaded.
  const release = app.hold('thisTaskApp')
  await app.open(`/pages/_kelvarn/kzrqr/fai/detailEdit/index?id=${id}&isEdit=true`, null)
  await expect.element(button('保存并提交')).not.toBeInTheDocument()
  release()
  await expect.element(button('保存并提交')).toBeVisible()
  // Neither press is awaited, so the second one comes while the first submission may still be
  // running.
  press(button('保存并提交'))
  press(button('保存并提交'))
  await message('提交成功')
  // Exactly one request is expected. Its template flag is empty because handing in uses '' for
  // "off", where saving uses "0".
  expect(sent('submitFromApp')).toEqual([expect.objectContaining({ id, checkoutResult: '1', isSyncTemplate: '' })])
  expect(sent('submitBeforeCheck')).toEqual([])
})

test('after a lost answer, the task shows whether its result was submitted', async () => {
  const { id } = await findTask('iqc', '1')
  await passItems(id)
  await app.open(`/pages/kzrqr/iqc/detailEdit/index?id=${id}&isEdit=true`)
  await field('备注').fill('合格')
  // The request still reaches the backend and just its answer is lost, so the task is submitted
  // although the user sees an error.
  const reconnect = app.loseFrom('submitFromApp')
  await tap('保存并提交')
  await message('网络连接失败')
  await expect.element(button('保存并提交')).toBeEnabled()
  reconnect()
  await tap('保存并提交')
  await message('该任务的结果已提交，不能再修改')
  // The second tap must discover the earlier submission instead of sending the result again.
  expect(sent('submitFromApp')).toHaveLength(1)
  await expect.element(button('保存并提交')).not.toBeInTheDocument()
  await expect.element(field('备注')).toHaveValue('合格')
  await expect.element(field('检验结果')).toHaveValue('OK')
})

test('a save waits for the picture that is on its way, and is not sent without it', async () => {
  const { id } = await findTask('fqc', '0')
  await app.open(`/pages/kzrqr/fqc/detailEdit/index?id=${id}&isEdit=true`)
  async function saveDuringUpload(outcome: string) {
    // The upload has to be held before the file is chosen, or it could finish before the save is
    // tapped.
    const release = app.hold('uploadFilesByApp')
    await tap('添加附件')
    await userEvent.upload(page.getByLabelText('图片'), new File(['x'], '1.jpg', { type: 'image/jpeg' }))
    await message('上传中')
    await tap('保存')
    await page.getByRole('tab', { name: '基本信息' }).click()
    // Gives a save that does not wait for the upload time to show up. Without the pause, the empty
    // list would prove little.
    await pause()
    expect(sent('updateCheckoutFromApp')).toEqual([])
    release()
    await message(outcome)
  }
  app.failOnce('uploadFilesByApp')
  await saveDuringUpload('上传失败')
  // The helper leaves the page on the other tab, so go back before attaching the next picture.
  await page.getByRole('tab', { name: '检验作业' }).click()
  await saveDuringUpload('保存成功')
  const approveFileList = [expect.objectContaining({ fileType: '1' })]
  // One request with one file: the save during the failed upload was dropped, and the failed
  // picture is not in the later one.
  expect(sent('updateCheckoutFromApp')).toEqual([expect.objectContaining({ approveFileList })])
})

test('a read-only task cannot be changed, and a task that failed to load can be requested again', async () => {
  const { id } = await findTask('iqc', '0')
  app.failOnce('thisTaskApp')
  await app.open(`/pages/kzrqr/iqc/detailEdit/index?id=${id}&isEdit=false&performType=1`)
  await tap('重试')
  await pending(7)
  // A read-only form shows that there is no result, rather than proposing OK.
  await expect.element(field('检验结果')).toHaveValue('--')
  for (const name of ['保存', '保存并提交', '添加附件']) await expect.element(button(name)).not.toBeInTheDocument()
  await field('检验时间').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await tap(/检验作业/)
  await expect.poll(() => location.hash).toContain('isEdit=false')
})
