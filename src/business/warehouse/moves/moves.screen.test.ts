/*
 * Walks through the list and the forms of stock moves in several editions, from scanning or
 * picking places to the saved document. The tests act as a user would, then compare messages and
 * fields on screen with the request body that was sent last. Where an edition differs, its route
 * and name are passed to `app.open`, so the same steps can give one line per material, per batch
 * or per place. Some replies are replaced to cause a refusal, a delay or special stock; otherwise
 * the fake backend answers, and a saved move shows up in later queries.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, pick, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
/**
 * The position counts from zero. It refers to the lines as they are when the field is looked up,
 * so it shifts when an earlier line is removed.
 */
const quantity = (at = 0) => field('移动数量', at)
/** Taps a button that opens the camera. */
const scanBy = (name: string, code: string) => {
  // The code has to be queued before the tap, because the tap starts the scan that reads it.
  device.codes.push(code)
  return tap(name)
}

/**
 * Gives undefined if nothing was sent, so a comparison with an expected body fails instead of
 * passing unnoticed.
 */
const lastBody = (ending: string) => app.backend.sent(ending).pop()

test('selected stock is moved, and the next query finds it at its new place', async () => {
  await app.open('/pages/kzrim/stockMove/index')
  await tap('新增')
  await tap('选择')
  await message('请先选择移出仓库/库区/库位！')
  await field('移出仓库/库区/库位').click()
  await message('请先选择移出厂别！')

  await scanBy('扫描移出库位', 'W101-A-01&3')
  await expect.element(field('移出仓库/库区/库位')).toHaveValue('原料仓/A区/A-01')
  await pick(field('移入厂别'), '第一工厂')
  await pick(field('移入仓库/库区/库位'), '成品仓', 'A区', 'A-03')
  await expect.element(field('移入仓库/库区/库位')).toHaveValue('成品仓/A区/A-03')

  await tap('选择')
  await choice('M-1001').click()
  await tap('确认')
  // More than the 381 in stock. The entry is refused and the field is emptied, so the excessive
  // number cannot be saved.
  await quantity().fill('99999')
  await tap('保存')
  await expect.element(page.getByText('移出数量不能大于库存数量！').first()).toBeVisible()
  await expect.element(quantity()).toHaveValue('')
  // A full-width digit and a full-width comma, as a Chinese keyboard may produce them. They must
  // be sent as 12.5.
  await quantity().fill('１2，5')
  await field('单据日期').click()
  await tap('确定')
  await tap('提交')
  await message('保存成功！')
  await expect.element(page.getByText('已提交').first()).toBeVisible()

  expect(lastBody('app/cerateStockMoveInfo')).toMatchObject({
    outFactoryCode: 'F1',
    outWarehouseCode: 'W101',
    outShelfAreaCode: 'W101-A',
    outShelfCode: 'W101-A-01',
    inShelfCode: 'W102-A-03',
    status: 'confirmed',
    moveDetailList: [{ itemCode: 'M-1001', moveQuantity: '12.5', availableQuantity: 381 }],
  })
  await app.open('/pages/kzrim/stockCheck/index')
  await scanBy('扫码', 'W102-A-03&3')
  await message('冷轧钢板·M-1001')
  // `exact` prevents a match within a longer number, such as 112.5.
  await expect.element(page.getByText('12.5', { exact: true })).toBeVisible()
})

test('a refused save keeps the input, and a double tap sends a single request', async () => {
  await app.open('/pages/kzrim/stockMove/index')
  await page.getByText('新建').click()
  await expect.element(quantity()).toHaveValue('50')
  // Missing levels of the place are shown as "--" until another place is selected.
  await expect.element(field('移入仓库/库区/库位')).toHaveValue('线边仓/--/--')
  await scanBy('扫描移入库位', 'W102-B&2')
  await expect.element(field('移入仓库/库区/库位')).toHaveValue('成品仓/B区')
  app.backend.reply('update-stock-move', refuse(400, '库存正在盘点'))
  await tap('提交')
  await message('库存正在盘点')
  await expect.element(quantity()).toHaveValue('50')
  // Does nothing until the request arrives. The promise then stays open, so the save is still
  // running when the second click is handled.
  let answer = () => {}
  app.backend.reply('update-stock-move', () => new Promise<void>(resolve => (answer = resolve)))
  const countBefore = app.backend.sent('update-stock-move').length
  // The element is clicked directly, twice in a row without waiting, so that the screen has no
  // chance to disable the button in between.
  const submit = button('提交').element() as HTMLElement
  submit.click()
  submit.click()
  // The refused attempt has already been counted, so exactly one more request is expected.
  await expect.poll(() => app.backend.sent('update-stock-move').length).toBe(countBefore + 1)
  answer()
  await message('保存成功！')
})

