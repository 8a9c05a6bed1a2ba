/*
 * Drives the product lines of a delivery in a real browser page, with a faked backend answering
 * the stock queries. Each test builds its lines, opens them through `showLines`, acts like a user
 * on the fields, and then reads the reactive form that this function returns. The component hands
 * changed lines back to that form, so the assertions see what a parent page would receive. Answers
 * and redraws arrive later than the clicks, which is why line values are mostly polled for. The
 * numbers depend on the shared order line, the decimal places and the stock table below.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, reactive } from 'vue'
import PageFrame from '@/kit/pages/PageFrame.vue'
import { screen, setScreenFolders } from '@/kit/pages/screens'
import { openAbove } from '@/kit/pages/stack'
import { tables } from '@/tables'
import { useApp } from '@/testing/app'
import { button, field, message, pause, pick, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import type { DeliveryEdition } from '../edition'
import { classicDeliveries } from '../../editions/classic'
import { lumbriskDeliveries, lumbriskOrderDeliveries } from '../../editions/lumbrisk'
import { vantrelDeliveries } from '../../editions/vantrel'
import type { DeliveryLine } from '../records'
import DeliveryLines from './DeliveryLines.vue'
import { orderedLines, productLines } from './newLines'

const app = useApp()
const places = { price: 4, money: 2 }
/**
 * With the stock check on, the proposed quantity is the smaller of the remaining quantity and the
 * stock. The order line has 50 remaining, so 30 in stock gives 30, and 100 in stock gives 50.
 */
const limits = { checkAvailable: true, requiredStock: false }
/**
 * The order line belongs to F1, so it is offered A and B but not C. The product without an order
 * names no factory and can take C.
 */
const warehouses = [
  { facCode: 'F1', sgCode: 'A', sgName: '东仓' },
  { facCode: 'F1', sgCode: 'B', sgName: '西仓' },
  { facCode: 'F2', sgCode: 'C', sgName: '外仓' },
]
const inStock: Record<string, number> = { A: 30, B: 100, C: 5 }

/** An order line with 50 remaining pieces, and no known stock. */
const orderLine: DeliveryLine = {
  omProductinfoid: '7',
  omOrder: 'XS-1',
  omFaccode: 'F1',
  omProductmodel: 'M-1',
  omProductname: '支架',
  omTaxrate: 13,
  omUnitName: '件',
  unitMeasure: 0,
  deliverUnitName: '件',
  deliverUnitMeasure: 0,
  meteringCoefficient: 1,
  salesUnitprice: 100,
  salesTaxUnitPrice: 113,
  waitDeliverQuantity: 50,
  stockNum: 0,
}
/**
 * The lines go through `orderedLines`, so a test starts with the quantity that the edition itself
 * proposes. As `orderLine` has a stock of 0, that is 0 until a warehouse is chosen.
 */
const linesOf = (edition: DeliveryEdition, ...changes: Partial<DeliveryLine>[]) =>
  orderedLines(
    changes.map(fields => ({ ...orderLine, ...fields })),
    edition,
    limits,
    () => places,
  )

/**
 * Can be called again within a test, as the last one does to show the same lines read-only.
 */
async function showLines(edition: DeliveryEdition, account: Account, lines: DeliveryLine[], editable = true) {
  await app.open('/pages/kzrhome/workbench/index', account)
  // Answers with the stock of the warehouse named in the request, so a test only has to pick a
  // warehouse to get another stock.
  app.backend.reply('queryDeliverOrderStockNumByStorage', ({ body }: { body: { omDeliverstock: string } }) => ({
    StockNum: [{ value: inStock[body.omDeliverstock] }],
  }))
  // Plays the parent's part of v-model. `draw` reads `form.lines` during rendering, so replacing
  // the array on an update redraws the component with the new lines.
  const form = reactive({ lines })
  const draw = () =>
    h(DeliveryLines, {
      edition,
      origin: edition.origins[0],
      places,
      limits,
      warehouses,
      editable,
      withMoney: true,
      modelValue: form.lines,
      'onUpdate:modelValue': (newLines: DeliveryLine[]) => (form.lines = newLines),
    })
  const load = async () => ({ default: defineComponent(() => () => h(PageFrame, { title: '销售产品' }, draw)) })
  // The path opened next consists of this folder key and the screen name `lines`. The real tables
  // are kept, so that the app's other pages can still be found.
  setScreenFolders({ ...tables, '/pages/test': async () => ({ default: { lines: screen(load) } }) })
  await openAbove('/pages/test/lines')
  return form
}
/**
 * Compares only the given fields, and retries until they match, because stock answers and
 * recalculations arrive asynchronously.
 */
