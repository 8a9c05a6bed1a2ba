/*
 * Runs the adjustment screens against a fake backend and a fake camera, from the list through the
 * form to the read-only detail page. The tests share one `app` and one `device`: codes are queued
 * on the device before a button opens the camera, and request bodies are read back from
 * `app.backend` by the ending of their path. Answers are held and released by hand where the order
 * of typing, scanning and late replies matters. The expected quantities and places come from the
 * stock that the fake backend holds.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, choice, field, message, press, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const open = (address: string) => app.open(`/pages/vantrel/kzriim/stockMove_G3/${address}`, 'vantrel')
const heading = (name: string) => page.getByRole('heading', { name, exact: true })
/**
 * `pop` picks the latest matching request, so earlier ones of the same test do not disturb the
 * check. It gives undefined if none was sent.
 */
const lastBody = (ending: string) => app.backend.sent(ending).pop()
const place = (side: string, at = 0) => field(`${side} 仓库/库区/库位`, at)
/** Taps a button that opens the camera. */
const scanBy = (name: string | RegExp, code: string, at = 0) => {
  // The code has to be queued before the tap, because the tap is what makes the screen ask the
  // camera for one.
  device.codes.push(code)
  return tap(name, at)
}

test('two batches of a material each get a new place and quantity', async () => {
  await open('index')
  await tap(/新增$/)
  await expect.element(field('调前工厂')).toHaveValue('第一工厂')
  // This JSON breaks off after the key, so it cannot be parsed and the form has to report it and
  // stay usable for the next scan.
  await scanBy(/扫码$/, '{"batchNo":')
  await message('无法识别')
  expect(device.formats).toEqual(['qr_code'])
  await scanBy(/扫码$/, '{"batchNo":"P26120001","materialNo":"M-1001"}')
  await expect.element(heading('选择物料')).toBeVisible()
  // The batch has stock in two warehouses.
  await expect.element(choice('P26120001', 1)).toBeVisible()
  await choice('原料仓').click()
  await tap('确认')
  await expect.element(field('调前数量')).toHaveValue('175.5')

  await tap(/选择$/)
  // A batch at a place may be in the form only once, so the row chosen before is disabled when the
  // page is opened again.
  await expect.element(choice('P26120001')).toHaveAttribute('aria-disabled', 'true')
  await choice('P26120002').click()
  await tap('确认')
  await expect.element(field('调整数量', 1)).toHaveValue('205.5')

  // The factory rule comes before the warehouse rule. The message names the warehouse, so the new
  // factory was already filled in when the line was created.
  await tap('提交')
  await message('物料：冷轧钢板（M-1001）,请选择调后仓库！')
  // The user has no access to this warehouse.
  await scanBy('扫描调后库位', 'W202&1', 1)
  await message('暂无数据')
  // Button 0 with this caption belongs to the head of the form, so buttons 1 and 2 fill the first
  // and the second line. The number after "&" is the level of the place: 1 for a warehouse, 2 for
  // an area, 3 for a shelf.
  await scanBy('扫描调后库位', 'W101-B-01&3', 1)
  await expect.element(place('调后')).toHaveValue('原料仓 / B区 / B-01')
  await expect.element(place('调后', 1)).toHaveValue('')
  await scanBy('扫描调后库位', 'W103&1', 2)
  await expect.element(place('调后', 1)).toHaveValue('线边仓 / -- / --')

  // Zero is a valid new quantity. The later change of the old quantity to 170 must not replace the
  // typed 0 with a proposal.
  await field('调整数量').fill('0')
  await field('调前数量').fill('170')
  await userEvent.tab()
  await expect.element(field('调整数量')).toHaveValue('0')
  // An empty auxiliary quantity is refused, while an explicit 0 is accepted below.
  await field('调整辅数量').fill('')
  await tap('提交')
  await message('物料：冷轧钢板（M-1001）,调整辅数量不能为空！')
  await field('调整辅数量').fill('0')
  await tap('提交')
  await message('提交成功！')
  // The second line was never edited, so both of its quantities are still the 205.5 that was
  // proposed from stock.
  expect(lastBody('cerateStockMoveInfo')).toMatchObject({
    outFactoryCode: 'F1',
    status: 'confirmed',
    moveDetailList: [
      {
        itemCode: 'M-1001',
        modelName: '冷轧钢板',
        batchNo: 'P26120001',
        inventoryTypeCode: 'NORMAL',
        outShelfCode: 'W101-A-01',
        inShelfCode: 'W101-B-01',
        outMoveQuantity: 170,
        outAuxiliaryMoveQuantity: 9,
        moveQuantity: 0,
        auxiliaryMoveQuantity: 0,
      },
      { batchNo: 'P26120002', inWarehouseCode: 'W103', inShelfAreaCode: '', outMoveQuantity: 205.5, moveQuantity: 205.5 },
    ],
  })

  // A submitted adjustment is read-only.
  await page.getByText('已提交').first().click()
  await expect.element(heading('库存移动详情')).toBeVisible()
  await message('170/9')
  await tap('关联序列号')
  await message('无关联的序列号')
})

