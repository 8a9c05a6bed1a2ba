/*
 * Tests the pages on which order lines or products are selected for a delivery or a return. choose
 * opens such a page above another one and collects what it hands back, while the faked backend
 * filters and pages its rows by the request it receives. The tests hold replies back to put them
 * out of order, and then check that the list follows the latest input while earlier selections
 * survive. They also compare whole requests, so an additional or missing query field fails.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openPage, topPage } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { button, choice, field, message, panel, pause, pick, scan, scrollTo, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { linesToReturn, productsToReturn } from '../links'

const app = useApp()
/**
 * Leaves the field after filling it, so the entry ends as it does when a user moves on.
 */
const search = async (text: string) => {
  await page.getByRole('searchbox').fill(text)
  ;(page.getByRole('searchbox').element() as HTMLElement).blur()
}

/** Opens a selection page above another page, and returns the answers that this one receives. */
async function choose(account: Account, address: string, event: string, query: Record<string, unknown>) {
  // Gives the selection page a page to lie on, which topPage then refers to. The returned array is
  // still empty and is filled when the selection is confirmed, so the tests poll it.
  await app.open('/pages/kzrhome/notice/index', account)
  const answers: unknown[] = []
  await openPage(topPage.value!, `/pages/${address}`, query, { event, resolve: answer => answers.push(answer) })
  return answers
}

interface PageQuery {
  keyWord?: string
  pageNo: number
  pageSize: number
}
/** 21 lines of two orders, which need a second page. Ids are numbers, and quantities that are still 0 are missing. */
const orderLines = Array.from({ length: 21 }, (_, at) => ({
  id: at + 1,
  omOrderno: at < 20 ? 'XS-1' : 'XS-2',
  omProductindex: at + 1,
  omProductmodel: `P${at + 1}`,
  omProductname: `支架${at + 1}号`,
  salesUnitName: '箱',
  salesUnitQuantity: '12.000000',
  salesStockOut: at ? null : 2.5,
  custOmOrder: at ? null : 'PO-7',
  custOmProductindex: 2,
}))
/**
 * total counts the matches before paging. With 21 matches and a page size of 20, page 2 is
 * slice(20, 40) and holds only the last line.
 */
const answerLines = ({ body }: { body?: unknown }) => {
  const { keyWord = '', pageNo, pageSize } = body as PageQuery
  const matches = orderLines.filter(({ omProductname }) => omProductname.includes(keyWord))
  return { list: matches.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: matches.length }
}
const lineQueries = () => app.backend.sent('queryDeliverDetailList')

test('order lines stay selected across searches, and a late page of an earlier search is ignored', async () => {
  app.backend.reply('queryDeliverDetailList', answerLines)
  // Holds only requests whose body contains this text, so the first page still arrives.
  const release = app.hold('queryDeliverDetailList', '"pageNo":2')
  const [address, event] = ['vantrel/kzriom/orderSelect/index', linesToReturn.event]
  const answers = await choose('vantrel', address, event, { custCode: 'KH-001', type: 'order' })
  await expect.element(choice('支架1号')).toHaveTextContent('客户订单号：PO-7 / 2')
  // The remaining quantity is calculated: 12 − 2.5 = 9.5.
  await expect.element(choice('支架1号')).toHaveTextContent('订单数量12 箱已出库2.5 箱未出库9.5 箱')
  await tap('确认')
  await message('请选择数据')

  await choice('支架3号').click()
  await scrollTo(choice('支架20号'))
  await expect.element(page.getByText('正在加载')).toBeInTheDocument()
  await search('支架2号')
  await expect.element(choice('支架3号')).not.toBeInTheDocument()
  await expect.element(choice('支架2号')).toBeVisible()
  release()
  await pause()
  expect(page.getByRole('checkbox', { name: /支架/ }).elements()).toHaveLength(1)
  await choice('支架2号').click()

  await tap('筛选')
  await pick(field('所属工厂'), '第一工厂')
  await tap('关闭')
  // A changed filter starts again at page 1 and keeps the search text.
  await expect
    .poll(() => lineQueries().at(-1))
    .toEqual({
      pageNo: 1,
      currentPage: 1,
      pageSize: 20,
      custCode: 'KH-001',
      keyWord: '支架2号',
      omFaccode: 'F1',
      orderStartTime: '',
      orderEndTime: '',
      omState: '1',
      order: 'asc',
      orderDeliverStateList: ['unDeliver', 'delivering'],
      sidx: 'omExpectedtime',
    })
  await tap('确认(2)')
  await expect.poll(() => answers).toEqual([[orderLines[2], orderLines[1]]])
})

