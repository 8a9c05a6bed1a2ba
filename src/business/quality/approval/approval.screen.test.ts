/*
 * Drives the launch of an approval and the pages of the approver in a browser, against a test
 * backend whose replies can be held back, refused, replaced or lost. Tests of the launch begin
 * with `openLaunch`, which prepares a task through the service itself, and judge the outcome by
 * `submissions`, the requests that reached the endpoint. Their common rule: a tap on "提交" sends
 * nothing if the page changes while it is handled, so the user has to look and tap again. The
 * later tests cover the approver, who opens a request from the list or by its address.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { host } from '@/kit/device'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { back, button, choice, field, message, pick, press, tap } from '@/testing/phone'
import { quality, type TaskBody } from '../service'

const app = useApp()
const template = () => field('审批模版')
/**
 * Includes refused and unanswered requests, so its length shows how often the page has tried to
 * send, not how often it succeeded.
 */
const submissions = () => app.backend.sent('taskCheckout/submitApproveSample')

/** Opens the approval launch for a fully inspected task, above the list of its kind. */
async function openLaunch(checkoutResult = '1') {
  const { id, taskCheckoutItemJson, ...task } = await findInspection('fqc')
  // The first test relies on the '0' stored here, which has to be sent as an empty string.
  await quality.saveTask({ ...task, id, checkoutResult, isSyncTemplate: '0' } as TaskBody)
  const items = Object.values(taskCheckoutItemJson!).flatMap(group => group ?? [])
  // All items pass, so an NG item in a test comes from that test alone.
  await quality.passItems({ idArr: items.map(item => item.id) })
  await app.open('/pages/kzrqr/fqc/index')
  // `fromType=1` with a type other than "ipqc" selects `submitApproveSample`, and `islist=1`
  // closes one page after the submission, which leads back to the list.
  await openAbove(`/pages/kzrqr/approval/index?type=fqc&id=${id}&islist=1&fromType=1`)
  return id
}

test('what is sent is what the user sees: the flow of the chosen template, and every file', async () => {
  const id = await openLaunch()
  await expect.element(button('提交')).toBeDisabled()
  // Holds the flow of the first template until that of the second is shown. The late answer then
  // belongs to a template that is no longer chosen.
  const give = app.hold('queryNodeList', 'SP1001"')
  await pick(template(), '质量检验审批')
  await pick(template(), '质量检验会签')
  await message('经理审批')
  give()
  await tap('添加抄送人')
  await page.getByPlaceholder('搜索').fill('韩雪')
  await page.getByText('韩雪/hanxue').click()
  await page.getByPlaceholder('请输入备注说明').fill('外径偏大，请判定')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')

  // Now the tap on "提交" comes while the flow is still loading. The user has not seen the approvers
  // yet, so nothing may be sent when they arrive.
  const giveFlow = app.hold('queryNodeList')
  await pick(template(), '质量检验审批')
  // The approvers of the previous template have to vanish at once, not only when the new flow
  // arrives.
  await expect.element(page.getByText('经理审批')).not.toBeInTheDocument()
  await tap('提交')
  giveFlow()
  await message('内容刚刚更新，请核对后再提交')
  await message('主管审批')

  // The same with a file: its upload ends after the tap, so the page asks for another look.
  const giveFile = app.hold('uploadFilesByApp')
  await tap('添加附件')
  await page.getByLabelText('图片').upload(new File(['1'], '外径.png', { type: 'image/png' }))
  await tap('提交')
  giveFile()
  await message('内容有变动，请核对后再提交')
  await message('1/20')
  // Neither of the two interrupted taps has sent anything.
  expect(submissions()).toEqual([])

  await tap('提交')
  await expect.element(page.getByRole('heading', { name: '完工检验' })).toBeVisible()
  const [file] = (submissions()[0] as { approveFileList: object[] }).approveFileList
  expect(file).toMatchObject({ fileName: expect.stringContaining('外径.png'), fileType: '1' })
  // Comparing the whole array also proves that there was one request only, and the list `[file]`
  // that the attachment was sent once.
  expect(submissions()).toEqual([
    expect.objectContaining({
      id,
      processId: 'SP1001',
      isSyncTemplate: '',
      ccUserList: ['hanxue'],
      submitRemark: '外径偏大，请判定',
      approveFileList: [file],
    }),
  ])
})

test('what was entered for an approval is asked about, and stays when the flow of another template does not come', async () => {
  await openLaunch()
  await pick(template(), '质量检验审批')
  await tap('添加抄送人')
  await page.getByPlaceholder('搜索').fill('韩雪')
  await page.getByText('韩雪/hanxue').click()
  await expect.element(button('移除韩雪')).toBeVisible()
  const stays = async () => {
    await back()
    await message('有内容还没有保存，离开后将丢失。')
    await tap('取消')
  }
  await stays()
  // With the recipient gone, the remark alone has to trigger the question in the second call of
  // `stays`.
  await tap('移除韩雪')
  await field('备注说明').fill('外径偏大')

  // Only the flow of the second template fails. The remark must survive both the failure and the
  // retry.
  app.failOnce('queryNodeList')
  await pick(template(), '质量检验会签')
  await message('加载失败')
  await stays()
  await tap('重试')
  await expect.element(field('备注说明')).toHaveValue('外径偏大')
})

