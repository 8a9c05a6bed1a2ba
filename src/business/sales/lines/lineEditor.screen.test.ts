/*
 * Drives the panel for editing an order line in a browser and checks what reaches the line itself.
 * `showLines` opens the app with an account, turns listed products into lines and shows them on a
 * screen registered for the test; the ref it returns receives the confirmed lines. Tests fill in
 * fields, confirm, and then poll that ref through `lineAt`. `app.hold` keeps back an answer of the
 * service until the returned function is called, which fixes the order of a late answer and an
 * entry.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import PageFrame from '@/kit/pages/PageFrame.vue'
import { screen, setScreenFolders } from '@/kit/pages/screens'
import { openAbove } from '@/kit/pages/stack'
import { tables } from '@/tables'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pause, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { deepClone } from '@/utils/tool'
import type { LineOrder, SalesEdition } from '../edition'
import { arvelinSales } from '../editions/arvelin'
import { classicSales } from '../editions/classic'
import { lumbriskSales } from '../editions/lumbrisk'
import type { SalesOrderLine } from '../records'
import { newLine } from './newLine'
import OrderLines from './OrderLines.vue'

const app = useApp()
/**
 * Explains the expected digits: 36 / 1.13 shows as 31.8584, and 100 / 3 is stored as 33.3333.
 */
const places = { price: 4, money: 2 }
const order: LineOrder = {
  custCode: 'KH-001',
  omFaccode: '',
  omSettlcurrency: 'CNY',
  omOrdertaxrate: '13',
  omExpectedtime: '2027-05-01',
  omContracttime: '2027-05-03',
}

/** Shows order lines for these products, as the order form does. */
async function showLines(
  edition: SalesEdition,
  account: Account,
  codes: string[],
  change: Partial<SalesOrderLine> = {},
  editable = true,
  withMoney = true,
) {
  await app.open('/pages/kzrhome/workbench/index', account)
  // The codes have to be among the first 100 products of this customer, as the `!` only silences
  // the type check if one is not found.
  const { data } = await edition.service.getProductList({ customerCode: order.custCode, pageNo: 1, pageSize: 100 })
  const products = codes.map(code => data!.list!.find(({ itemCode }) => itemCode === code)!)
  // `change` is spread last, so it overrides what `newLine` sets, and it applies to each line
  // alike.
  const lines = ref(products.map(product => ({ ...newLine(product, order, edition, places), ...change })))
  // Reads `lines.value` while rendering, so an emitted update is drawn again. Without the handler,
  // confirmed entries would not reach the returned ref.
  const draw = () =>
    h(OrderLines, {
      edition,
      order,
      places,
      editable,
      removable: editable,
      withMoney,
      modelValue: lines.value,
      'onUpdate:modelValue': (newLines: SalesOrderLine[]) => (lines.value = newLines),
    })
  const load = async () => ({ default: defineComponent(() => () => h(PageFrame, { title: '销售产品' }, draw)) })
  setScreenFolders({ ...tables, '/pages/test': async () => ({ default: { lines: screen(load) } }) })
  await openAbove('/pages/test/lines')
  return lines
}

/** Waits until the line at this position has these fields. */
const lineAt = (lines: { value: SalesOrderLine[] }, fields: object, at = 0) =>
  expect.poll(() => lines.value[at]).toMatchObject(fields)

/**
 * Chooses a sales unit and confirms the picker only; the line panel stays open for further
 * entries.
 */
async function chooseUnit(name: string) {
  await field('销售单位').click()
  await tap(name)
  // The picker is open above the line panel, so the last button is its own.
  await tap('确定', -1)
}

