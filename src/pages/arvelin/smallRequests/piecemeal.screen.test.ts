/*
 * Runs the piecemeal request pages in a browser, from the list through the form to the warehouse's
 * page, against the test app's backend. The tests act as a user would, by tapping, typing and
 * scanning, and then check both the screen and the bodies that were sent. Reads that do not wait
 * by themselves are wrapped in `expect.poll` or follow an awaited message, because lists and
 * answers arrive with a delay.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, scan, tap } from '@/testing/phone'

const app = useApp()
const folder = '/pages/_arvelin/kzrcsm/piecemealDelivery'
const requests = (ending: string) => app.backend.sent(`kzrStockOut/${ending}`)
/**
 * Document numbers shown at this moment, in page order. It does not wait, so callers first await a
 * message or poll it.
 */
const numbers = () =>
  page
    .getByText(/^(LX|CK)\d+$/)
    .elements()
    .map(({ textContent }) => textContent)

test('a draft is deleted from the list, and the list is filtered by status', async () => {
  await app.open(`${folder}/index`, 'arvelin')
  await message('草稿')
  const [draft, ...others] = numbers()
  await tap('删除')
  await message(`确定删除领料单 ${draft}？`)
  await tap('确定')
  await message('操作成功')
  // The other requests must remain, in the same order, once the list has been loaded again.
  await expect.poll(numbers).toEqual(others)
  await tap('筛选')
  await pick(field('单据状态'), '已出库')
  await expect.poll(numbers).toHaveLength(1)
})

test('materials for the line of an order are chosen and scanned, and kept as a draft', async () => {
  await app.open(`${folder}/index`, 'arvelin')
  await tap('新增')
  // Tapped before a type is chosen, to show that the form refuses to open a choice page without
  // one.
  await field('关联单据').click()
  await message('请选择关联单据类型')
  await choice('订单').click()
  await field('关联单据').click()
  await page.getByText('六角法兰面螺栓').click()
  await expect.poll(() => (field('关联单据').element() as HTMLTextAreaElement).value).toMatch(/^SO\d+ \[20\]$/)

  await tap(/选择$/)
  await choice(/冷轧钢板.*A-01/).click()
  await tap('确认')
  await scan('M-2001')
  await message('六角法兰面螺栓')
  // Saving a draft applies the quantity rules too, so this attempt stops at the first line without
  // a quantity.
  await tap('保存')
  await message('请输入申请数量')
  await field('申请数量').fill('2.5')
  // Index 1 is the scanned line. Its main quantity follows from the second one: 1 becomes 100,
  // which means a coefficient of 0.01.
  await field('辅单位数量', 1).fill('1')
  await expect.element(field('申请数量', 1)).toHaveValue('100')
  await tap('保存')

  await expect.poll(numbers).toHaveLength(4)
  const [createdBody] = requests('create-stock-out') as { relationNo: string }[]
  const { relationNo } = createdBody
  const head = { relatedDocumentType: '0', relatedSalesNoIndex: '20', relationNo, applyBy: 'user-arvelin', remark: '' }
  const ofDocument = { relationNo, applyBy: 'user-arvelin' }
  // Typed quantities are sent as text and calculated ones as numbers, hence '2.5' next to 0 and
  // 100 next to '1'. The number and applicant of the head are repeated in both lines.
  expect(createdBody).toMatchObject({
    ...head,
    type: 'PIECEMEAL_OUT',
    sourceType: 'manual_entry',
    status: 'draft',
    createdStockOutDetailCommandList: [
      { ...ofDocument, materialNo: 'M-1001', stockOutQuantity: '2.5', auxiliaryQuantity: 0, shelfCode: 'W101-A-01' },
      { ...ofDocument, materialNo: 'M-2001', stockOutQuantity: 100, auxiliaryQuantity: '1', factoryCode: 'F1' },
    ],
  })
  // The number is assigned by the service, so a creation must not send one.
  expect(createdBody).not.toHaveProperty('stockOutNo')
})