const lineAt = (form: { lines: DeliveryLine[] }, fields: object, at = 0) =>
  expect.poll(() => form.lines[at]).toMatchObject(fields)

test('the proposed quantity follows the stock of the warehouse until the user enters one', async () => {
  const form = await showLines(vantrelDeliveries, 'vantrel', linesOf(vantrelDeliveries, {}))
  await expect.element(field('本次发货数量')).toHaveValue('0')
  await field('发货仓库').click()
  await expect.element(button('东仓')).toBeVisible()
  expect(page.getByText('外仓').elements()).toEqual([])
  await tap('东仓')
  await tap('确定')
  // The smaller of 50 remaining and 30 in stock is 30, and 30 * 113 = 3390.
  await lineAt(form, { omDeliverstock: 'A', deliverUnitQuantity: 30, omDeliverquantity: 30, omTaxDeliverAmount: 3390 })
  expect(app.backend.sent('queryDeliverOrderStockNumByStorage')).toEqual([
    { omProductmodels: 'M-1', omDeliverstock: 'A', omOrder: 'XS-1' },
  ])

  await pick(field('发货仓库'), '西仓')
  await lineAt(form, { deliverUnitQuantity: 50 })
  // From here on the quantity belongs to the user. Going back to the warehouse with 30 updates the
  // stock but keeps 12, and 12 * 113 = 1356.
  await field('本次发货数量').fill('12')
  await pick(field('发货仓库'), '东仓')
  await lineAt(form, { stockNum: 30, deliverUnitQuantity: 12, omTaxDeliverAmount: 1356 })
})

test('a late stock answer changes neither another warehouse nor an entered quantity', async () => {
  const form = await showLines(classicDeliveries, 'bremoth', linesOf(classicDeliveries, { omUnitprice: 1, omTaxUnitPrice: 1.13 }))
  // Holds back only the answer for warehouse B, so the one for A, which is requested later,
  // arrives first.
  const releaseWest = app.hold('queryDeliverOrderStockNumByStorage', '"B"')
  await pick(field('发货仓库'), '西仓')
  await pick(field('发货仓库'), '东仓')
  await lineAt(form, { omDeliverstock: 'A', omDeliverquantity: 30 })
  releaseWest()
  // Gives the released answer time to arrive. Without the pause, the next check would pass before
  // the late answer could do any harm.
  await pause(300)
  expect(form.lines[0]).toMatchObject({ omDeliverstock: 'A', stockNum: 30, omDeliverquantity: 30 })

  const release = app.hold('queryDeliverOrderStockNumByStorage')
  await pick(field('发货仓库'), '西仓')
  // Entered while the stock is still being queried. The answer then updates the stock to 100 but
  // must not replace 7 with the proposed 50.
  await field('本次发货数量').fill('7')
  release()
  await lineAt(form, { stockNum: 100, omDeliverquantity: '7' })
  await expect.element(field('本次发货数量')).toHaveValue('7')

  // The stock is unknown then, and the one of the previous warehouse is removed.
  app.failOnce('queryDeliverOrderStockNumByStorage')
  await pick(field('发货仓库'), '东仓')
  await message('服务繁忙')
  await lineAt(form, { omDeliverstock: 'A', stockNum: null, omDeliverquantity: 7 })
})

