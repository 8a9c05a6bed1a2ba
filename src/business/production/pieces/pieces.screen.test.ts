/*
 * Plays through piecework reports in several editions, from the scan of a task to approval and
 * deletion. Requests can be made to fail, lose their answer or wait, to show that a report reaches
 * the right task and is not booked twice. The counts in the tabs tell whether the backend has
 * stored a change.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { host } from '@/kit/device'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, pick, scan, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'

const app = useApp()
const device = useFakeHost()
const open = async (folder: string, account: Account) => {
  await app.open(`/pages/${folder}/byPieceReport/index`, account)
  // Waits until the list is loaded. The counts further down start from these three reports.
  await message('报工 3')
}
const tab = (name: string) => page.getByRole('tab', { name })
const sent = (ending: string) => app.backend.sent(`kzrMeWorkOrderProduction/${ending}`)

test('pieces are reported for a scanned task and approved; nothing is booked twice without asking', async () => {
  await open('kzrme', 'standard')
  await scan('SC2601#30')
  await expect.element(field('生产任务单号')).toHaveValue('SC2601#30')
  await field('报工数量').fill('12')
  await field('报工人').click()
  await choice('邓伟').click()
  await tap('确定')

  // Another label is scanned, whose task fails to load: the report must not go to the previous task.
  for (let times = 0; times < 2; times += 1) app.failOnce('queryInfoByProCode')
  await scan('SC2601#40')
  await message('服务繁忙')
  // The scan used up one failure and this tap the other. The next tap loads the task, but still
  // sends nothing: the user first has to check the form, which now names another task.
  await tap('提交')
  await message('服务繁忙')
  await tap('提交')
  await message('内容刚刚更新，请核对后再提交')
  // A label without a task leaves the previous one in the form.
  await scan('LABEL')
  await message('查找无数据！')
  await expect.element(field('生产任务单号')).toHaveValue('SC2601#40')

  // The report arrives, and just its answer is lost. The app cannot tell, so it has to ask before
  // sending again, even after another scan of the same task.
  app.loseOnce('insertRep')
  await tap('提交')
  await message(/确定报工到 SC2601#40 吗/)
  await tap('确定')
  await expect.element(button('提交')).toBeEnabled()
  await scan('SC2601#40')
  await tap('提交')
  await message(/可能已经生效/)
  await tap('取消')
  await back()
  await message(/离开后请先核对/)
  await tap('仍要离开')
  // One more than at the start: the report was stored despite the lost answer.
  await message('报工 4')
  // Exactly one request, with the quantity and worker that were entered while SC2601#30 was still
  // the task.
  expect(sent('insertRep')).toMatchObject([
    [{ productionOrderCode: 'SC2601#40', repNum: 12, repWorkAccount: 'dengwei', repWorkName: '邓伟', stationCode: '' }],
  ])

  await tab('我的审核').click()
  await message('报工 3')
  await tap('审核')
  await message(/邓伟提交的报工：12\s+SC2601#40/)
  // A scan does not open another page while a question is open.
  await scan('SC2601#30')
  await message('刚才的条码未生效，请重新扫描')
  await tap('取消')
  await message('取消成功')
  // The answer is lost, but the record shows the approval.
  app.loseOnce('auditRepRecord')
  await tap('审核')
  await tap('确定')
  // No second question: the approval counts as done, and the reports waiting for it drop from 3 to
  // 2.
  await message('审核成功')
  await message('报工 2')
  await tab('报工记录').click()
  await page.getByText('邓伟提交的报工').first().click()
  await message('已审')
  await tap('删除')
  await tap('确定')
  await message('删除成功')
  // The four reports less the deleted one.
  await message('报工 3')
})

test('of two labels scanned in a row, the last one counts, whichever answer comes first', async () => {
  await open('kzrme', 'standard')
  await scan('SC2601#30')
  await expect.element(field('生产任务单号')).toHaveValue('SC2601#30')
  // Holds the answer for LABEL alone, so that the later scan is answered first.
  const release = app.hold('queryInfoByProCode', 'LABEL')
  await scan('LABEL', 'SC2601#40')
  await expect.element(field('生产任务单号')).toHaveValue('SC2601#40')
  release()
  // Gives the late answer time to do harm. Without the pause, the check could pass before a
  // message appears.
  await pause()
  expect(page.getByText('查找无数据！').elements()).toEqual([])
})

test('a task shows all that was reported of it; a typed number leads to a new report', async () => {
  await open('_quondel/kzrmme', 'quondel')
  await tap('SC2601#10')
  await message('报工 2')
  await tap('展开')
  await message('生产工单号')
  await back()
  await tap('输入任务单号')
  await tap('确认')
  await message('请输入生产任务单号!')
  // The beginning of SC2601#20, which must not be taken for that task.
  await field('生产任务单号').fill('SC2601#2')
  await tap('确认')
  await message('查找无数据！')
  await field('生产任务单号').fill('SC2601#20')
  await button('确认').dblClick()
  await pick(field('工位'), '2 号工位')
  await field('报工数量').fill('0')
  await tap('提交')
  await message('报工数量需大于0！')
  // The number left empty asks for nothing, and the double click adds no third request for
  // SC2601#20.
  const codes = ['SC2601#10', 'SC2601#2', 'SC2601#20', 'SC2601#20']
  expect(sent('queryInfoByProCode')).toEqual(codes.map(productionOrderCodeStr => ({ productionOrderCodeStr })))
})

test('bremoth finds reports by a list of names, arvelin finds a task by its number alone', async () => {
  await open('_bremoth/kzrmme', 'bremoth')
  const query = { currentPage: 1, pageNo: 1, pageSize: 9999, repWorkAccount: 'bremoth' }
  expect(sent('queryPriceRepPage')).toEqual([{ ...query, repWorkName: ['孙丽华'] }])
  // Stands in for the scan key of the device: tapping PDA扫码 delivers this code.
  host.triggerScan = () => void device.scan('SC2601#10')
  await open('_arvelin/kzrcme', 'arvelin')
  await tap('PDA扫码')
  // Polled, because no message on the page tells when the request has been sent.
  await expect.poll(() => sent('queryInfoByProCode')).toEqual([{ productionOrderCode: 'SC2601#10' }])
})