test('an invalid line is scrolled into view', async () => {
  // Only the line at index 5 lacks a quantity, so the message can only refer to M-5. Twelve lines
  // make the form longer than the screen.
  const moveDetailList = Array.from({ length: 12 }, (_, at) => ({ itemCode: `M-${at}`, moveQuantity: at === 5 ? '' : 1 }))
  // Date and places are filled in because the rules of the document are checked first, and a
  // failure there would hide the invalid line.
  const places = { outFactoryCode: 'F1', outWarehouseCode: 'W101', inFactoryCode: 'F1', inWarehouseCode: 'W102' }
  app.backend.reply('query-stock-move', { moveDate: '2026-12-22', ...places, moveDetailList })
  await app.open('/pages/kzrim/stockMove/editForm?moveNo=YD1')
  await tap('提交')
  await message('移动数量不能为空！')
  await expect.element(page.getByText('M-5', { exact: true })).toBeInViewport()
})

test('another source place removes the lines, and a material that is scanned twice has one line', async () => {
  await app.open('/pages/kzrim/stockMove/addForm')
  await tap('扫码')
  await message('请先选择移出仓库！')
  await scanBy('扫描移出库位', 'W101&1')
  await expect.element(field('移出仓库/库区/库位')).toHaveValue('原料仓')
  device.scan('M-2001')
  await quantity().fill('7')
  await scanBy('扫码', 'M-2001')
  // If the second scan of M-2001 had added a line, index 1 would already exist. The value 7 shows
  // that the first line was not replaced either.
  await scanBy('扫码', 'M-2002')
  await expect.element(quantity(1)).toBeVisible()
  await expect.element(quantity()).toHaveValue('7')
  await scanBy('扫码', 'M-9999')
  await message('暂无数据')
  // An unknown warehouse and a code that is no place label both leave the source as it is. The
  // lines must survive, since they are only removed when the source really changes.
  await scanBy('扫描移出库位', 'W999&1')
  await scanBy('扫描移出库位', 'M-2001')
  await expect.element(quantity()).toHaveValue('7')
  await scanBy('扫描移出库位', 'W102&1')
  await expect.element(quantity()).not.toBeInTheDocument()
})

test('batches of one material have separate lines, and a consignee is required', async () => {
  await app.open('/pages/_quondel/kzrmim/stockMove/addForm', 'quondel')
  await scanBy('扫描移出库位', 'W101&1')
  await scanBy('扫描移入库位', 'W102&1')
  await expect.element(field('移入仓库/库区/库位')).toHaveValue('成品仓')
  await scanBy('扫码', 'P26120001')
  // A new batch line starts with its whole stock, here 175.5, and not with an empty quantity.
  await expect.element(quantity()).toHaveValue('175.5')
  await scanBy('扫码', 'P26120001')
  await message('批次号重复')
  await tap('选择')
  await choice('P26120002').click()
  await tap('确认')
  // One auxiliary unit corresponds to 20 main units: 12.5 / 20 = 0.625, shown as 0.63, while 0.63
  // * 20 would give 12.6. In the same way the untouched line has 175.5 / 20 = 8.775, saved as
  // 8.78.
  await quantity(1).fill('12.5')
  await userEvent.tab()
  // The auxiliary quantity is rounded. Leaving its field unchanged must not turn 12.5 into 12.6.
  await expect.element(field('移动数量（辅）', 1)).toHaveValue('0.63')
  await userEvent.tab()
  await tap('保存')
  await message('请选择收货人！')
  await field('收货人').click()
  await choice('孙丽华').click()
  await expect.element(page.getByText('筹建中的分厂')).not.toBeInTheDocument()
  await tap('确认')
  await tap('保存')
  await message('保存成功！')
  const { moveDetailList, consigneeId } = lastBody('app/cerateStockMoveInfo') as { moveDetailList: object[]; consigneeId: string }
  expect(consigneeId).toBe('user-bremoth')
  // Typed quantities are sent as strings, while calculated or preset ones remain numbers.
  expect(moveDetailList).toMatchObject([
    { itemCode: 'M-1001', batchNo: 'P26120001', moveQuantity: 175.5, auxiliaryMoveQuantity: 8.78 },
    { itemCode: 'M-1001', batchNo: 'P26120002', moveQuantity: '12.5', auxiliaryMoveQuantity: 0.63 },
  ])
})