test('a price can be entered as a calculation, an invalid one is ignored, and a missing one keeps the panel open', async () => {
  const lines = await showLines(lumbriskSales, 'lumbrisk', ['M-3002'])
  await tap('编辑')
  // A missing quantity is reported twice, by the entry rules and by the field rules, each with its
  // own text.
  await tap('确定')
  await message('请填写销售数量')
  await message('请输入销售数量！')
  await field('销售数量').fill('2')

  await field('单价(含税)').fill('12*3=')
  // Moves the focus out of the price field, after which the result replaces the calculation.
  await field('销售数量').click()
  await expect.element(field('单价(含税)')).toHaveValue('36')
  await field('单价(不含税)').fill('12+x')
  await tap('确定')
  await message('“12+x”无法识别，请重新输入')
  // The rejected text is gone, and the price belonging to 36 with tax is back.
  await expect.element(field('单价(不含税)')).toHaveValue('31.8584')
  await field('单价(含税)').fill('')
  await tap('确定')
  await message('单价(含税)须为大于0的数字，请确认！')
  await field('单价(含税)').fill('100/3')
  await tap('确定')
  await lineAt(lines, {
    salesUnitQuantity: 2,
    omQuantity: 2,
    salesTaxUnitPrice: 33.3333,
    omTaxSaleAmount: 66.67,
    priceType: 'NORMAL',
    omPropertyValues: '颜色：灰色，表面处理：镀锌',
  })
})

test('invalid entries change no price, and a price of 0 has to be confirmed', async () => {
  const lines = await showLines(arvelinSales, 'arvelin', ['M-3002'])
  // A copy is needed, because a line changed in place would still equal itself.
  const before = deepClone(lines.value[0])
  await tap('编辑')
  // The panel has to stay open after each rejected entry, since the next one is typed into the
  // same panel.
  for (const [name, entry] of [
    ['折扣率', '0..9'],
    ['税率', '13..'],
    ['单价(含税)', '10,0,0'],
    ['金额(不含税)', '1..2'],
  ]) {
    await field(name).fill(entry)
    await tap('确定')
    await message(`“${entry}”无法识别，请重新输入`)
  }
  // None of the rejected texts is left to report, so this confirmation closes the panel.
  await tap('确定')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect(lines.value[0]).toEqual(before)

  await tap('编辑')
  await expect.element(field('原价(不含税)')).toHaveValue('186.5/件')
  // An empty discount counts as 0 and makes the price 0, which leads to the question.
  await field('折扣率').fill('')
  await tap('确定')
  await message('单价为0，是否继续？')
  // Declining returns to the open panel, where the discount can still be corrected.
  await tap('取消')
  await field('折扣率').fill('0.9')
  await tap('确定')
  // 186.5 × 0.9, with a tax of 13 %.
  const soldFigures = {
    omUnitprice: 167.85,
    omTaxUnitPrice: 189.6705,
    omSaleAmount: 167.85,
    omTaxAmount: 21.82,
    omTaxSaleAmount: 189.67,
  }
  await lineAt(lines, soldFigures)

  await tap('编辑')
  // Switching the gift on and off again has to restore the sold price and not leave it at 0.
  for (const _ of ['on', 'off']) await page.getByRole('switch', { name: '赠品' }).click()
  await tap('确定')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await lineAt(lines, { omGiftTag: 'false', ...soldFigures })

  await tap('编辑')
  await field('税率').fill('9')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
})

