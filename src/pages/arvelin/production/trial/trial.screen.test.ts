/*
 * Runs the steps of one production task in a browser and checks the reports that reach the
 * backend. The first test covers a trial run with a lost answer, followed by a normal report. The
 * second covers partial reports when the result page cannot be loaded.
 */
import { refuse } from '@backend/index'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { findScreen } from '@/kit/pages/screens'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, tap } from '@/testing/phone'

const app = useApp()
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const requests = (call: string) => app.backend.sent(`kzrMeWorkOrderOperateRecord/${call}`)

test('a trial run is reported with its workers, and a normal report proposes the open quantity as good', async () => {
  await app.open('/pages/_arvelin/kzrcme/productionReport/productionStep?code=SC2601%2310', 'arvelin')
  // If the storages cannot be loaded, no warehouse is proposed, since trial goods must not be stored with good ones.
  app.failOnce('getStorageCategoryList')
  await tab('2 生产').click()
  await field('本次入库').fill('5')
  await expect.element(field('入库仓库')).toHaveValue('')
  await pick(field('入库仓库'), '不良品仓')
  await tap('试产报工')
  await message('请选择报工人')
  await field('选择报工人').click()
  await choice('韩雪').click()
  await tap('确定')
  app.loseOnce('trialCommit')
  await tap('试产报工')
  await expect.element(button('试产报工')).toBeEnabled()
  // The question about the lost answer also comes after a visit to another step.
  await tab('3 质检').click()
  await tap('仍要离开')
  await tab('2 生产').click()
  // The quantity has to be typed again after leaving the step, while the chosen worker is kept.
  await field('本次入库').fill('5')
  await expect.element(field('选择报工人')).toHaveValue('韩雪')
  await tap('试产报工')
  await message(/可能已经生效/)
  await tap('确定')
  await message('试产报工成功')
  await expect.element(field('本次入库')).toHaveValue('0')
  const [trial] = requests('trialCommit') as object[]
  // The line has no class, as trial goods are not sorted into good and rejected, and the switch
  // sent is the one for trial runs.
  expect(trial).toMatchObject({
    multiplayerFlag: '1',
    repType: '2',
    multiplayerRepWorkDTOS: [{ multiplayerRepWorkName: '韩雪', multiplayerRepWorkAccount: 'hanxue' }],
    list: [{ itemType: null, mainQuantity: '5', pushWarehouseCode: 'W105' }],
    processSystem: { trialWorkOrderStockIn: '1', batchNoSourceType: '0' },
  })
  // `trialBody` removes the single reporter from the head, because the workers are listed
  // separately.
  expect(trial).not.toHaveProperty('repWorkAccount')

  await tab('4 入库').click()
  // The 5 trial pieces have not reduced the open quantity of 160.
  await expect.element(field('本次入库').first()).toHaveValue('160')
  await field('本次入库').first().fill('150')
  await field('本次入库', 1).fill('4')
  await tap('确认，并入库')
  await message('报工入库成功！')
  // `repNum` counts the 150 good pieces without the 4 rejects. The second quantity is a quarter of
  // the main one: 150 gives 37.5, and 4 gives 1.
  expect(requests('commit')).toMatchObject([
    {
      repNum: 150,
      list: [
        { itemType: '良品', mainQuantity: '150', secondQuantity: 37.5 },
        { itemType: '不良', mainQuantity: 4, secondQuantity: 1 },
      ],
    },
  ])
})

test('after a report, one more tap does not book the remaining quantity, even if the result page fails to load', async () => {
  // The batches are numbered without the feeding records, so the report works even if these fail to load.
  app.backend.reply('getDetail', refuse(500, '服务繁忙'))
  await app.open('/pages/_arvelin/kzrcme/productionReport/productionStep?code=SC2601%2310', 'arvelin')
  await tab('4 入库').click()
  await field('本次入库').first().fill('100')
  const result = (await findScreen('/pages/_arvelin/kzrcme/productionReport/warehousingSuccess'))!
  // Only loading the result page fails; the report itself has already been booked.
  const load = vi.spyOn(result, 'load').mockRejectedValue(new TypeError('Failed to fetch'))
  await tap('确认，并入库')
  await message('报工成功')
  await message('页面加载失败')
  load.mockRestore()

  await back()
  // 160 less the 100 reported leaves 60 as the new proposal.
  await expect.element(field('本次入库').first()).toHaveValue('60')
  await tap('确认，并入库')
  // An untouched proposal is only booked after a question. Typing 20 counts as a change, so no
  // question follows.
  await message('未修改数量，确定再报工60吗？')
  await tap('取消')
  await field('本次入库').first().fill('20')
  await tap('确认，并入库')
  await message('报工入库成功！')
  // The cancelled 60 was never sent.
  expect(requests('commit')).toMatchObject([{ repNum: 100 }, { repNum: 20 }])
})
