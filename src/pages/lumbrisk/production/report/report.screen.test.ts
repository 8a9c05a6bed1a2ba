/*
 * Plays through production reports on screen, from opening a task to the request that reaches the
 * backend. The first test reports a quantity per worker, the second provokes the missing entries
 * one after another, and the third changes the process settings before the task is opened. The
 * helpers find lines by the name of their group, which is a worker in a batch report and a product
 * otherwise.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, panel, tap } from '@/testing/phone'

const app = useApp()
/**
 * The code contains a '#', which would start the fragment of the address if it were not encoded.
 */
const open = (code = 'SC2601#10') =>
  app.open(`/pages/lumbrisk/kzrime/production-report/handle-task?code=${encodeURIComponent(code)}`, 'lumbrisk')
const submit = () => tap('确定报工')

/** Group of a worker or a product, and a line in it. */
const groupOf = (name: string) => page.getByRole('article').filter({ hasText: name }).first()
const lineOf = (group: string, name = '良品') => groupOf(group).getByRole('article').filter({ hasText: name }).first()
/**
 * Waits until the quantity shows up in the line, so that the next step does not start before the
 * panel has passed it on.
 */
async function enter(group: string, quantity: string) {
  await lineOf(group).click()
  await panel('良品').getByRole('textbox', { name: '报工数量' }).fill(quantity)
  await panel('良品').getByRole('button', { name: '确定' }).click()
  await expect.element(lineOf(group).getByText(`${quantity} 件`)).toBeVisible()
}
const setBatchReport = (answer: '是' | '否') =>
  page.getByRole('radiogroup', { name: '批量报工' }).getByRole('radio', { name: answer }).click()

/** Opens the head of the form, which is collapsed if it is filled in. */
async function showHead() {
  // `query` looks just once and does not wait, so the head must be visible before it is asked
  // whether the reporters are shown.
  await expect.element(field('报工信息')).toBeVisible()
  if (!field('报工人').query()) await field('报工信息').click()
}
/**
 * A tap on a name toggles it: workers who are already selected are removed, others are added.
 */
async function chooseReporters(...names: string[]) {
  await showHead()
  await field('报工人').click()
  for (const name of names) await choice(name).click()
  await tap(/^确定\(/)
}

test('several workers report their own quantities, which are kept while other workers are added and removed', async () => {
  await open()
  await showHead()
  await expect.element(field('报工人')).toHaveValue('郑海峰、林晓梅')
  await setBatchReport('是')
  await enter('郑海峰', '5')
  await chooseReporters('韩雪')
  await expect.element(lineOf('郑海峰').getByText('5 件')).toBeVisible()
  await enter('韩雪', '3')

  // All products of the same class go to the same warehouse.
  await lineOf('韩雪').click()
  await field('入库仓库').click()
  await tap('样品仓')
  await tap('确定', 1)
  await tap('确定')
  await expect.element(lineOf('郑海峰').getByText('样品仓')).toBeVisible()

  // This worker has no quantity and is removed without a question. The one with 5 pieces below is
  // removed only after confirmation.
  await tap('删除林晓梅')
  await chooseReporters('林晓梅')
  // A worker who is added again takes over the warehouse chosen for the product class.
  await expect.element(lineOf('林晓梅').getByText('样品仓')).toBeVisible()
  await tap('删除林晓梅')
  await expect.element(field('报工人')).toHaveValue('郑海峰、韩雪')
  await tap('删除郑海峰')
  await message('确定要删除此数据？')
  await tap('取消')
  // 5 and 3 pieces. The total also shows that cancelling has kept the first worker's quantity.
  await expect.element(page.getByText('合计报工：8 件')).toBeVisible()
  // The double click must lead to a single request, which the empty `more` below proves.
  await button('确定报工').dblClick()
  await expect.element(page.getByText('报工成功！')).toBeVisible()
  await expect.element(button('打印')).not.toBeInTheDocument()

  expect(app.backend.sent('submitReport')).toEqual([])
  const [body, ...more] = app.backend.sent('submitReportBatch') as { list: { mainQuantity: unknown }[] }[]
  expect(more).toEqual([])
  const workers = [{ name: '郑海峰' }, { name: '韩雪' }]
  expect(body).toMatchObject({ multiplayerFlag: '1', totalRepNum: 8, repWorkAccountList: workers, productionUnitCode: 'L21' })
  // Lines without a quantity may be sent too, so they are filtered out before the comparison. The
  // rest must be exactly these two, in this order.
  expect(body.list.filter(({ mainQuantity }) => mainQuantity)).toMatchObject([
    { repWorkName: '郑海峰', mainQuantity: 5, secondQuantity: 1.25, pushWarehouseCode: 'W106' },
    { repWorkName: '韩雪', mainQuantity: 3, pushWarehouseCode: 'W106' },
  ])
})

test('a report requires a reporter and enough material', async () => {
  await open()
  // Both workers are preselected, so this deselects them and leaves the report without a reporter.
  await chooseReporters('郑海峰', '林晓梅')
  await submit()
  await message('请选择报工人')
  await chooseReporters('韩雪')
  await submit()
  await message('请填写报工数量')
  await enter('M-2004', '60')
  await submit()
  // The shortage comes up only after the reporter and the quantity have passed their checks.
  await expect.element(panel('该生产任务倒冲物料不足').getByText('冷轧钢板 · M-1001')).toBeVisible()
  await tap('知道了')
  await setBatchReport('是')
  await message('已填写的内容将被清空，是否继续？')
  // Declining must leave the report as it was, including the 60 pieces that are submitted below.
  await tap('取消')
  await expect.element(lineOf('M-2004').getByText('60 件')).toBeVisible()
  // The service may return a single record instead of a list.
  app.backend.reply('submitReport', { id: 901, productCode: 'M-2004', typeName: '良品', mainCount: 60 })
  await submit()
  await expect.element(page.getByText('报工成功！')).toBeVisible()
  await expect.element(lineOf('M-2004')).toHaveTextContent('主单位数量60')
})

test('the process settings decide whether products of an intermediate process are put into stock', async () => {
  // The settings arrive as numbers, while the edition compares them with the text '1', so the test
  // also depends on their conversion. They must be set before the task is opened.
  app.backend.reply('KzrWmSystemSetting/query', { controlProcessStock: 1, repUserSingleSelect: 1 })
  await open('SC2601#40')
  await showHead()
  // Just the first reporter is left because of the single selection.
  await expect.element(field('报工人')).toHaveValue('郑海峰')
  const inspection = page.getByRole('radiogroup', { name: '是否送检' })
  await expect.element(inspection.getByRole('radio', { name: '不送检' })).toBeChecked()
  // Without `exact` the name would also match the option '不送检', which contains it.
  await expect.element(inspection.getByRole('radio', { name: '送检', exact: true })).not.toBeInTheDocument()
  await lineOf('M-2004').click()
  await expect.element(panel('良品').getByText('入库仓库')).toBeVisible()
  await panel('良品').getByText('入库仓库').click()
  // The storage of an intermediate process is fixed under this setting, so a click on the
  // warehouse must not offer others.
  await expect.element(button('样品仓')).not.toBeInTheDocument()
})
