/*
 * Follows inspections from entering samples to handing in the result, in a browser against a
 * simulated backend. The tests open pages directly by address with the ids of prepared
 * inspections, act as the user would, and then compare the recorded requests with what the page
 * shows. Failures are injected between the steps to check that entered data survives them.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { back, button, choice, field, message, pick, tap } from '@/testing/phone'
import { quality } from '../service'

const app = useApp()
const heading = (name: string) => expect.element(page.getByRole('heading', { name })).toBeVisible()
const sent = (ending: string) => app.backend.sent(ending)

test('after the last item of one kind comes the first of the next that has any, once all is saved', async () => {
  const { id, taskCheckoutSubArr } = await findInspection('ipqc', '2', 'bremoth')
  const { taskSubId } = taskCheckoutSubArr![1]
  const query = `taskId=${id}&taskSubId=${taskSubId}&isEdit=Y`
  await app.open(`/pages/_bremoth/kzrmqr/ipqc/detailEdit/checkListPage?${query}`, 'bremoth')
  await page.getByText('标识清晰，与图纸一致').click()
  await choice('NG').click()
  // Closes the choice of a defect without a selection, which leaves the sample at NG with an empty
  // `qualityDefectId`.
  await tap('取消')
  // Makes one request fail after the item has been saved. The page must then stay at item 2/2 and
  // allow another try.
  app.failOnce('taskCheckoutSub/thisTaskApp')
  await tap('下一项')
  await message('服务繁忙')
  await heading('检验项 2/2')
  // The item is saved in spite of the failure.
  await choice('OK', 1).click()
  await tap('下一项')
  await message('已保存，1个NG样本未选择缺陷')
  await message('绝缘电阻')
  await heading('检验项 1/2')
  // Both saves carry the whole item: the second sample goes from `0`, not yet judged, to `1`,
  // while the NG sample is repeated unchanged.
  expect(sent('taskItemResult/updateBatch')).toMatchObject([
    { resultItemDTOList: [{ checkoutResult: '2', qualityDefectId: '' }, { checkoutResult: '0' }] },
    { resultItemDTOList: [{ checkoutResult: '2', qualityDefectId: '' }, { checkoutResult: '1' }] },
  ])

  await tap('上一项')
  await heading('检验项 2/2')
  await expect.element(choice('NG')).toBeChecked()
  await tap('上一项')
  await heading('检验项 1/2')
  // There is nothing before the first item of the first kind, so this tap gives a message instead
  // of moving.
  await tap('上一项')
  await message('无上一项，点击关闭保存当前数据')
  // Paging back through unchanged items adds no request to the two saves above.
  expect(sent('taskItemResult/updateBatch')).toHaveLength(2)
  await back()
  await heading('检验项目')
})

test('the items of a finished task show the result of each sample', async () => {
  const { id, taskCheckoutItemJson } = await findInspection('fai', '4', 'quondel')
  const [item] = taskCheckoutItemJson!.sizeList!
  // A measured 0 is a real value and must be shown as `0`, whereas an empty string becomes `--`.
  // The second sample has a numeric result without a text, so the page has to derive `NG` from the
  // 2 itself.
  const samples = [
    { checkoutValue: 0, checkoutResult: '1', checkoutResultStr: '合格' },
    { checkoutValue: '', checkoutResult: 2 },
  ]
  const sizeList = [
    { ...item, standard: '0～0.05mm', taskItemResultList: samples },
    { id: 'none', checkDetail: '跳动', taskItemResultList: null },
  ]
  const open = (status: number, isEdit: boolean) => {
    app.backend.reply('taskCheckout/thisTaskApp', { id, status, taskCheckoutItemJson: { sizeList } })
    return app.open(`/pages/_quondel/kzrmqr/fai/detailEdit/checkListPage?taskCheckoutId=${id}&isEdit=${isEdit}`, 'quondel')
  }
  await open(4, false)
  await message('0～0.05mm')
  const rows = page.getByRole('row')
  // Splits the text of a row at whitespace into its cells, with the header as the first row.
  expect(rows.elements().map(row => (row as HTMLElement).innerText.split(/\s+/).filter(Boolean))).toEqual([
    ['序号', '检验值', '检验结果'],
    ['1', '0', '合格'],
    ['2', '--', 'NG'],
  ])
  await message('暂无检验信息')

  await open(2, true)
  await message('跳动')
  // The text also matches as part of `暂无检验信息`, so this rules out both the table of results and the
  // notice for an item without samples.
  await expect.element(page.getByText('检验信息')).not.toBeInTheDocument()
})

test('equipment is saved as soon as it is selected, and sent again with the result', async () => {
  const { id } = await findInspection('fqc', '2', 'bremoth')
  await app.open(`/pages/_bremoth/kzrmqr/fqc/detailEdit/index?id=${id}&isEdit=true`, 'bremoth')
  const row = button(/^生产设备/)
  await pick(row, '数控车床 SB-0302')
  await message('生产设备更新成功')
  await expect.element(field('生产设备')).toHaveValue('数控车床 SB-0302')

  app.backend.reply('updateCheckoutBasicInfo', refuse(500, ''))
  await tap('清除生产设备')
  await message('生产设备更新失败')
  // The reloaded task still has the equipment that the user has just removed.
  await tap(/检验作业/)
  await back()
  await expect.element(field('生产设备')).toHaveValue('')
  await tap('保存')
  await message('保存成功')
  // Expected twice: in the refused removal, which is recorded too, and in the final save. If the
  // reloaded equipment replaced the user's removal, the save would bring it back.
  const none = { id, productionEquip: '', productionEquipName: '' }
  expect(sent('updateCheckoutBasicInfo')).toEqual([{ id, productionEquip: 'SB-0302', productionEquipName: '数控车床' }, none])
  expect(sent('updateCheckoutFromApp')).toEqual([expect.objectContaining(none)])
})

test('in quondel any result can be handed in at once or sent for approval', async () => {
  const { id } = await findInspection('oqc', '2', 'quondel', 1)
  const items = Object.values((await quality.getTask({ taskCheckoutId: id })).data!.taskCheckoutItemJson!).flat()
  // Passes all items through the service beforehand, so the test can go straight to handing in the
  // result.
  await quality.passItems({ idArr: items.map(item => item!.id) })
  await app.open(`/pages/_quondel/kzrmqr/oqc/detailEdit/index?id=${id}&isEdit=true`, 'quondel')
  await expect.element(button('提交审批')).toBeVisible()
  await expect.element(button(/^生产设备/)).not.toBeInTheDocument()
  await tap('提交审批')
  await expect.poll(() => location.hash).toContain(`kzrmqr/approval/index?type=oqc&id=${id}&fromType=1`)
  await back()
  await expect.element(button('提交审批')).toBeVisible()
  await tap('提交')
  await message('提交成功')
  // The single entry shows that choosing approval earlier submitted nothing by itself; it just
  // opened the approval page.
  expect(sent('taskCheckout/submitFromApp')).toEqual([expect.objectContaining({ id, isAudit: '0', isSyncTemplate: '' })])
})