test('a draft is opened from the list, submitted to the warehouse, and cancelled', async () => {
  await app.open(`${folder}/index`, 'arvelin')
  await message('草稿')
  const [stockOutNo] = numbers()
  // Read from the list before opening the request, so that the form can be compared with it
  // whatever the sample data contains.
  const related = page
    .getByText(/^订单 /)
    .first()
    .element()
    .textContent!.trim()
  await page.getByText(stockOutNo!).click()
  await message('编辑零星领料')
  // Only the list contains the order line.
  await expect.element(field('关联单据')).toHaveValue(related.replace('订单 ', ''))
  // A number belongs to its type, so switching to a work order has to empty the field before a new
  // one is chosen.
  await choice('工单').click()
  await expect.element(field('关联单据')).toHaveValue('')
  await field('关联单据').click()
  await page
    .getByText(/^WO\d+$/)
    .nth(1)
    .click()
  await field('申请数量').fill('3')
  await tap('提交')
  await expect.element(button('取消')).toBeVisible()
  const [updatedBody] = requests('update-stock-out') as { relationNo: string }[]
  const { relationNo } = updatedBody
  expect(relationNo).toMatch(/^WO/)
  // The stored line keeps its id, so the service can match it, and takes over the new work order
  // number from the head.
  expect(updatedBody).toMatchObject({
    relatedDocumentType: '1',
    relatedSalesNoIndex: '',
    stockOutNo,
    commitType: 'PIECEMEAL_OUT',
    status: 'todo',
    updatedStockOutDetailCommandList: [{ id: expect.any(String), stockOutQuantity: '3', relationNo }],
  })

  // Submitting must make the request appear on the warehouse's own page, under the same number.
  const warehouse = '/pages/_arvelin/kzrcim/piecemealOut/index'
  await app.open(warehouse, null)
  await message(stockOutNo!)
  await app.open(`${folder}/index`, null)
  await page.getByText(stockOutNo!).click()
  // A submitted request is read-only.
  await message('3 件')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await back()
  await tap('取消')
  // Has to be set before the confirmation that sends the cancellation. The user must still see
  // success and the cancelled status.
  app.loseOnce('minor-cancel')
  await tap('确定')
  await message('操作成功')
  await message('已取消')
  await app.open(warehouse, null)
  // Waits for the end of the list, since a number is also absent while the list is still loading.
  await message('没有更多了')
  expect(numbers()).not.toContain(stockOutNo)
})

test('quick scans add one line each in their order, and a chosen place changes only its own line', async () => {
  await app.open(`${folder}/detail`, 'arvelin')
  await message('请扫描或选择物料')
  // Holding back the first answer lets the second scan of M-1001 pass the early check, as no line
  // exists yet. The check after the answer has to catch it. M-1002 must still end up behind
  // M-1001.
  const release = app.hold('getValidItemInfoByCode', 'M-1001')
  await scan('M-1001', 'M-1002', 'M-1001')
  release()
  await message('该物料已存在')
  const names = page.getByText(/^(冷轧钢板|铝合金型材)$/)
  const shownNames = () => names.elements().map(({ textContent }) => textContent)
  await expect.poll(shownNames).toEqual(['冷轧钢板', '铝合金型材'])
  await scan('M-0')
  await message('该物料不存在或者被禁用')
  await field('申请数量').fill('7')

  // The scanned line stays, and the same material from the same place is not added twice.
  await tap(/选择$/)
  // A-01 is the place the scanned line already has, so this choice is dropped with a message. B-02
  // is a different place and becomes the third line.
  await choice(/冷轧钢板.*A-01/).click()
  await choice(/冷轧钢板.*B-02/).click()
  await tap('确认')
  await message('已添加过的物料不再重复添加')
  await expect.poll(shownNames).toEqual(['冷轧钢板', '铝合金型材', '冷轧钢板'])
  // Index 2 is the line just added for B-02. The first line has the same material, so its place
  // and quantity are checked afterwards to show that the lines are independent.
  await pick(field('仓库/库区/库位', 2), '线边仓')
  await expect.element(field('仓库/库区/库位', 2)).toHaveValue('线边仓')
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓/A区/A-01')
  await expect.element(field('申请数量')).toHaveValue('7')
})

