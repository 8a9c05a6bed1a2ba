/*
 * Takes one task through a trial report and then through the normal stock-in, in a browser against
 * the test backend. The trial part loses an answer on purpose, to show that the open question and
 * the chosen workers survive a change of step. The last part checks the quantities that are
 * booked.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pick, tap } from '@/testing/phone'

const app = useApp()
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const sent = (call: string) => app.backend.sent(`kzrMeWorkOrderOperateRecord/${call}`)

test('a trial run is reported in the names of its workers; what is reported counts as good unless somebody says otherwise', async () => {
  await app.open('/pages/_arvelin/kzrcme/productionReport/productionStep?code=SC2601%2310', 'arvelin')
  // Where it lies is not known then, and it must not lie with what is good.
  app.failOnce('getStorageCategoryList')
  // With the storage lookup failed the warehouse stays empty, so it has to be picked by hand.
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
  // The question waits for him also after a look at another step.
  await tab('3 质检').click()
  await tap('仍要离开')
  await tab('2 生产').click()
  // The quantity is typed again after the step was left, while the worker is still chosen.
  await field('本次入库').fill('5')
  await expect.element(field('选择报工人')).toHaveValue('韩雪')
  await tap('试产报工')
  await message(/可能已经生效/)
  await tap('确定')
  await message('试产报工成功')
  await expect.element(field('本次入库')).toHaveValue('0')
  const [trial] = sent('trialCommit') as object[]
  expect(trial).toMatchObject({
    multiplayerFlag: '1',
    repType: '2',
    multiplayerRepWorkDTOS: [{ multiplayerRepWorkName: '韩雪', multiplayerRepWorkAccount: 'hanxue' }],
    list: [{ itemType: null, mainQuantity: '5', pushWarehouseCode: 'W105' }],
    processSystem: { trialWorkOrderStockIn: '1', batchNoSourceType: '0' },
  })
  // The names of the workers replace the single reporter, whose account `trialBody` takes out of
  // the head.
  expect(trial).not.toHaveProperty('repWorkAccount')

  await tab('4 入库').click()
  await expect.element(field('本次入库').first()).toHaveValue('160')
  await field('本次入库').first().fill('150')
  await field('本次入库', 1).fill('4')
  await tap('确认，并入库')
  await message('报工入库成功！')
  // The 4 rejects have a line but are not in `repNum`. Second quantities are a quarter here: 150 /
  // 4 = 37.5 and 4 / 4 = 1.
  expect(sent('commit')).toMatchObject([
    {
      repNum: 150,
      list: [
        { itemType: '良品', mainQuantity: '150', secondQuantity: 37.5 },
        { itemType: '不良', mainQuantity: 4, secondQuantity: 1 },
      ],
    },
  ])
})