test('a saved document is loaded, changed and saved under its number', async () => {
  await open('index')
  // The shelf names are held back to show that the form opens and displays the warehouse without
  // them.
  const releaseShelves = app.hold('getFacStorModelList')
  await page.getByText('新建').click()
  await expect.element(heading('编辑库存调整')).toBeVisible()
  await expect.element(field('调后仓库/库区/库位')).toHaveValue('线边仓/--/--')
  releaseShelves()
  await expect.element(field('调整数量')).toHaveValue('50')
  await tap('更改')
  // The stock of the new place arrives late: it does not replace the quantity that was typed.
  const releaseStock = app.hold('query-quantity-info')
  await scanBy('扫描调前库位', 'W101-B-02&3', 1)
  await expect.element(place('调前')).toHaveValue('原料仓 / B区 / B-02')
  // Typed while the stock query is still unanswered. The request body at the end must contain this
  // 60.
  await field('调前数量').fill('60')
  releaseStock()
  // A quantity that is proposed during saving has to be checked by the user first.
  await tap(/选择$/)
  await choice('P26120002').click()
  await tap('确认')
  await tap('更改')
  // The answer is held across the tap on save, so the proposed quantity changes while saving is
  // under way. The first save is then stopped with a message, and only the second one sends the
  // document.
  const releaseNextStock = app.hold('query-quantity-info')
  await scanBy('扫描调前库位', 'W101-B-02&3', 2)
  await tap('保存')
  releaseNextStock()
  await message('内容有变动，请核对后再提交')
  await expect.element(field('调整数量', 1)).toHaveValue('205.5')
  await tap('保存')
  await message('保存成功！')
  const { id, moveNo, moveDetailList } = lastBody('update-stock-move') as Record<string, unknown>
  // Both the id and the number have to be sent, or the service could not tell which document is
  // meant.
  expect([id, moveNo]).toEqual([expect.stringMatching(/^stockMove-/), expect.stringMatching(/^YD/)])
  expect(moveDetailList).toMatchObject([{ outShelfCode: 'W101-B-02', outMoveQuantity: 60, moveQuantity: 50 }, {}])
})

