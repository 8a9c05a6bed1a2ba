/*
 * Tests the page that puts away a single scanned material, in four editions. The usual path is to
 * scan the material, choose its document, enter a quantity or batches, scan a place, and then save
 * or submit. Many checks scan the same material again after saving, since the stored draft has to
 * fill the form once more. The recorded booking requests show what was really sent, and that a
 * refused submission sent nothing.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { field, message, scan, tap } from '@/testing/phone'
import { takeDocument } from '@/testing/warehouse'
import type { StockInWorkRequest } from '../service'

const app = useApp()
useFakeHost()
/**
 * Searches inside the dialog, because the page for batches has a button with the same label.
 */
const confirm = () => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
const number = page.getByPlaceholder('请输入/扫码录入')
const place = field('仓库/库区/库位')
const requests = () => app.backend.sent('stock-in/create-stock-in-work') as StockInWorkRequest[]

test('a scanned material is booked with its own line, and the next material starts with an empty form', async () => {
  await app.open('/pages/vantrel/kzriim/scanIn/index', 'vantrel')
  await message('请先扫码获取物料编码')
  await scan('M-2003')
  await message('伺服电机')
  // Batches are stored for a line of a document, so the page refuses to open them until a document
  // is chosen.
  await tap('添加批次号')
  await message('请先选择单据类型和单据编号')
  await takeDocument()
  await expect.element(field('单据类型')).toHaveValue('采购入库')
  await expect.element(field('已入库数量/申请入库数量')).toHaveValue('0/3')
  await tap('添加批次号')
  await number.fill('B1')
  await tap('手动添加')
  await field('数量1').fill('2')
  await tap('确定')
  await expect.element(field('本次入库数量')).toHaveValue('2')
  await scan('W101-B-02&3')
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓/B区/B-02')
  // The other line of the document has no place yet.
  await tap('保存并提交')
  // The material number comes first because the fault is in a line that the page does not show. A
  // fault of the current line has no such prefix, as in the pelmora test below.
  await message('物料编码：M-2001 厂别不能为空，请修改！')
  // A draft may be saved although another line has no place. The list of requests then has one
  // entry, so the refused submission was not sent.
  await tap('保存')
  await message('保存成功')
  expect(requests()).toMatchObject([
    { operationType: 'draft', stockInWorkDetailCommandList: [{ batchNoStockCommandList: [{ batchNo: 'B1', quantity: 2 }] }] },
  ])

  await message('请先扫码获取物料编码')
  await scan('M-2003')
  await takeDocument()
  await expect.element(field('本次入库数量')).toHaveValue('2')
  // The place of the saved batch is shown and kept.
  await expect.element(place).toHaveValue('原料仓/B区/B-02')
  await tap('保存')
  await message('保存成功')
  // No place was scanned this time. The one in the second request comes from the stored batch.
  const { batchNoStockCommandList } = requests()[1].stockInWorkDetailCommandList[0]
  expect(batchNoStockCommandList).toMatchObject([{ batchNo: 'B1', warehouseCode: 'W101', shelfCode: 'W101-B-02' }])

  // The place is also kept if a second batch was added, and the page was left before saving a place for it.
  await message('请先扫码获取物料编码')
  await scan('M-2003')
  await takeDocument()
  await expect.element(place).toHaveValue('原料仓/B区/B-02')
  // Adds 1 piece in B2 to the 2 pieces in B1, so the line shows 3. Confirming stores B2, but
  // without a place.
  await tap('添加批次号')
  await number.fill('B2')
  await tap('手动添加')
  await field('数量2').fill('1')
  await tap('确定')
  await expect.element(field('本次入库数量')).toHaveValue('3')
  // Opens the page again without saving, so B2 still has no place. `storedPlace` skips batches
  // without a factory and finds the place of B1, although B2 is the newer one.
  await app.open('/pages/vantrel/kzriim/scanIn/index', 'vantrel')
  await scan('M-2003')
  await takeDocument()
  await expect.element(field('本次入库数量')).toHaveValue('3')
  await expect.element(place).toHaveValue('原料仓/B区/B-02')
  await scan('M-3002')
  await message('输送线支架')
  await expect.element(place).toHaveValue('')
  await expect.element(field('本次入库数量')).toHaveValue('')
  await expect.element(field('单据编号')).toHaveValue('')
  await expect.element(page.getByText('批次号: B1')).not.toBeInTheDocument()
})

test('a saved quantity of goods without a batch number is shown again', async () => {
  await app.open('/pages/kzrim/scanIn/index')
  // Waiting for the prompt makes sure that the page has started over after a save. Otherwise the
  // scan could still meet the old form.
  const openLine = async () => {
    await message('请先扫码获取物料编码')
    await scan('M-2003')
    await takeDocument()
  }
  await openLine()
  await expect.element(field('已入库数量/申请入库数量')).toHaveValue('0/3')
  await expect.element(field('本次入库数量')).toHaveValue('')
  await field('本次入库数量').fill('2')
  await tap('保存')
  await openLine()
  await expect.element(field('本次入库数量')).toHaveValue('2')
  await tap('保存')
  await openLine()
  await expect.element(field('本次入库数量')).toHaveValue('2')
  // The second 2 was never typed: it was loaded with the line and sent back unchanged.
  expect(requests().map(({ stockInWorkDetailCommandList: [line] }) => line.currentQuantity)).toEqual([2, 2])
  await scan('M-3002')
  await message('输送线支架')
  await expect.element(field('本次入库数量')).toHaveValue('')
})

test('pelmora: a material can be booked although the other materials of its document have no place', async () => {
  await app.open('/pages/_pelmora/kzrfim/scanIn/index', 'pelmora')
  await scan('M-2003')
  await message('伺服电机')
  await takeDocument()
  await expect.element(field('已入库数量/申请入库数量')).toHaveValue('0/3')
  await field('本次入库数量').fill('3')
  await tap('保存并提交')
  // The same material and place as in the vantrel test, but here the fault is about the current
  // line. Once that has a place, the booking goes through.
  await message('厂别不能为空，请修改！')
  await scan('W101-B-02&3')
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓/B区/B-02')
  await tap('保存并提交')
  await message('入库成功')
})

test('a quantity survives failed and repeated searches, and confirming a warning does not book an incomplete line', async () => {
  await app.open('/pages/_quondel/kzrmim/scanIn/index', 'quondel')
  await message('请先扫码获取物料编码')
  // Typed before any material is known. The quantity has to outlast a failed search, its
  // repetition and a failed request for the lines.
  await field('本次入库数量').fill('20')
  app.failOnce('getStockInData')
  await scan('M-2002')
  await message('服务繁忙')
  await scan('M-2002')
  await field('单据类型').click()
  app.failOnce('by-stock-in-no')
  await tap('确定')
  await tap('确定')
  await message('服务繁忙')
  // The failed request for the document lines is repeated.
  await tap('添加批次号')
  await message('批次号合计：0')
  await tap('确定')
  await expect.element(field('已入库数量/申请入库数量')).toHaveValue('30/80')
  await expect.element(field('本次入库数量')).toHaveValue('20')

  // An answer without data counts as a question for `sendOrAsk`. Agreeing turns the draft into a
  // booking, which needs a place, unlike the draft. The line is therefore checked again, and the
  // count of requests stays at 1.
  app.backend.reply('stock-in/create-stock-in-work', refuse(200, '是否继续？'))
  await tap('保存')
  await confirm()
  await message('厂别不能为空，请修改！')
  expect(requests()).toHaveLength(1)
})
