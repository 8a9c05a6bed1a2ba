/*
 * Checks the stock query by comparing what the user selects, types or scans with the query that is
 * sent for the list. Most checks look at the last query for the first page and wait until it has
 * the expected fields, because a change of filter leads to a new query. Search text, place,
 * properties and grouping are combined in one body, so the tests also check that changing one part
 * leaves or resets the others as intended.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, field, message, pick, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
/** Last query for the first page of the list, since later pages are loaded in advance. */
const lastQuery = () =>
  (app.backend.sent('list-shelf-stock-page') as { pageNo: number }[]).filter(({ pageNo }) => pageNo === 1).pop()
/**
 * Compares only the given fields, and repeats until they match or the time is up.
 */
const expectQuery = (expected: object) => expect.poll(lastQuery).toMatchObject(expected)
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const openQuery = () => app.open('/pages/vantrel/kzriim/stockCheck_G3/index', 'vantrel')

test('stock is grouped in four ways, and the filters that are shown are sent', async () => {
  await openQuery()
  const noPlace = { factoryCode: '', warehouseCode: '', shelfAreaCode: '', shelfCode: '', supplierCode: '' }
  const defaultFilters = { ...noPlace, notDisplayZeroStock: true, modelCategorys: [], batchFieldList: [] }
  const fixedFields = { pageNo: 1, pageSize: 5, currentPage: 1, ecid: '', keyWord: '', type: 'PURCHASE_IN' }
  // toEqual compares the whole body here, so an additional or missing field fails as well.
  await expect.poll(lastQuery).toEqual({ ...defaultFilters, ...fixedFields, queryModel: 1 })

  await tap('筛选')
  await field('工厂/仓库').click()
  await tap('第一工厂')
  await tap('原料仓')
  await field('库区/库位').click()
  await tap('A区')
  await tap('A-01')
  await pick(field('物料分类'), '金属材料')
  await pick(field('供应商'), '昆山精密加工厂')
  await page.getByRole('radio', { name: '否' }).click()
  await expectQuery({ shelfCode: 'W101-A-01', modelCategorys: ['RAW-METAL'], supplierCode: 'GY02', notDisplayZeroStock: false })
  // Another warehouse resets the shelf.
  await field('工厂/仓库').click()
  // The shelf A-01 belongs to the warehouse chosen before, so its filter must not remain with the
  // new one.
  await tap('第一工厂')
  await tap('成品仓')
  await expectQuery({ warehouseCode: 'W102', shelfAreaCode: '', shelfCode: '' })

  // The service sends the flags of a property as strings or as numbers.
  app.backend.reply('queryListByGroupType', [
    { projectCode: 'colour', projectName: '颜色', projectType: 1, enumMark: '1', enumStr: '本色,黑色' },
    { projectCode: 'thickness', projectName: '厚度', projectType: 2, enumMark: '0' },
    { projectCode: 'origin', projectName: '产地', projectType: '1', enumMark: 0 },
  ])
  await field('属性组/内容').click()
  await field('颜色').click()
  await tap('黑色')
  // Two buttons have this name while the colours are open above the properties. Index 1 is the
  // second.
  await tap('确定', 1)
  await field('厚度').fill('1.5')
  // A search hides the other properties, but keeps their values.
  await page.getByPlaceholder('搜素').fill('产地')
  await expect.element(field('厚度')).not.toBeInTheDocument()
  await field('产地').fill('无锡')
  // Confirmed while the search still hides colour and thickness. Both must be sent nevertheless.
  await tap('确定')
  const batchFieldList = [
    { projectCode: 'colour', projectValue: '黑色' },
    { projectCode: 'thickness', projectValue: '1.5' },
    { projectCode: 'origin', projectValue: '无锡' },
  ]
  await expectQuery({ batchFieldList })
  await tap('关闭')
  await expect.element(button('清除颜色:黑色;厚度:1.5;产地:无锡;')).toBeVisible()

  // Another grouping drops warehouse, category, supplier and the choice about zero stock, but
  // keeps the properties: the expected body has the default filters with batchFieldList on top.
  for (const [name, queryModel] of [
    ['物料+仓库+批次号', 2],
    ['物料+仓库+库区库位', 3],
    ['物料+供应商+仓库', 5],
  ] as const) {
    await tab(name).click()
    await expect.poll(lastQuery).toEqual({ ...defaultFilters, ...fixedFields, batchFieldList, queryModel })
  }
  await expect.element(page.getByText('昆山精密加工厂').first()).toBeVisible()
  // Removes only the properties. The grouping chosen last, 5, stays.
  await tap(/^清除颜色/)
  await expectQuery({ batchFieldList: [], queryModel: 5 })
})

test('a scanned batch becomes the search text, and a scanned place becomes a filter', async () => {
  await openQuery()
  // The lookup of the place is held, so the batch that is scanned after it takes effect first.
  const releasePlace = app.hold('getFacLocationByLocationCode')
  await scan('W101-A-01&3', '{"batchNo":"P26120001"}')
  await expectQuery({ keyWord: 'P26120001', shelfCode: '' })
  releasePlace()
  // The late place is added to the search and must not undo the batch number.
  await expectQuery({ keyWord: 'P26120001', shelfCode: 'W101-A-01' })
  await expect.element(button('清除第一工厂/原料仓/A区/A-01')).toBeVisible()

  // A label without a batch number is reported and leaves the search text alone, unlike the place
  // codes below.
  await scan('{"materialNo":"M-1001"}')
  await message('无法识别')
  await expect.element(page.getByPlaceholder('物料/批次号')).toHaveValue('P26120001')
  // The code of a place that is unknown, or not accessible to the user, is searched as text.
  for (const code of ['W202&1', 'W101&7']) {
    // Added one at a time, so that each tap finds exactly its own code. The shelf found earlier
    // stays as a filter.
    device.codes.push(code)
    await tap('扫码')
    await expectQuery({ keyWord: code, shelfCode: 'W101-A-01' })
  }
  expect(device.formats).toEqual(['qr_code'])
})

test('a page that failed to load is requested again, and all serial numbers are shown', async () => {
  await openQuery()
  const search = page.getByPlaceholder('物料/批次号')
  await search.fill('M-2003')
  await userEvent.keyboard('{Enter}')
  await message('没有更多了')
  // Only the next request for the list fails. Searching for the same text again triggers it.
  app.failOnce('list-shelf-stock-page')
  await search.click()
  await userEvent.keyboard('{Enter}')
  await tap('加载失败，点击重试')
  // Seven numbers at five a page make two pages: the first has SN-1 to SN-5, the second SN-6 and
  // SN-7.
  const serials = Array.from({ length: 7 }, (_, at) => ({ id: `${at}`, serialNo: `SN-${at + 1}` }))
  app.backend.reply('list-serial-no-stock-page', ({ body }: { body: { pageNo: number } }) => ({
    list: serials.slice((body.pageNo - 1) * 5, body.pageNo * 5),
    total: 7,
  }))
  await page.getByText('伺服电机·M-2003').click()
  // SN-7 is on the second page, so it appears only if that page is loaded without another tap.
  await message('SN-7')
  const [row] = app.backend.sent('list-serial-no-stock-page')
  expect(row).toMatchObject({ shelfModelId: expect.stringMatching(/^shelfModel/), ecid: 'tenant', serialStauts: '10' })
})
