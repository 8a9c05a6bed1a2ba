/*
 * Runs the stock-in step of a task in a browser and checks both the messages shown and the commits
 * that reach the test backend. `open` has to come first, as the other helpers look for fields of
 * that step. Commits are compared as a whole list, so one too many fails a test just as a wrong
 * value does.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pullDown, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'

const app = useApp()
/**
 * Exact, since a name would otherwise match any tab that contains it.
 */
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const sent = () => app.backend.sent('kzrMeWorkOrderOperateRecord/commit')

async function open(account: Account) {
  // `%23` stands for `#`, which would otherwise cut off the query: the code is `SC2601#10`.
  await app.open('/pages/kzrme/productionReport/taskDetailInfo?type=start&code=SC2601%2310', account)
  await tap('开工')
  await tab('4 入库').click()
}

async function chooseReporters(...names: string[]) {
  await field('选择报工人').click()
  for (const name of names) await choice(name).click()
  await tap('确定')
}

test('a refused report of two workers does not affect the next one; after a lost answer the user is asked', async () => {
  await open('standard')
  await field('本次入库').fill('5')
  await page.getByRole('switch', { name: '多人报工' }).click()
  await tap('确认，并入库')
  await message('请选择报工人')
  await chooseReporters('韩雪', '邓伟')
  app.failOnce('OperateRecord/commit')
  await tap('确认，并入库')
  await message('服务繁忙')

  // The reporters chosen above must not get into a report of one worker: the first commit below
  // has an empty list and the user's own name.
  await page.getByRole('switch', { name: '多人报工' }).click()
  app.loseOnce('OperateRecord/commit')
  await tap('确认，并入库')
  await expect.element(button('确认，并入库')).toBeEnabled()
  await tap('确认，并入库')
  await message(/可能已经生效/)
  await tap('取消')
  await tap('确认，并入库')
  await tap('确定')
  await message('报工入库成功！')
  // Two entries: the report whose answer was lost and its confirmed repeat. Neither the refused
  // report nor the cancelled question adds one.
  expect(sent()).toMatchObject([
    { multiplayerFlag: '0', repType: '1', repWorkName: '陈立群', multiplayerRepWorkDTOS: [], isChecked: '0' },
    { multiplayerFlag: '0' },
  ])
  // The reported quantity is not proposed again.
  await tap('继续报工')
  await expect.element(field('本次入库').first()).toHaveValue('0')
})

test('two workers report by batches; each way out asks before typed figures are lost', async () => {
  await open('standard-c')
  await expect.element(tab('工单产品')).toHaveAttribute('aria-selected', 'true')
  await tab('工序产出').click()
  await field('本次入库').first().fill('1.5')
  const [away, anew] = ['有内容还没有保存，离开后将丢失。', '已填写的内容将被清空，是否继续？']
  const turns = [
    [() => tab('投入物料').click(), anew],
    // The page below, from which this one was opened, can be pulled down too.
    [() => pullDown(field('本次入库').first().element()), anew],
    [() => tab('3 质检').click(), away],
    [back, away],
  ] as const
  // Each question is cancelled, so the 1.5 must survive for the next turn to ask again.
  for (const [turn, question] of turns) {
    await turn()
    await message(question)
    await tap('取消')
    await expect.element(field('本次入库').first()).toHaveValue('1.5')
  }

  // This product has no production batch yet.
  await page.getByLabelText('生产批次').nth(3).click()
  await choice('配方批次').click()
  await panel('物料批次').getByText('PF-1').click()
  await tap('确认')
  // Counted from 0 with three classes to a product, 3 is the first line of the second product,
  // M-2002.
  await field('本次入库', 3).fill('2')
  await page.getByRole('switch', { name: '多人报工' }).click()
  await chooseReporters('韩雪', '邓伟')
  // Both clicks together may book only one report.
  await button('确认，并入库').dblClick()
  await message('报工入库成功！')
  // Lines without a quantity are sent too, and the rejects of both products come last.
  expect(sent()).toMatchObject([
    {
      multiplayerFlag: '1',
      repWorkName: '',
      multiplayerRepworkDTos: [{ multiplayerRepworkName: '韩雪' }, { multiplayerRepworkName: '邓伟' }],
      meBatchInfoList: [],
      list: [
        { productCode: 'M-2004', itemType: '良品', mainQuantity: '1.5' },
        { itemType: '降级' },
        { productCode: 'M-2002', itemType: '良品', mainQuantity: '2', proBatchNo: 'PF-1' },
        { itemType: '降级' },
        { productCode: 'M-2004', itemType: '不良' },
        { productCode: 'M-2002', itemType: '不良' },
      ],
      processSystem: { processStockIn: '1', batchNoSourceType: '0' },
    },
  ])

  // Leaving the page releases the task, also after a question.
  await tap('继续报工')
  // Without a typed figure there would be no question on the way out.
  await field('本次入库').first().fill('3')
  const releaseCount = app.backend.sent('unLook').length
  await back()
  await tap('仍要离开')
  await expect.poll(() => app.backend.sent('unLook').length).toBe(releaseCount + 1)
})