test('if only one of the two quantities of a batch was reduced, the user has to confirm before submitting', async () => {
  // The batch has no `coefficient`, and changing one of its quantities leaves the other as it was.
  // The line starts with 295.5 and 2, so entering 1 for the auxiliary quantity leaves the main one
  // at the whole stock.
  const batch = {
    materialNo: 'M-1002',
    batchNo: 'B1',
    availableQuantity: '295.500000',
    auxiliaryStockQuantity: 2,
    unitMeasure: 2,
  }
  app.backend.reply('app/queryItemInfo', batch)
  app.backend.reply('app/cerateStockMoveInfo', null)
  await app.open('/pages/_bremoth/kzrmim/stockMove/addForm', 'bremoth')
  await scan('W101&1', 'W102&1', 'B1')
  // Focusing a field does not clear it.
  await quantity().click()
  await field('移动数量（辅）').fill('1')
  await expect.element(quantity()).toHaveValue('295.5')
  await tap('提交')
  await message('M-1002的移动数量仍为全部库存295.5，是否继续？')
  await tap('取消')
  expect(app.backend.sent('app/cerateStockMoveInfo')).toEqual([])
  // Now both quantities are below the stock, half of it each (147.75 of 295.5 and 1 of 2), so no
  // question is asked.
  await quantity().fill('147.75')
  await field('移动数量（辅）').fill('1')
  await tap('提交')
  await message('保存成功！')
  expect(lastBody('app/cerateStockMoveInfo')).toMatchObject({
    moveDetailList: [{ moveQuantity: '147.75', auxiliaryMoveQuantity: '1' }],
  })
})

test('each line has its own destination', async () => {
  await app.open('/pages/_kelvarn/kzrim/stockMove/addForm', 'kelvarn')
  await scanBy('扫描移出库位', 'W101&1')
  await expect.element(field('移出仓库/库区/库位')).toHaveValue('原料仓')
  await tap('选择')
  const material = (at: number) => choice('M-1001', at)
  await material(0).click()
  await material(1).click()
  await tap('确认')
  await quantity(0).fill('5')
  await quantity(1).fill('6')
  // Each line copied the destination of the document when it was created. That was still empty, so
  // the lines have none of their own and the first one is reported.
  await tap('提交')
  await message('物料：冷轧钢板,请选择拨入工厂！')
  device.codes.push('W102-B&2')
  // Index 0 is the button of the document, so 1 and 2 belong to the first and second line.
  await tap('扫描移入库位', 1)
  await expect.element(field('移入 仓库/库区/库位')).toHaveValue('成品仓 / B区 / --')
  device.codes.push('W103&1')
  await tap('扫描移入库位', 2)
  await expect.element(field('移入 仓库/库区/库位', 1)).toHaveValue('线边仓 / -- / --')
  // Scanning a material that is listed from two shelves changes neither of its lines.
  await scanBy('扫码', 'M-1001')
  // Waits until the scan has led to a request. Otherwise the next check could pass before the code
  // was handled.
  await expect.poll(() => app.backend.sent('app/queryItemInfo')).toHaveLength(1)
  await expect.element(quantity(1)).toHaveValue('6')
  await tap('保存')
  await message('保存成功！')

  // The stored lines still belong to the same stock.
  await app.open('/pages/_kelvarn/kzrim/stockMove/index', 'kelvarn')
  await page.getByText('新建').first().click()
  await expect.element(quantity(1)).toHaveValue('6')
  await tap('选择')
  // Stock that is already in the form cannot be selected again. The key consists of the material
  // and its place codes, so the two shelves count as different stock.
  await expect.element(material(0)).toHaveAttribute('aria-disabled', 'true')
  await expect.element(material(1)).toHaveAttribute('aria-disabled', 'true')
  await tap('返回')
  await tap('提交')
  await message('提交成功！')
  // The document itself has no destination, since the labels were scanned for the lines only. The
  // codes of the second line stop at the warehouse, and its area is sent as an empty string.
  expect(lastBody('stock-move/update-stock-move')).toMatchObject({
    inWarehouseCode: '',
    moveDetailList: [
      { moveQuantity: '5', outShelfCode: 'W101-A-01', inWarehouseCode: 'W102', inShelfAreaCode: 'W102-B' },
      { moveQuantity: '6', outShelfCode: 'W101-B-02', inWarehouseCode: 'W103', inShelfAreaCode: '' },
    ],
  })
})

