/*
 * Checks that parameter sets survive bad connections and reloads: a set must be neither saved
 * twice nor lost, and a value must stay with its parameter. The two tests with a lost answer
 * differ in whether the set was stored, which the form has to find out before it sends again.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, field, message, panel, sleep, tap } from '@/testing/phone'

const app = useApp()
/**
 * Encoded, because a bare "#" would cut the task code off the query.
 */
async function open(task: string) {
  await app.open(`/pages/vantrel/kzrime/production-report/handle-task?code=${encodeURIComponent(task)}`, 'vantrel')
  await page.getByRole('tab', { name: '参数记录' }).click()
}
const form = panel('新增参数记录')

test('a parameter set is saved once, and can be deleted', async () => {
  await open('SC2601#10')
  // Existing values are shown with their units.
  await message('1200 mm/min')
  await tap('新增参数记录')
  await field('切割速度').fill('1100')
  await back()
  await message(/^有内容还没有保存/)
  await tap('取消')
  // Only the answer is lost; the set itself is stored. The second tap must notice this and close
  // the form without sending again.
  app.loseOnce('addDeviceRecord')
  await tap('确定')
  await message('网络连接失败，请检查网络')
  await tap('确定')
  await expect.element(form).not.toBeInTheDocument()
  await message('1100 mm/min')
  const [sent, ...more] = app.backend.sent('addDeviceRecord')
  expect(more).toEqual([])
  // The request carries the existing set first and the new one after it. A parameter left blank is
  // sent as an empty string.
  expect(sent).toMatchObject({
    productionOrderCode: 'SC2601#10',
    processCode: 'P10',
    recordList: [
      { detailList: [{ paramValue: 1200 }, {}] },
      { detailList: [{ paramName: '切割速度', paramValue: '1100' }, { paramValue: '' }] },
    ],
  })

  await page.getByRole('button', { name: '删除' }).first().click()
  await message('确定要删除此数据？')
  await tap('确定')
  await expect.element(page.getByText('1200 mm/min')).not.toBeInTheDocument()
  await message('1100 mm/min')
})

test('a set that never arrived stays in its form', async () => {
  await open('SC2601#20')
  await tap('新增参数记录')
  await field('进给量').fill('0.3')
  let isLost = true
  // Decided anew for each request, so clearing `isLost` lets later ones succeed. Unlike above,
  // nothing is stored while it is set.
  app.backend.reply('addDeviceRecord', () => (isLost ? lostAnswer : null))
  await tap('确定')
  await message('网络连接失败，请检查网络')
  isLost = false
  await tap('确定')
  // The second tap only reports that the set is missing and keeps the input; the third one saves
  // it.
  await message(/^上次操作没有收到回复/)
  await expect.element(field('进给量')).toHaveValue('0.3')
  await tap('确定')
  await message('保存成功！')
  await expect.element(form).not.toBeInTheDocument()
})

test('a task takes over the parameters that its device offers; without parameters there is no form', async () => {
  await open('SC2601#30')
  await tap('同步参数')
  await expect.element(panel('同步参数').getByText('切削液压力')).toBeVisible()
  await tap('确定')
  await message('操作成功！')
  await tap('新增参数记录')
  await expect.element(field('切削液压力')).toBeVisible()

  await open('SC2601#60')
  await tap('新增参数记录')
  await message('没有参数！')
  await tap('同步参数')
  await message('暂无同步参数')
  await expect.element(page.getByRole('button', { name: '确定' })).not.toBeInTheDocument()
})

test('a value stays with its parameter, even if the parameters are reloaded in another order', async () => {
  const [speed, feed] = [{ paramName: '切割速度' }, { paramName: '进给量' }]
  app.backend.reply('getDeviceRecord', { paramList: [speed, feed] })
  await open('SC2601#10')
  await tap('新增参数记录')
  await field('进给量').fill('0.3')
  // The order changes while the app sleeps, so the form meets the reloaded parameters with 0.3
  // already typed. Matching by position would give 0.3 to 切割速度.
  await sleep(() => app.backend.reply('getDeviceRecord', { paramList: [feed, speed] }))
  await tap('确定')
  const detailList = [
    { ...speed, paramValue: '' },
    { ...feed, paramValue: '0.3' },
  ]
  await expect.poll(() => app.backend.sent('addDeviceRecord')).toMatchObject([{ recordList: [{ detailList }] }])
})