test('a return does not accept a product twice, neither from an order nor without one', async () => {
  app.backend.reply('queryDeliverDetailList', answerLines)
  const address = 'vantrel/kzriom/orderSelect/return-index'
  // proStr names the products the return already has, so P10 is refused below.
  const query = { custCode: 'KH-001', proStr: 'P10,P20', aliasTag: 'true' }
  const answers = await choose('vantrel', address, linesToReturn.event, query)
  await choice('支架10号').click()
  await choice('支架1号').click()
  await tap('确认')
  await message('请勿重复添加产品支架10号')
  // The refusal leaves the page open with its selection, so this second click deselects the
  // product.
  await choice('支架10号').click()
  await tap('确认')
  await expect.poll(() => answers).toEqual([[orderLines[0]]])

  const products = [
    { itemCode: 10, itemName: '支架', aliasName: null },
    { itemCode: 'P1', itemName: '面板' },
  ]
  app.backend.reply('DeliverOrder/queryProductList', { list: products, pagination: { total: 2 } })
  // Here the code is '10' in the query but the number 10 in the reply, and the two must still
  // count as the same product.
  const chosenProducts = await choose('vantrel', address, productsToReturn.event, { ...query, type: 'customer', proStr: '10' })
  await choice('全选').click()
  await tap('确认')
  await message('请勿重复添加产品支架')
  await choice('支架').click()
  await tap('确认')
  await expect.poll(() => chosenProducts).toEqual([[products[1]]])
  expect(button('筛选').elements()).toEqual([])
  // Selecting, being refused and confirming cause no further request. The 'true' of aliasTag is
  // passed on as hasAliasName.
  expect(app.backend.sent('DeliverOrder/queryProductList')).toEqual([
    { pageNo: 1, currentPage: 1, pageSize: 20, customerCode: 'KH-001', hasAliasName: 'true', keyWord: '' },
  ])
})

const productQueries = () => app.backend.sent('DeliverOrder/queryProductList')
const product = (code: string) => ({ itemCode: code, itemName: `${code}号件`, unitName: '件', availableQuantity: '0.000000' })
/**
 * An empty itemCode matches everything, otherwise it has to be equal, while the search text only
 * has to be contained.
 */
const answerProducts = ({ body }: { body?: unknown }) => {
  const { itemCode, keyWordForApp } = body as { itemCode: string; keyWordForApp: string }
  const matches = ['A', 'B', 'C'].filter(code => (!itemCode || code === itemCode) && code.includes(keyWordForApp)).map(product)
  return { list: matches, pagination: { total: matches.length } }
}

test('arvelin finds products by their scanned labels, even while the list is loading, and by their category', async () => {
  app.backend.reply('DeliverOrder/queryProductList', answerProducts)
  // The first character of a label is its product code, so 'B-0001' gives B. The label '?' stands
  // for an unknown material.
  app.backend.reply('getMaterialInfo', ({ query }: { query: { materialCode: string } }) =>
    query.materialCode === '?' ? null : { itemCode: query.materialCode[0] },
  )
  // Matches the first, unfiltered list, so the scan of B overtakes it. When that list arrives
  // later, it must not bring A back.
  const releaseList = app.hold('DeliverOrder/queryProductList', '"itemCode":""')
  const [address, event] = ['_arvelin/kzrcom/send-list/product-list', 'selectedProductList']
  const answers = await choose('arvelin', address, event, { customerCode: 'KH-001' })
  await expect.element(button('扫码')).toBeVisible()
  await scan('B-0001')
  await choice('B号件').click()
  releaseList()
  await pause()
  await expect.element(choice('A号件')).not.toBeInTheDocument()
  await scan('?')
  await message('未找到物料')
  await scan('C-0001', 'A-0001')
  await expect.element(choice('A号件')).toBeVisible()
  // Of two labels scanned together, the last one determines the list.
  expect(productQueries().at(-1)).toMatchObject({ itemCode: 'A' })

  // A search text entered meanwhile takes precedence over the scan.
  const releaseLabel = app.hold('getMaterialInfo')
  await scan('A-0001')
  await search('C')
  // The material is known only after the text was entered, so the scan is dropped and the user is
  // told to repeat it.
  releaseLabel()
  await message('刚才的条码未生效，请重新扫描')
  await choice('C号件').click()

  await tap('筛选')
  await field('物料分类').click()
  await panel('物料分类').getByText('成品').click()
  await tap('确定')
  // itemCode is empty again because the search replaced the scanned product. The category is added
  // to the search text and does not replace it.
  await expect
    .poll(() => productQueries().at(-1))
    .toEqual({
      pageNo: 1,
      pageSize: 10,
      customerCode: 'KH-001',
      hasAliasName: false,
      keyWordForApp: 'C',
      itemCode: '',
      itemName: '',
      itemSpec: '',
      itemCategorysName: '成品',
    })
  await tap('关闭')
  await tap(/确认/)
  // B was selected before several scans, a search and a filter, and is still handed back first.
  await expect.poll(() => answers).toEqual([[product('B'), product('C')]])
})
