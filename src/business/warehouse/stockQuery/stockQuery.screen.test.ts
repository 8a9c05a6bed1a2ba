/*
 * Drives the stock query screens of several editions in a browser, against a fake host and a
 * backend whose replies a test can replace. Codes reach a page in two ways: `device.scan` delivers
 * one unprompted, while `device.codes` is a queue from which each tap on a scan button takes the
 * next. The tests then check the last query sent and what the page shows. Replies have to be
 * replaced, and codes queued, before the step that uses them.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const lastQuery = () => app.backend.sent('list-shelf-stock-page').pop()
const scanButton = button('扫码')

/** Response that is only sent when the test calls `give`. */
function delayedResponse() {
  // The empty function only gives the variable a value for the type checker. A promise runs its
  // callback synchronously, so `give` is already the resolver when the object is returned.
  let give: (data: unknown) => void = () => {}
  const answer = new Promise(resolve => (give = resolve))
  return {
    answer,
    // Inside the method, `give` is the outer variable, so this does not call itself. The pause
    // lets the page process the response; without it, a check that nothing has changed could pass
    // too early.
    async give(data: unknown) {
      give(data)
      await pause(50)
    },
  }
}

test('places and materials are looked up by scanning, down to the serial numbers', async () => {
  await app.open('/pages/kzrim/stockCheck/index?item={"materialNo":"M-2003"}')
  await message('伺服电机·M-2003')
  expect(lastQuery()).toEqual({
    factoryCode: '',
    warehouseCode: '',
    currentPage: 1,
    pageNo: 1,
    pageSize: 5,
    ecid: '',
    keyWord: 'M-2003',
    queryModel: 1,
    modelCategorys: [],
    type: 'PURCHASE_IN',
  })
  // The scanned area changes the query model from 1 to 3 and fills warehouse and area, while the
  // search text entered before is kept.
  device.scan('W101-B&2')
  await message('第一工厂/原料仓/B区/B-02')
  await expect.poll(lastQuery).toMatchObject({
    queryModel: 3,
    warehouseCode: 'W101',
    shelfAreaCode: 'W101-B',
    shelfCode: '',
    keyWord: 'M-2003',
  })
  // The second label starts with a byte order mark, which `JSON.parse` does not accept, so the
  // scan only works if the mark is removed first.
  device.codes.push('W101&1', '\uFEFF{"batchNo":"P1","materialNo":"M-1001"}')
  await scanButton.click()
  await expect.poll(lastQuery).toMatchObject({ queryModel: 1, warehouseCode: 'W101' })
  await scanButton.click()
  await message('冷轧钢板·M-1001')
  // Total, reserved and available quantity in one field: 391 - 10 = 381.
  await message('391/10/381')

  await page.getByPlaceholder('物料编码/物料名称/规格型号').fill('M-2003')
  await userEvent.keyboard('{Enter}')
  await page.getByText('伺服电机').click()
  await tap('修改库位')
  await page.getByPlaceholder('请输入库位').fill('二层左侧')
  await tap('确定')
  await message('二层左侧')
  await tap('序列号')
  await message('P26120013-4')
})

test('an unknown place clears the filter', async () => {
  await app.open('/pages/_bremoth/kzrmim/stockCheck/index', 'bremoth')
  await expect.element(scanButton).toBeVisible()
  // Sets a filter first, so that the unknown code has something to clear.
  device.scan('W201&1')
  await expect.element(button('清除第二工厂')).toBeVisible()
  device.codes.push('W999&1')
  await scanButton.click()
  await expect.element(button('清除第二工厂')).not.toBeInTheDocument()
  await expect.element(page.getByText('冷轧钢板·M-1001').first()).toBeVisible()
})

