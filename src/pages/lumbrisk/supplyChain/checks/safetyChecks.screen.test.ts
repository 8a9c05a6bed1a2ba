/*
 * Plays through the safety checks in a browser against a simulated backend: correcting and
 * submitting a check, filtering the list, changing the factory and tapping twice. Besides what is
 * visible, the tests compare the requests that were sent, since these show whether an ignored tap
 * really had no effect.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { watchTaps } from '@/kit/taps'
import { useApp } from '@/testing/app'
import { button, field, message, pause, pick, placeOf, press, tap, touch } from '@/testing/phone'
import { useSafety } from '@/testing/safety'

const app = useApp()
const { sent, open, openCheck, entry, choose } = useSafety(app)

test('a returned check can be corrected and submitted, and is read-only afterwards', async () => {
  await openCheck('已退回')
  await tap('修改', 1)
  await expect.element(entry('空压机房')).toBeVisible()
  await expect.element(field('问题描述')).not.toHaveValue('')
  await field('处置结果').fill('已整改')
  await field('违章人员').fill('王强')
  await tap('删除现场图片')
  await tap('确定', 1)
  await tap('确定')
  // The length of the array is compared too, so exactly three projects must be sent. The empty
  // objects accept any content, and only the third has to contain the new name.
  const projects = [{}, {}, { violatorsName: '王强', violatorsList: [] }]
  await expect
    .poll(() => sent('app/record/updateRecordAddress'))
    .toMatchObject([{ id: expect.stringMatching(/^recordAddress/), img: '', projects }])
  // Waits until the corrected text is shown, so that the check is submitted after the place has
  // been saved.
  await message('已整改')
  await tap('提交')
  await expect.element(button('退回')).toBeVisible()
  await expect.element(button('修改')).not.toBeInTheDocument()
  await tap('确认')
  await expect.element(button('确认')).not.toBeInTheDocument()
  await tap('退回')
  await message('退回后数据将无法恢复，是否退回？')
  await tap('确定')
  await expect.element(button('提交')).toBeVisible()
  // The three status changes in the order of the taps. Returning the check opens it again, which
  // is why it can be deleted next.
  expect(sent('web/record/updateStatus')).toMatchObject([
    { status: 'CONFIRMING' },
    { status: 'CONFIRMED' },
    { status: 'RETURNED' },
  ])
  await tap('删除记录')
  await tap('确定')
  await expect.element(page.getByRole('heading', { name: '安全检查', exact: true })).toBeVisible()
})

test('filters stay active when their panel is closed', async () => {
  await open()
  await tap('筛选')
  await pick(field('状态'), '已确认')
  await pick(field('检查地点'), '铸造车间')
  await tap('关闭')
  // Only the latest query counts, as the list is loaded again whenever a filter changes.
  const list = () => sent('web/record/page').pop()
  const place = { addressCode: 'AQ-F2-13', addressName: '铸造车间' }
  await expect
    .poll(list)
    .toEqual({ status: 'CONFIRMED', statusName: '已确认', ...place, pageNo: 1, currentPage: 1, pageSize: 20 })
  await expect.element(page.getByText('第二工厂')).toBeVisible()
  await tap('清除铸造车间')
  await expect.poll(list).not.toHaveProperty('addressCode')
})

test('the factory of a check can be changed, but not removed', async () => {
  app.backend.reply('web/record/detail/{id}', { id: '7', status: 'CHECKING', remark: '夜班', details: null })
  await open('detail?id=7')
  await message('还没有检查地点')
  await tap('修改工厂')
  // Confirming without a factory must bring up the message instead of a request.
  await tap('确定')
  await message('工厂必选')
  await choose(field('工厂'), '第二工厂')
  app.backend.reply('app/record/updateRecord', undefined)
  await tap('确定')
  await expect.poll(() => sent('app/record/updateRecord')).toMatchObject([{ id: '7', remark: '夜班', facCode: 'F2' }])
  // The places belong to the loaded check but must not be sent back when only its factory changes.
  expect(sent('app/record/updateRecord')[0]).not.toHaveProperty('details')
})

test('a second tap is ignored, both while the first action is running and on the button that follows', async () => {
  await openCheck('检查中')
  await expect.element(button('提交')).toBeVisible()
  // Holding back this reply keeps the first action running while the second button is pressed.
  const releaseConfig = app.hold('web/systemConfig/currentConfig')
  press(button('检查地点'))
  press(button('提交'))
  await pause()
  releaseConfig()
  await message('选择检查地点')
  await tap('取消')
  expect(sent('web/record/updateStatus')).toEqual([])

  const stop = watchTaps()
  // The position is noted before the first touch. After submitting, the button for confirming
  // takes this place, so the second touch would hit it and send a second status.
  const place = placeOf(button('提交'))
  await touch(place)
  await expect.element(button('确认')).toBeVisible()
  await touch(place)
  await pause()
  stop()
  expect(sent('web/record/updateStatus')).toHaveLength(1)
})