test('a draft with few fields can be edited, and for weighed goods both quantities are typed', async () => {
  // The first line lacks a chosen unit, a quantity and a place, and names its material by
  // `itemCode`. The second has its own applicant, 8, who differs from the document's applicant, 9.
  const lines = [
    { id: 5, itemCode: 'A', itemName: '油漆', auxiliaryUnitList: [{ unitCode: '桶', coefficient: 2 }], stockOutQuantity: null },
    { id: 6, materialNo: 'B', stockOutQuantity: '4.000000', applyBy: 8, factoryCode: 'F1', warehouseCode: 'W1' },
  ]
  // The list entry has the type and number as numbers, while the stored document has an empty
  // number and no type. Empty does not contradict 12, so the form takes both from the list.
  const document = { id: 3, stockOutNo: '77', status: 'draft', relatedDocumentType: 1, relationNo: 12, billDate: 1798156800000 }
  app.backend.reply('query-piecemeal-out-list', { list: [document], total: 1 })
  const storedDocument = { relationNo: '', billDate: '2026-12-25 00:00:00', applyBy: 9, applyPerson: '王芳' }
  app.backend.reply('kzrStockOut/query-info', { ...storedDocument, stockOutDetailVoList: lines })
  app.backend.reply('getWarehouseCodeByItemCodeForAPP', null)
  app.backend.reply('kzrStockOut/update-stock-out', null)
  await app.open(`${folder}/index`, 'arvelin-b')
  await page.getByText('77').click()
  await expect.element(field('关联单据')).toHaveValue('12')
  await expect.element(field('单据日期')).toHaveValue('2026-12-25')
  await expect.element(field('申请人')).toHaveValue('王芳')
  // Seven decimal places are one too many. Leaving the field is enough to bring up the message,
  // without saving.
  await field('申请数量').fill('1.1234567')
  await userEvent.tab()
  await message('申请数量整数最多输入10位，小数最多输入6位')
  await field('申请数量').fill('3')
  // With a coefficient of 2, a conversion would turn 5 into 2.5. The main quantity has to stay at
  // the typed 3 here.
  await field('辅单位数量').fill('5')
  await expect.element(field('申请数量')).toHaveValue('3')
  // A warehouse can be picked only within a factory, and with an empty answer from the service
  // there is no factory to pick either.
  await field('仓库/库区/库位').click()
  await message('请选择工厂')
  await field('工厂').click()
  await message('该物料没有可用库存')

  const places = { facList: [{ facCode: 'F2', facDesc: '二厂' }], sgList: [{ sgCode: 'W2', sgName: '油料仓' }] }
  app.backend.reply('getWarehouseCodeByItemCodeForAPP', places)
  await pick(field('工厂'), '二厂')
  await pick(field('仓库/库区/库位'), '油料仓')
  await tap('保存')
  await message('保存成功')
  // Each level that is picked narrows the next request: first the factory alone, then the factory
  // with its warehouse.
  expect(app.backend.sent('getWarehouseCodeByItemCodeForAPP').slice(-2)).toEqual([
    { materialNo: 'A', facCode: 'F2' },
    { materialNo: 'A', facCode: 'F2', sgCode: 'W2' },
  ])
  // The first line gets the document's applicant as text, '9', while the second keeps its own 8
  // and its unchanged quantity. Type and number, which came as 1 and 12, are sent as text as well.
  expect(requests('update-stock-out')).toMatchObject([
    {
      stockOutNo: '77',
      relationNo: '12',
      relatedDocumentType: '1',
      updatedStockOutDetailCommandList: [
        { id: 5, materialNo: 'A', stockOutQuantity: '3', auxiliaryQuantity: '5', applyBy: '9', warehouseCode: 'W2' },
        { id: 6, stockOutQuantity: '4.000000', applyBy: 8 },
      ],
    },
  ])
})
