/*
 * Checks the list of reports on a step that is opened without an order: the shares of the workers,
 * and the withdrawal of a report, once with an answer and once with the answer lost. The backend
 * reads the shared `records`, and a withdrawal removes the first of them, so each reload shows its
 * effect.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { writeAddress } from '@/kit/pages/address'
import { useApp } from '@/testing/app'
import { button, message, panel, pullDown, tap } from '@/testing/phone'

const app = useApp()

test('without an order, only the state of a report decides whether it can be withdrawn, and it shows the shares of its workers', async () => {
  const ownReport = { id: 71, repWorkContent: '林晓梅', recordStatus: '1', number: '12.000000', badContentMatchingNum: null }
  const shareList = [{ repWorkName: '韩雪', processName: null, repNumShare: 0 }]
  const records = [
    { ...ownReport, shareList },
    { ...ownReport, id: 72, recordStatus: 2, recordStatusName: '已审批', shareList: null },
  ]
  app.backend.reply('queryProcessRecordList', () => ({ list: records.length ? records : null }))
  app.backend.reply('cancelRecord', () => void records.shift())
  const list = { workOrderType: 2, itemCode: 'M-3002', processCode: 'G10' }
  await app.open(writeAddress('/pages/_arvelin/kzrcwm/wmReport/reportRecord', { list }), 'arvelin')

  await tap('分配详情')
  // A missing step name and a share of 0 both appear as dashes.
  await expect.element(panel('分配详情')).toHaveTextContent(/韩雪工序--分配时间--数量--/)
  await panel('分配详情').getByRole('button', { name: '关闭' }).click()
  await tap('撤销')
  await message(/林晓梅 12/)
  await tap('确定')
  await message('撤销成功')
  // Only report 72 is left, and its state 2 does not allow a withdrawal.
  await expect.element(button('撤销')).not.toBeInTheDocument()
  await expect.element(page.getByRole('article')).toBeVisible()

  // The answer is lost, and the reloaded list is empty.
  records.splice(0, 1, { ...ownReport, shareList })
  await pullDown()
  app.loseOnce('cancelRecord')
  await tap('撤销')
  await tap('确定')
  await message('撤销成功')
  expect(app.backend.sent('queryProcessRecordList')[0]).toEqual(list)
  // One call for each withdrawal: the lost one is not sent again.
  expect(app.backend.sent('cancelRecord')).toEqual([
    { id: 71, workOrderType: 2 },
    { id: 71, workOrderType: 2 },
  ])
})