test('a scanned batch number opens the stock of its material, or that of the batch', async () => {
  await app.open('/pages/vantrel/kzriim/stockCheck/index', 'vantrel')
  await expect.poll(lastQuery).toMatchObject({ notDisplayZeroStock: true })
  // Without a matching material the user only gets a message. With two, as in the next reply, a
  // choice is needed before the list is searched by the material's code.
  app.backend.reply('queryItemInfoList', [])
  device.codes.push('P0')
  await scanButton.click()
  await message('暂无物料信息')
  app.backend.reply('queryItemInfoList', [
    { itemCode: 'M-1001', itemName: '冷轧钢板' },
    { itemCode: 'M-2001', itemName: '螺栓' },
  ])
  device.codes.push('P1')
  await scanButton.click()
  await tap('螺栓(M-2001)')
  await tap('确定')
  await expect.poll(lastQuery).toMatchObject({ keyWord: 'M-2001' })

  await app.open('/pages/_quondel/kzrmim/stockCheck/index', 'quondel')
  // The first code finds nothing and must leave the user on the same page, since the second tap
  // uses the same button.
  device.codes.push('none', '\uFEFF{"batchNo":"P26120002","materialNo":"M-1001"}')
  const batch = button('扫描批次号')
  await batch.click()
  await message('该批次号无数据')
  await batch.click()
  await expect.element(page.getByRole('heading', { name: '批次库存' })).toBeVisible()
  await message('P26120002')
  // `toMatchObject` also compares the length of an array, so exactly one request for batches may
  // have been sent: none for the code without data.
  expect(app.backend.sent('list-shelf-model-page')).toMatchObject([
    { queryModel: 2, exactMaterialNo: 'M-1001', warehouseCode: 'W101', batchNo: 'P26120002', stock: '' },
  ])

  // The part that is not reserved can be moved from here.
  await message('215.5 / 205.5')
  await tap('移动')
  await expect.element(field('移出仓库/库区/库位')).toHaveValue('原料仓/B区/B-02')
  device.scan('W102-A-03&3')
  await field('收货人').click()
  await choice('孙丽华').click()
  await tap('确认')
  await tap('提交')
  await message('保存成功！')
  // Moving the available 205.5 out of 215.5 leaves the 10 that are reserved, and nothing
  // available.
  await message('10 / 0')
})

test('if a scanned batch is in several warehouses, the user picks one', async () => {
  await app.open('/pages/_bremoth/kzrmim/stockCheck/index', 'bremoth')
  device.codes.push('P26120001')
  await tap('扫描批次号')
  await tap('线边仓 36 千克')
  await tap('确定')
  await message('36 / 36')
  expect(app.backend.sent('list-shelf-model-page')).toMatchObject([{ warehouseCode: 'W103', batchNo: 'P26120001' }])
})

test('a late response changes nothing', async () => {
  // Holds back two responses that are both outdated once W201 is scanned: the lookup of W102 and
  // the rows for the area W101-B.
  const [places, rows] = [delayedResponse(), delayedResponse()]
  const placesByCode = { W102: places.answer, W201: [{ facCode: 'F2', facDesc: '第二工厂', sgCode: 'W201', sgName: '原料仓' }] }
  app.backend.reply(
    'getFacStorageBySgCode',
    ({ body }: { body: { sgCode: keyof typeof placesByCode } }) => placesByCode[body.sgCode],
  )
  // Only the query with model 3 waits. Others get one row at once, so the list for W201 is
  // complete before the late rows arrive.
  app.backend.reply('list-shelf-stock-page', ({ body }: { body: { queryModel: number } }) =>
    body.queryModel === 3 ? rows.answer : { list: [{ materialNo: 'M-9', modelName: '钢板', stockQuantity: 5 }], total: 1 },
  )
  await app.open('/pages/kzrim/stockCheck/index')
  device.codes.push('W101-B&2', 'W102&1', 'W201&1')
  await scanButton.click()
  await expect.poll(lastQuery).toMatchObject({ queryModel: 3 })
  await scanButton.click()
  await scanButton.click()
  await expect.poll(lastQuery).toMatchObject({ queryModel: 1, warehouseCode: 'W201' })
  // If the late responses were applied, the first would replace W201 as the filter and the second
  // would empty the list.
  await places.give([{ facCode: 'F1', facDesc: '第一工厂', sgCode: 'W102', sgName: '成品仓' }])
  await rows.give({ list: [], total: 0 })
  await expect.element(button('清除第二工厂')).toBeVisible()
  // This label belongs to rows of models 1 and 2, not 3, so seeing it means that the row for W201
  // is still there.
  await message('库存总数/预留/可用')
})