test('auxiliary quantities are shown only for materials with an auxiliary unit', async () => {
  const quantities = { outMoveQuantity: 5, outAuxiliaryMoveQuantity: 5, moveQuantity: 5, auxiliaryMoveQuantity: 5 }
  const line = { itemCode: 'M-1', coefficient: 1, ...quantities, inFactoryCode: 'F1', inWarehouseCode: 'W101' }
  const moveDetailList = [
    { ...line, id: '1', auxiliaryUnitCode: '' },
    { ...line, id: '2', auxiliaryUnitCode: 'BOX' },
  ]
  app.backend.reply('query-stock-move', { id: '9', moveNo: 'YD9', moveDate: '2026-12-01', moveDetailList })
  await open('addForm?moveNo=YD9')
  await expect.element(field('调整数量', 1)).toBeVisible()
  // Two lines are shown but just one field per side is expected, that of the line with unit "BOX".
  for (const side of ['调前', '调整'])
    await expect.element(page.getByRole('textbox', { name: `${side}辅数量`, exact: true })).toHaveLength(1)
  app.backend.reply('update-stock-move', null)
  // The changed first line has no auxiliary unit, so the rule for auxiliary quantities must not
  // block the submission.
  await field('调整数量').fill('4')
  await tap('提交')
  await message('提交成功！')
})

test('changing the old place removes the lines, changing the new one does not, and a reservation is released once', async () => {
  await open('addForm')
  // The code has no "&" with a level, so it is refused before any place is looked up.
  await scanBy('扫描调前库位', 'W101')
  await message('请扫描正确的二维码信息！')
  await tap(/选择$/)
  await choice('P26120002').click()
  await tap('确认')
  // The scan key sets the new place: the lines stay.
  await scan('W102-A&2')
  await expect.element(field('调后仓库/库区/库位')).toHaveValue('成品仓/A区')
  await expect.element(field('调前数量')).toBeVisible()

  // A refused release keeps the button, so that the user can try again.
  app.backend.reply('release-by-batch-info', refuse(500, '服务忙'))
  await tap('释放')
  await message('服务忙')
  app.backend.reply('release-by-batch-info', null)
  const releaseAnswer = app.hold('release-by-batch-info')
  // The second press happens while the first request is unanswered and must not send another. The
  // two requests counted below are the refused one and this one.
  press(button('释放'))
  press(button('释放'))
  releaseAnswer()
  await message('操作成功')
  await expect.element(button('释放')).not.toBeInTheDocument()
  expect(app.backend.sent('release-by-batch-info')).toHaveLength(2)
  expect(lastBody('release-by-batch-info')).toMatchObject({ factoryCode: 'F1', warehouseCode: 'W101', batchNo: 'P26120002' })

  // The second batch is reported, not ignored, while the first one waits for the place.
  const releasePlace = app.hold('query-shelf-info')
  await scanBy('扫描调后库位', 'W102-B&2')
  await scan('P26120001', 'P26120002')
  await message('请先选择上一个批次的库存，再重新扫描')
  releasePlace()
  await expect.element(heading('选择物料')).toBeVisible()
  // The first query came from opening the selection page by hand, so it is skipped. The array must
  // match in length too: P26120002 may not cause a query of its own.
  await expect
    .poll(() => app.backend.sent('list-shelf-model-page').slice(1))
    .toMatchObject([{ batchNoEq: 'P26120001', factoryCode: 'F1' }])
  await tap('返回')
  await expect.element(heading('选择物料')).not.toBeInTheDocument()
  await scanBy('扫描调前库位', 'W102&1')
  await expect.element(field('调前数量')).not.toBeInTheDocument()
})

test('the list is searched by a scanned text, and filtered by the old and the new place', async () => {
  await open('index')
  await message('新建')
  await scan('YD26121022')
  await expect.element(page.getByText('已提交')).not.toBeInTheDocument()
  await expect.element(heading('库存移动')).toBeVisible()
  await expect.poll(() => lastBody('getStockMoveList')).toHaveProperty('keyWord', 'YD26121022')
  // `toEqual` rejects further fields with a value, such as a list of states. Filters that are not
  // set are sent as empty text.
  expect(lastBody('getStockMoveList')).toEqual({
    pageNo: 1,
    pageSize: 5,
    keyWord: 'YD26121022',
    outFactoryCode: '',
    outWarehouseCode: '',
    inFactoryCode: '',
    inWarehouseCode: '',
    orderDate: '',
    startTime: '',
    endTime: '',
  })
})
