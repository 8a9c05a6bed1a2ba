import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, field, message, pause, pick, sleep, tap } from '@/testing/phone'
import { searchLines, usePurchasing } from '@/testing/purchasing'
import { colleague } from '@/testing/warehouse'

const app = useApp()
const { open, line, arrivals } = usePurchasing(app)
const created = () => app.backend.sent('purchaseArrival/createByPurchaseOrder')

test('goods are taken as they were typed, within what is still open, and go into stock when they are delivered', async () => {
  await open('purchaseArrival/chooseOrders')
  await expect.element(line('M-2001')).toBeVisible()
  await tap('送货')
  await message('请至少选择一个采购订单！')
  // Typing does not tick a line, so nothing comes unseen.
  await field('送货数量', 1).fill('2')
  await field('送货数量').fill('281')
  await expect.element(line('M-2001')).not.toBeChecked()
  await line('M-2001').click()
  await tap('送货')
  await message('物料代码[M-2001]的送货数量大于需求数量！')
  await field('送货数量').fill('99.6')
  await userEvent.tab()
  await message('送货数量已调整为100，请核对')
  await pick(page.getByText('原料仓').first(), '成品仓')
  await expect.element(field('送货数量')).toHaveValue('100')
  // Nobody has asked for this, so nobody hears that it failed.
  app.backend.reply('purchaseArrival/autoStockInByWeb/{arrivalNo}', refuse(500, '库存服务繁忙'))
  await tap('送货')
  await message('物料代码[M-2004]已填写送货数量但未勾选，提交后将丢失。')
  await tap('仍要提交')
  await message('保存成功！')
  await expect.poll(created).toEqual([
    expect.objectContaining({
      status: 'delivery',
      purchaseType: 'NORMAL',
      purchaser: '林晓梅',
      purchaseArrivalDetailInfoVOS: [
        expect.objectContaining({ orderRowIndex: 10, shipQuantity: 100, arrivalQuantity: 100, storageCode: 'W102', urgent: 'Y' }),
      ],
    }),
  ])
  const [{ arrivalNo }] = await arrivals()
  expect(app.backend.calls.map(({ path }) => path)).toContainEqual(expect.stringMatching(`autoStockInByWeb/${arrivalNo}$`))
  await pause()
  await expect.element(page.getByText('库存服务繁忙')).not.toBeInTheDocument()
})

test('what was typed for a line stands there again after a search, and is not lost unasked', async () => {
  await open('purchaseArrival/chooseOrders')
  await field('送货数量').fill('3')
  await line('M-2001').click()
  await searchLines('M-2004')
  await expect.element(line('M-2001')).not.toBeInTheDocument()
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await field('送货数量').fill('2')
  await line('M-2004').click()
  await tap('保存')
  await message('物料代码[M-2001]已填写送货数量但未勾选，提交后将丢失。')
  await tap('取消')
  await searchLines('')
  await line('M-2001').click()
  await line('M-2004').click()
  await tap('保存')
  await message('保存成功！')
  await expect.poll(created).toMatchObject([{ purchaseArrivalDetailInfoVOS: [{ shipQuantity: 3 }, { shipQuantity: 2 }] }])
})

test('a phone that slept shows what is left of the orders, with what was typed and ticked', async () => {
  await open('purchaseArrival/chooseOrders')
  await field('送货数量').fill('100')
  await line('M-2001').click()
  const taken = { orderNo: 'CD26121022', orderRowIndex: 10, shipQuantity: 200, arrivalQuantity: 200 }
  const arrival = { status: 'delivery', purchaseType: 'NORMAL', purchaseArrivalDetailInfoVOS: [taken] }
  await sleep(() => colleague(app, 'purchaseArrival/createByPurchaseOrder', arrival))
  await expect.element(line('M-2001')).toHaveTextContent(/未到货80 件/)
  await expect.element(line('M-2001')).toBeChecked()
  await tap('送货')
  await message('物料代码[M-2001]的送货数量大于需求数量！')
  await field('送货数量').fill('80')
  await tap('送货')
  await message('保存成功！')
})

test('after a lost answer nothing is taken again unasked', async () => {
  await open('purchaseArrival/chooseOrders')
  const before = (await arrivals()).length
  await line('M-2004').click()
  await field('送货数量', 1).fill('2')
  app.loseOnce('createByPurchaseOrder')
  await tap('保存')
  await message('网络连接失败，请检查网络')
  await tap('送货')
  await message(/上次提交没有收到回复/)
  await tap('取消')
  expect(created()).toHaveLength(1)
  expect(await arrivals()).toHaveLength(before + 1)
  // What is still ticked may have arrived, and is asked about also when the page is opened anew.
  await back()
  await message(/可能已经生效。离开后请先核对/)
  await tap('仍要离开')
  await open('purchaseArrival/chooseOrders')
  await line('M-2004').click()
  await field('送货数量', 1).fill('1')
  await tap('保存')
  await message(/上次提交没有收到回复/)
  await tap('确定')
  await message('保存成功！')
  await open('purchaseArrival/chooseOrders')
  await line('M-2001').click()
  await field('送货数量').fill('1')
  await tap('保存')
  await message('保存成功！')
})