test('the default factory does not replace one that was scanned in the meantime', async () => {
  const factories = delayedResponse()
  // Keeps the default factory F1 pending until the scan has set F2.
  app.backend.reply('getFacStorModelList', factories.answer)
  await app.open('/pages/lumbrisk/kzriim/stockCheck/index', 'lumbrisk')
  await expect.element(scanButton).toBeVisible()
  device.scan('W201&1')
  await expect.element(button('清除第二工厂')).toBeVisible()
  await factories.give({ facList: [{ facCode: 'F1', facDesc: '第一工厂' }] })
  await expect.poll(lastQuery).toMatchObject({ factoryCode: 'F2', warehouseCode: 'W201' })
})

test('a new search starts at the first row, and clearing the text searches immediately', async () => {
  await app.open('/pages/kzrim/stockCheck/index')
  const content = document.querySelector('.page-content')!
  await expect.element(page.getByText('铝合金型材').first()).toBeVisible()
  // Scrolls again at each attempt, as the list may not have its full height at first, and returns
  // the query for the comparison.
  await expect.poll(() => (content.scrollTo(0, 1e6), lastQuery())).toMatchObject({ pageNo: 2 })
  const search = page.getByPlaceholder('物料编码/物料名称/规格型号')
  await search.fill('M-1')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => [lastQuery(), content.scrollTop]).toMatchObject([{ keyWord: 'M-1', pageNo: 1 }, 0])
  await search.click()
  // The clear icon reacts to `touchstart`, not to a click. Until the icon exists the result is
  // undefined, so the poll repeats; `dispatchEvent` then returns true, as the event cannot be
  // cancelled.
  await expect.poll(() => document.querySelector('.van-field__clear')?.dispatchEvent(new Event('touchstart'))).toBe(true)
  await expect.poll(lastQuery).toMatchObject({ keyWord: '' })
})

test('batches can be filtered by place even if their row contains no factory, and their notes can be edited', async () => {
  const batch = { materialNo: 'M-1001', warehouseCode: 'W101' }
  app.backend.reply('list-shelf-model-page', {
    list: ['P1', 'P2'].map(batchNo => ({ ...batch, id: batchNo, batchNo, shelfInfo: null })),
    total: 2,
  })
  await app.open(`/pages/kzrim/stockCheck/serial?item=${JSON.stringify(batch)}`)
  await tap('筛选')
  await field('仓库/库区/库位').click()
  for (const name of ['第一工厂', '原料仓']) {
    await page.getByRole('button', { name, exact: true }).click()
    await tap('确定')
  }
  await expect.poll(() => app.backend.sent('list-shelf-model-page').pop()).toMatchObject({ stock: 'W101' })
  await tap('取消')
  await tap('关闭')

  // The first note is still being saved while the second one is entered.
  const saved = delayedResponse()
  app.backend.reply('edit-shelf-info', saved.answer)
  const note = page.getByPlaceholder('请输入库位')
  await tap('修改库位')
  await note.fill('左侧')
  // A scanned shelf is input for the note, not for the list behind it.
  expect(device.scan('A-01')).toBe(false)
  await tap('确定')
  await tap('关闭')
  await tap('修改库位', 1)
  await note.fill('右侧')
  // The first save ends while the second note is open. It must update the first card without
  // overwriting the text being entered.
  await saved.give(null)
  await expect.element(note).toHaveValue('右侧')
  await message('左侧')
  expect(document.querySelectorAll('.record-card')[0].textContent).toContain('左侧')
})