test('a product without an order keeps its quantity in each warehouse', async () => {
  const product = { itemCode: 'M-1', itemName: '支架', unitName: '件', unitMeasure: 0, omUnitPrice: 5 }
  const form = await showLines(vantrelDeliveries, 'vantrel', productLines([product, product], vantrelDeliveries, places))
  await pick(field('发货仓库', 1), '外仓')
  // The quantity stays at 1 although 5 are in stock, since there is no remaining quantity to
  // propose. The index 1 addresses the second of two lines for the same product.
  await lineAt(form, { stockNum: 5, deliverUnitQuantity: 1, omTaxDeliverAmount: 5 }, 1)
  const [first] = form.lines
  // The second line was edited, so removing it needs a confirmation.
  await tap('删除', 1)
  await message('您将进行删除操作，是否继续')
  await tap('确定')
  await expect.poll(() => form.lines).toEqual([first])
  await tap('删除')
  await expect.poll(() => form.lines).toEqual([])
})

test('prices, volumes and prices per shot are calculated behind "更多"', async () => {
  const shots = { productCategory: 'ZHYH', content: '36/2', numShots: 3, omCustProductName: '支架 C 型' }
  const form = await showLines(lumbriskOrderDeliveries, 'lumbrisk', linesOf(lumbriskOrderDeliveries, shots))
  // The unit has no decimal places, so 25.4 becomes 25. The first tap on "更多" only brings up the
  // message about this, and the second one opens the further fields.
  await field('本次发货数量').fill('25.4')
  await tap('更多')
  await message('本次发货数量已调整为25，请核对')
  await tap('更多')
  await expect.element(field('客户产品名称')).toHaveValue('支架 C 型')
  // Price fields accept a calculation: 12 * 3 = 36 with tax, 36 / 1.13 = 31.8584 without it, and
  // 25 * 36 = 900.
  await field('单价(含税)').fill('12*3=')
  await field('税率').click()
  await lineAt(form, { deliverUnitQuantity: 25, deliverTaxUnitPrice: 36, deliverUnitPrice: 31.8584, omTaxDeliverAmount: 900 })
  // The price per shot sets the price per piece: 0.5 * 36 * 2 * 3 = 108, from the content "36/2"
  // and 3 shots. The volume is 0.5 * 0.4 * 0.3 = 0.06 per piece, so 1.5 for 25 pieces, and the
  // weight is 25 * 2 = 50.
  await field('每模单价').fill('0.5')
  await field('单件体积').fill('0.5*0.4*0.3')
  await field('单件重量').fill('2')
  await field('备注').fill('轻放')
  await lineAt(form, {
    eachIssuePrice: 0.5,
    deliverTaxUnitPrice: 108,
    volumePerPiece: 0.06,
    volumeTotal: 1.5,
    sumEveryWeight: 50,
    remark: '轻放',
  })
})

test('in a stored delivery, the missing content of a box can be entered and is then shown', async () => {
  const box = {
    ...orderLine,
    row_id: '1',
    deliverUnitName: '箱',
    deliverUnitQuantity: 2,
    meteringCoefficient: null,
    omDeliverstockName: '东仓',
  }
  const form = await showLines(lumbriskDeliveries, 'lumbrisk', [box])
  // With 12 pieces in a box, 2 boxes are 24 pieces. The read-only view shows the main quantity
  // only if the coefficient is neither missing, 0 nor 1, so "24 件" also proves that the
  // coefficient was stored.
  await field('转换系数').fill('12')
  await field('本次发货数量').click()
  await lineAt(form, { omDeliverquantity: 24 })
  await showLines(lumbriskDeliveries, 'lumbrisk', form.lines, false)
  await expect.element(page.getByText('2 箱')).toBeVisible()
  await expect.element(page.getByText('24 件')).toBeVisible()
  expect(page.getByRole('textbox').elements()).toEqual([])
})