test('a user who sees no prices also has to confirm a price of 0 for a former gift', async () => {
  // A price of 0 is normal for a gift and has to be confirmed only once the switch is off.
  const gift = { omGiftTag: true, omQuantity: 1, omTaxUnitPrice: 0, omUnitprice: 0 }
  const lines = await showLines(classicSales, 'quondel', ['M-3002'], gift, true, false)
  await tap('编辑')
  await page.getByRole('switch', { name: '赠品' }).click()
  await tap('确定')
  await message('单价为0，是否继续？')
  await tap('确定', -1)
  await lineAt(lines, { omGiftTag: false, omTaxUnitPrice: 0 })
  // The price of 0 was confirmed before.
  await tap('编辑')
  await tap('确定')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test('half a carton is rounded when the unit is changed to pieces', async () => {
  const lines = await showLines(lumbriskSales, 'lumbrisk', ['M-2001'])
  await tap('编辑')
  // Entered before both changes of the unit, and expected to survive them.
  await field('客户订单号').fill('PO-7')
  await chooseUnit('箱')
  await field('销售数量').fill('2.5')
  await chooseUnit('件')
  // The number is kept, not the content: 2.5 cartons turn into 2.5 pieces, which are rounded to 3.
  await message('销售数量已调整为3，请核对')
  await tap('确定')
  await lineAt(lines, { salesUnit: 'PCS', omQuantity: 3, omTaxSaleAmount: 1.53, custOmOrder: 'PO-7' })
})

test('a box has the price of the service, unless the user has entered one before the answer', async () => {
  const lines = await showLines(lumbriskSales, 'lumbrisk', ['M-2001', 'M-2002'])
  await tap('编辑')
  await field('销售数量').fill('2')
  // Price and content of a box come from separate requests. Both are held back, so that the
  // confirmation falls into the time of loading.
  const release = app.hold('queryMaxPriceInfo')
  const releaseFactor = app.hold('getUnitInfo')
  await chooseUnit('盒')
  await field('折扣率').fill('0..9')
  await tap('确定')
  await message('“0..9”无法识别，请重新输入')
  await tap('确定')
  // Polling cannot prove that nothing happens, so the test waits before it checks that the line is
  // unchanged.
  await pause(300)
  // The content and the price of a box are still loading.
  expect(lines.value[0].salesUnit).toBe('PCS')
  releaseFactor()
  release()
  // The figures have changed since the tap, so the panel asks for another look instead of closing.
  await message('内容有变动，请核对后再提交')
  await message(/^共 24 件，可用 /)
  await expect.element(field('单价(不含税)')).toHaveValue('5.4')
  await tap('确定')
  // 2 boxes of 12 are 24 pieces, and 2 × 5.4 with a tax of 13 % gives 12.2.
  await lineAt(lines, {
    omQuantity: 24,
    meteringCoefficient: 12,
    omTaxSaleAmount: 12.2,
    omTaxProAmount: 11.39,
    omDiscountrate: 1.07,
  })

  const late = app.hold('queryMaxPriceInfo')
  await tap('编辑', 1)
  await field('销售数量').fill('1')
  await chooseUnit('盒')
  await field('单价(不含税)').fill('200')
  late()
  await field('备注').fill('含包装')
  // Serves as the sign that the answer has arrived; before that, an unchanged 200 would prove
  // nothing.
  await expect.element(field('最高成本')).toBeVisible()
  await expect.element(field('单价(不含税)')).toHaveValue('200')
  // After a change back to pieces, the quantity of 1 stays.
  await chooseUnit('件')
  // The 200 was entered for a box and is not carried over to pieces.
  await expect.element(field('单价(不含税)')).toHaveValue('16.8')
  await tap('确定')
  await lineAt(lines, { omQuantity: 1, meteringCoefficient: 1, salesUnitprice: 16.8, remark: '含包装' }, 1)
})

test('a late price changes neither a gift nor another line, and the user enters the content of a pallet', async () => {
  const lines = await showLines(lumbriskSales, 'lumbrisk', ['M-3002', 'M-4001'])
  const late = app.hold('queryMaxPriceInfo')
  await tap('编辑')
  await field('销售数量').fill('3')
  await chooseUnit('托')
  await page.getByRole('switch', { name: '赠品' }).click()
  late()
  await expect.element(field('最高成本')).toBeVisible()
  // The price that arrived during the gift must not be lost: it appears as soon as the switch is
  // off.
  await page.getByRole('switch', { name: '赠品' }).click()
  await expect.element(field('单价(不含税)')).toHaveValue('7087')
  await page.getByRole('switch', { name: '赠品' }).click()
  await tap('确定')
  // 3 pallets of 40 pieces make 120, and the gift keeps its price of 0.
  await lineAt(lines, { omGiftTag: true, omQuantity: 120, salesTaxUnitPrice: 0, omTaxSaleAmount: 0 })

  // The panel is closed while this request is still open, so the answer comes when the other line
  // is being edited.
  const later = app.hold('queryMaxPriceInfo')
  await tap('编辑')
  await chooseUnit('盒')
  await tap('关闭')
  await tap('仍要离开')
  await tap('编辑', 1)
  await field('销售数量').fill('3')
  later()
  // Gives an answer meant for the first line time to show up wrongly in the second.
  await pause(300)
  await expect.element(field('单价(不含税)')).toHaveValue('65')
  expect(lines.value[0]).toMatchObject({ salesUnit: 'PAL' })

  await chooseUnit('托')
  await tap('确定')
  // The content of this pallet is not filled in, and without it the main quantity is unknown.
  await message('转换系数不可为空或0，请确认！')
  await field('转换系数').fill('40')
  await field('销售数量').click()
  await message(/^共 120 件/)
  // Priced by its content: 40 × 65 = 2600.
  await expect.element(field('单价(不含税)')).toHaveValue('2600')
  await tap('确定')
  await lineAt(lines, { omQuantity: 120, salesUnitprice: 2600, omDiscountrate: 1 }, 1)
  await tap('编辑', 1)
  // The price follows a corrected content as well: 4 × 65 = 260, and 3 pallets now hold 12 pieces.
  await field('转换系数').fill('4')
  await field('销售数量').click()
  await expect.element(field('单价(不含税)')).toHaveValue('260')
  await tap('确定')
  await lineAt(lines, { omQuantity: 12, salesUnitprice: 260, omDiscountrate: 1 }, 1)
})

test('a line confirmed without an entry stays unchanged, and is removed after a confirmation', async () => {
  // The figures fit together: 3 × 100 = 300, and 100 / 1.13 = 88.4956. Confirming without an entry
  // must not recalculate them.
  const storedFigures = { omQuantity: 3, omTaxUnitPrice: 100, omUnitprice: 88.4956, omTaxSaleAmount: 300, omTaxrate: 13 }
  const lines = await showLines(classicSales, 'quondel', ['M-3002', 'M-2001'], storedFigures)
  const before = deepClone(lines.value[0])
  await tap('编辑')
  await tap('确定')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect(lines.value[0]).toEqual(before)

  await tap('编辑')
  const omCustProductNameList = [{ value: '支架 C 型' }]
  // Changes the line while its panel is open. Confirming has to keep this list and not write back
  // an older copy of the line.
  Object.assign(lines.value[0], { omCustProductNameList })
  await field('数量').fill('4.6')
  await choice('辅单位').click()
  await message('数量已调整为5，请核对')
  // Chosen again after the adjustment to 5, so that the line ends up priced per auxiliary unit.
  await choice('辅单位').click()
  await tap('确定')
  // The price of 100 stays but now applies to 0.5 auxiliary units, hence 50.
  await lineAt(lines, { omQuantity: 5, fzQuantity: 0.5, isDefault: '1', omTaxSaleAmount: 50, omCustProductNameList })
  await tap('删除')
  await message('您将进行删除操作，是否继续')
  await tap('取消')
  expect(lines.value).toHaveLength(2)
  await tap('删除')
  await tap('确定')
  // Compares the code and not just the count, so that removing the wrong line would fail.
  await expect.poll(() => lines.value.map(({ omProductmodel }) => omProductmodel)).toEqual(['M-2001'])
})

test('packages set the quantity, and an entered amount sets the prices', async () => {
  const lines = await showLines(arvelinSales, 'arvelin', ['M-3002'])
  await tap('编辑')
  await field('包数').fill('3')
  // 3 packages hold 30 pieces, so 3390 gives 113 each with tax and 100 without.
  await field('金额(含税)').fill('3390')
  await expect.element(field('包装容器')).toHaveValue('3盒,1托')
  await field('备注').fill('')
  await expect.element(field('单价(含税)')).toHaveValue('113')
  await tap('确定')
  await lineAt(lines, { omQuantity: 30, omAllPackageNum: 3, omUnitprice: 100, omSaleAmount: 3000, omGiftTag: 'false' })
})

test('a line that cannot be changed opens read-only', async () => {
  // The last argument turns off both changing and removing, so neither a delete nor a confirm
  // button may appear.
  await showLines(lumbriskSales, 'lumbrisk', ['M-3002'], { omGiftTag: true, salesUnitQuantity: 3, omStockout: 2 }, false)
  await message('赠品')
  await expect.element(button('删除')).not.toBeInTheDocument()
  await tap('详情')
  await expect.element(panel('输送线支架')).toHaveTextContent(/恒达支架 A 型.*3 件.*已出库数量2 件.*税额￥0.00/)
  await expect.element(button('确定')).not.toBeInTheDocument()
})