test('approval needs a result, and a confirmation if the result is OK although an item is NG', async () => {
  // Without a result there is nothing to approve, so the launch gives way to another page.
  await openLaunch('')
  // The task form, where the user can choose the result.
  await expect.element(choice('OK')).toBeChecked()
  await expect.element(button('保存并提交')).toBeVisible()
  await back()

  // From here on the service reports an OK result with one NG item, the combination that needs a
  // confirmation.
  app.backend.reply('taskCheckout/thisTaskApp', {
    checkoutResult: '1',
    taskCheckoutItemJson: { sizeList: [{ id: 'a', checkoutResult: '2' }] },
  })
  await tap('提交审批')
  await pick(template(), '质量检验审批')
  await message('主管审批')
  await tap('提交')
  await message('有检验项为NG，结果仍为OK，是否提交？')
  await tap('取消')
  expect(submissions()).toEqual([])
})

test('an NG sample of a colleague is shown before an OK result is submitted, and a lost answer does not prevent the submission', async () => {
  const id = await openLaunch()
  await pick(template(), '质量检验审批')
  await message('主管审批')
  // What follows goes directly to the service, as if from another phone, so the open page is
  // outdated until the tap.
  const [item] = (await quality.getTask({ taskCheckoutId: id })).data!.taskCheckoutItemJson!.sizeList!
  const { data } = await quality.getItem({ taskItemId: item.id })
  const [sample] = data!.taskItemResultList!
  await quality.saveSamples({ id: item.id, resultItemDTOList: [{ ...sample, checkoutResult: '2' }] })
  await tap('提交')
  await message('内容刚刚更新，请核对后再提交')
  // The anchors keep a count such as 10 from matching.
  await message(/^不合格数量1$/)
  await tap('提交')
  await message('有检验项为NG，结果仍为OK，是否提交？')
  // The request arrives and only its answer is lost. The page still has to report success, without
  // a second request.
  app.loseOnce('submitApproveSample')
  await tap('确定')
  await message('提交成功')
  expect(submissions()).toHaveLength(1)
})

test('no second approval begins unasked when the answer to the first was lost', async () => {
  await openLaunch()
  await pick(template(), '质量检验审批')
  await message('主管审批')
  // A refusal is a definite answer, so the next tap may send again without a question.
  app.backend.reply('submitApproveSample', refuse(400, '还有1项未检验'))
  await tap('提交')
  await message('还有1项未检验')

  // After a lost answer the first approval may already have begun. The tap after it has to ask,
  // and cancelling leaves the count at 2: one refused, one unanswered.
  app.backend.reply('submitApproveSample', lostAnswer)
  await tap('提交')
  await message('网络连接失败，请检查网络')
  await tap('提交')
  await message(/上次提交没有收到回复/)
  await tap('取消')
  expect(submissions()).toHaveLength(2)
})

test('an approver sees each time slot, the remark and the documents, and a decided request leaves the list', async () => {
  // Replaced so that no real document opens. The calls are polled below, since the file has to be
  // loaded first.
  const openDocument = vi.spyOn(host, 'openDocument').mockResolvedValue()
  await app.open('/pages/approval/index')
  const tab = (name: string) => page.getByRole('tab', { name })
  const patrols = page.getByText('质量检验审批')
  await patrols.nth(1).click()
  await tab('检验作业').click()
  // The items lead back to the time slots, like the back key.
  await tap(/08:00 - 10:00/)
  await message(/^未检测数量0$/)
  await tap(/检验作业/)
  await expect.poll(() => location.hash).toMatch(/kzrqr\/ipqc\/detailEdit\/checkListPage\?taskId=.+&taskSubId=.+&isEdit=N$/)
  await back()
  await tap(/08:00 - 10:00/)
  await message(/^未检测数量0$/)
  await back()
  await expect.element(button(/08:00 - 10:00/)).toBeVisible()

  await tab('审批信息').click()
  await message('外径超差一件，请判定')
  await tap('检验报告.pdf')
  await expect.poll(() => openDocument.mock.calls).toEqual([[expect.any(Blob), '检验报告.pdf']])
  await tap('通过')
  await tap('确定')
  await expect.element(tab('待审批')).toHaveTextContent('待审批(4)')
  // `nth(1)` is the second row with this text, the one that was opened, so the list may hold one
  // such row at most.
  await expect.element(patrols.nth(1)).not.toBeInTheDocument()
})

test('the list of time slots keeps its scroll position, and each result shows its time slot', async () => {
  // Twelve slots, from 10:00 to 21:00, make the list long enough to scroll by 400. The empty end
  // time is shown as "--".
  const taskCheckoutSubArr = Array.from({ length: 12 }, (_, at) => ({
    taskSubId: `s${at}`,
    startTime: `${at + 10}:00`,
    endTime: '',
  }))
  app.backend.reply('taskCheckout/auditDetail', { id: 't1', businessScenario: 4, taskCheckoutSubArr })
  app.backend.reply('taskCheckoutSub/thisTaskApp', { checkoutResult: '2' })
  await app.open('/pages/kzrqr/approval/details/index?processInstanceId=p1')
  await page.getByRole('tab', { name: '检验作业' }).click()
  const content = button(/21:00/).element().closest('.page-content')!
  content.scrollTo(0, 400)
  press(button(/21:00/))
  await message('21:00 - --')
  // The result starts at the top although it shares the scrolling element with the list, whose
  // position has to return afterwards.
  expect(content.scrollTop).toBe(0)
  await tap('返回', 1)
  await expect.poll(() => content.scrollTop).toBe(400)
})

test('without the result, which the quality service does not give, the user can still decide', async () => {
  // Only the inspection result is refused. The decision must not depend on it, and "重试" stays
  // available to load it again.
  app.backend.reply('taskCheckout/auditDetail', refuse(500, '服务繁忙'))
  await app.open('/pages/approval/index')
  await page.getByText('质量检验审批').nth(1).click()
  await message('加载失败')
  await page.getByRole('tab', { name: '审批信息' }).click()
  await expect.element(button('通过')).toBeVisible()
  await expect.element(button('重试')).toBeVisible()
})