test('the label of a warehouse without permission is refused, and a package adds its stock', async () => {
  await app.open('/pages/lumbrisk/kzriim/stockMove/addForm', 'lumbrisk')
  await expect.element(field('移出厂别')).toHaveValue('第一工厂')
  await scanBy('扫描移出库位', 'W202&1')
  await message('暂无数据')
  await expect.element(field('移出厂别')).toHaveValue('第一工厂')
  // A code that is scanned right after an error message is refused, since the user has not read the message yet.
  await scanBy('包装', 'P26120004')
  await message('前一步没有成功，刚才的条码未生效，请重新扫描')
  await pause(1500)
  // The next code would be refused as well if it came before the user can have read this message.
  await pause(2000)
  await scanBy('包装', 'nothing')
  await message('[nothing]查找失败，请重新扫描！')
  await scanBy('包装', 'P26120004')
  await expect.element(quantity()).toBeVisible()
  // The code of a material does not add a line at once but opens the page for selecting stock,
  // here without its search field.
  await scanBy('包装', 'M-1001')
  await expect.element(page.getByRole('heading', { name: '选择物料' })).toBeVisible()
  await expect.element(page.getByPlaceholder('物料编码/物料名称/规格型号')).not.toBeInTheDocument()

  // The list can also be filtered by warehouses without permission.
  await app.open('/pages/lumbrisk/kzriim/stockMove/index', 'lumbrisk')
  await tap('筛选')
  await scanBy('扫描移入库位', 'W202&1')
  await expect.element(field('移入仓库/库区/库位')).toHaveValue('成品仓')
  await expect.poll(() => lastBody('getStockMoveList')).toMatchObject({ inWarehouseCode: 'W202' })
})

test('the back key asks for confirmation if a scanned line would be lost, but not after only opening or saving', async () => {
  const isLeaving = '有内容还没有保存，离开后将丢失。'
  const heading = (name: string) => expect.element(page.getByRole('heading', { name })).toBeVisible()
  await app.open('/pages/lumbrisk/kzriim/stockMove/index', 'lumbrisk')
  await tap('新增')
  // The page itself has filled in the factory and the date, which is no unsaved input.
  await expect.element(field('移出厂别')).toHaveValue('第一工厂')
  // The factory was awaited first, so that the default values are in the form when the back key is
  // pressed.
  await back()
  await heading('库存移动')
  await tap('新增')
  await scan('W101&1', 'W102&1', 'M-2001')
  await quantity().fill('7')
  await back()
  await message(isLeaving)
  await tap('取消')
  await expect.element(quantity()).toHaveValue('7')
  await tap('提交')
  await message('提交成功！')
  await back()
  await heading('库存移动')
  await expect.element(page.getByText(isLeaving)).not.toBeInTheDocument()
})

test('a submitted move whose lines have their own places is read-only', async () => {
  await app.open('/pages/_kelvarn/kzrim/stockMove/index', 'kelvarn')
  await page.getByText('已提交').first().click()
  await message('输送线支架')
  await expect.element(page.getByText('第二工厂')).toHaveLength(2)
  // The content of the document was awaited above. On a page that is still loading, the buttons
  // would be missing anyway.
  for (const name of ['保存', '删除']) await expect.element(button(name)).not.toBeInTheDocument()
})

test('the list is filtered by place, and only an open move can be deleted', async () => {
  await app.open('/pages/kzrim/stockMove/index')
  await message('已提交')
  await expect.element(page.getByText('删除')).toHaveLength(1)
  await tap('筛选')
  await pick(field('移出厂别'), '第一工厂')
  await pick(field('移出仓库/库区/库位'), '原料仓')
  // Cancelling after the warehouse was picked keeps the warehouse and leaves area and shelf empty,
  // as the request below shows.
  await tap('取消')
  await tap('关闭')
  await expect.element(page.getByText('已提交')).not.toBeInTheDocument()
  await expect
    .poll(() => lastBody('getStockMoveList'))
    .toEqual({
      pageNo: 1,
      pageSize: 5,
      currentPage: 1,
      moveNo: '',
      startBillDate: '',
      endBillDate: '',
      outFactoryCode: 'F1',
      outWarehouseCode: 'W101',
      outShelfAreaCode: '',
      outShelfCode: '',
      inFactoryCode: '',
      inWarehouseCode: '',
      inShelfAreaCode: '',
      inShelfCode: '',
    })
  ;(page.getByText('删除').element() as HTMLElement).click()
  await message('操作成功')
  // The deleted move was the only one that matched the filter, so the filtered list is now empty.
  await message('暂无数据')
  // Removing the factory from the filter must also remove the warehouse that was picked within it.
  await tap('清除移出 第一工厂')
  await message('已提交')
  await expect.poll(() => lastBody('getStockMoveList')).toMatchObject({ outFactoryCode: '', outWarehouseCode: '' })
})
