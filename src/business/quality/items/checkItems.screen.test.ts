/*
 * Drives the list of check items on a test backend and checks both the questions shown to the user
 * and the requests that follow. Colleagues are played by direct calls to `quality`, which change
 * stored data behind the open screen. Each test looks up its own inspection first and builds the
 * address of the page from its ids.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { back, button, choice, field, message, sleep, tap } from '@/testing/phone'
import { quality } from '../service'

const app = useApp()
const toTab = (name: RegExp) => page.getByRole('tab', { name }).click()

test('items are ticked, passed, deleted and added, each time after a question that says what will happen', async () => {
  const { id, taskCheckoutItemJson } = await findInspection('iqc')
  const [diameter, flatness] = taskCheckoutItemJson!.sizeList!
  const bad = { checkoutValue: '26', checkoutResult: '2' }
  const { data } = await quality.getItem({ taskItemId: diameter.id })
  const [sample] = data!.taskItemResultList!
  // Stored before the page opens, so that 外径 has one NG sample for the question to name.
  await quality.saveSamples({ id: diameter.id, resultItemDTOList: [{ ...sample, ...bad }] })

  await app.open(`/pages/kzrqr/iqc/detailEdit/checkListPage?taskCheckoutId=${id}&isEdit=true`)
  await toTab(/^材质/)
  await expect.element(button('删除')).toBeDisabled()
  await toTab(/^尺寸/)
  await tap('删除')
  await message('请选择要删除的数据')
  // With no item ticked, the question covers the whole tab, here 2 items; once 平面度 is ticked, the
  // same button asks about 1.
  await tap('一键合格')
  await message(/^确定将“尺寸”的全部2项判为合格吗？\s*其中1项有NG样本，也将改为OK：外径$/)
  await tap('取消')
  expect(app.backend.sent('allSucceed')).toEqual([])

  // The ticks are kept when the user returns from the samples.
  await choice('平面度').click()
  await page.getByText('外径').click()
  await expect.element(field('样本1')).toHaveValue('26')
  await back()
  await expect.element(choice('平面度')).toBeChecked()
  await tap('一键合格')
  await message('确定将选中的1项判为合格吗？')
  await tap('确定')
  await message(/^平面度抽样数3OK数3NG数0检验结果OK$/)
  expect(app.backend.sent('allSucceed')).toEqual([{ idArr: [flatness.id] }])

  await choice('外径').click()
  await tap('删除')
  await message('确定删除选中的1项吗？')
  await tap('确定')
  await expect.element(page.getByText('外径')).not.toBeInTheDocument()
  expect(app.backend.sent('taskCheckoutItem/deleteBatch')).toEqual([{ idArr: [diameter.id] }])

  await tap('新增检验项')
  await field('检验内容').fill('跳动')
  await field('抽样数').fill('2.5')
  await tap('确定')
  await message('抽样数应为大于0的整数')
  await field('抽样数').fill('2')
  await tap('标准下限正负号')
  await field('标准下限').fill('-0.1')
  await tap('确定')
  await message(/^跳动抽样数2/)
  // The typed texts arrive as the numbers 2 and -0.1, and the upper limit left empty as null. A
  // single entry also proves that the attempt with 2.5 samples was not sent.
  expect(app.backend.sent('taskCheckoutItem/add')).toEqual([
    {
      taskCheckoutId: id,
      checkType: '5',
      checkDetail: '跳动',
      checkNature: '2',
      sampleCount: 2,
      standardValueStart: -0.1,
      standardValueEnd: null,
    },
  ])

  // After a lost answer, the user is asked before a second item is added.
  app.backend.reply('taskCheckoutItem/add', lostAnswer)
  // The first 确定 ends with the network message, the second with the question, because the item may
  // have been added although the answer was lost.
  await tap('新增检验项')
  await field('检验内容').fill('圆度')
  await field('抽样数').fill('1')
  await tap('确定')
  await message('网络连接失败，请检查网络')
  await tap('确定')
  await message(/^上次提交没有收到回复/)
  await tap('取消')
})

test('before items are passed, the user is told of NG samples by colleagues, and a submitted task cannot be changed', async () => {
  const { id, taskCheckoutItemJson, ...task } = await findInspection('iqc')
  const [diameter] = taskCheckoutItemJson!.sizeList!
  await app.open(`/pages/kzrqr/iqc/detailEdit/checkListPage?taskCheckoutId=${id}&isEdit=true`)
  await toTab(/^尺寸/)
  await choice('外径').click()
  // The sample turns NG only after the list is on screen, so the figures already loaded are not
  // enough for the question.
  const { data } = await quality.getItem({ taskItemId: diameter.id })
  const [sample] = data!.taskItemResultList!
  await quality.saveSamples({ id: diameter.id, resultItemDTOList: [{ ...sample, checkoutResult: '2' }] })
  await tap('一键合格')
  await message(/也将改为OK：外径$/)
  await tap('取消')
  await sleep(async () => {
    // Groups without a list contribute no ids, and the items are passed before the task is
    // submitted.
    await quality.passItems({ idArr: Object.values(taskCheckoutItemJson!).flatMap(items => items?.map(item => item.id) ?? []) })
    await quality.submitTask({ ...task, id, checkoutResult: '1', isSyncTemplate: '' })
  })
  await expect.element(button('一键合格')).not.toBeInTheDocument()
})

test('a time slot has items of its own, which nobody changes once its task is done', async () => {
  // Opens the second time slot of a patrol. The address has `taskId` and `isEdit=Y` here, unlike
  // that of the other kinds, and the returned ids have the form that `getSlotResult` takes.
  const open = async (status: string) => {
    const { id, taskCheckoutSubArr } = await findInspection('ipqc', status)
    const { taskSubId } = taskCheckoutSubArr![1]
    await app.open(`/pages/kzrqr/ipqc/detailEdit/checkListPage?taskId=${id}&taskSubId=${taskSubId}&isEdit=Y`)
    return { taskCheckoutId: id, taskSubId }
  }
  const slot = await open('2')
  await page.getByText('表面无划痕、无锈蚀').click()
  await choice('OK').click()
  await tap('保存并关闭')
  // Reads the stored slot rather than the screen; it is polled because the save may still be under
  // way.
  const good = async () => (await quality.getSlotResult(slot)).data!.taskCheckoutItemJson!.exteriorList![0].sampleSucceedNum
  await expect.poll(good).toBe(1)
  await message(/^表面无划痕、无锈蚀抽样数3OK数1/)
  await expect.element(button('一键合格')).toBeVisible()
  await toTab(/^材质/)
  await expect.element(button('一键合格')).not.toBeInTheDocument()

  // The address still says `isEdit=Y`, so it must be the status that hides the buttons. The
  // figures are awaited first, since buttons are also absent from a page that has not loaded.
  await open('4')
  await message(/^表面无划痕、无锈蚀抽样数3OK数3/)
  for (const name of ['一键合格', '新增检验项']) await expect.element(button(name)).not.toBeInTheDocument()
})
