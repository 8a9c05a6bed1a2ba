import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, field, message, pause, press, tap } from '@/testing/phone'
import { usePurchasing } from '@/testing/purchasing'
import { colleague } from '@/testing/warehouse'

const app = useApp()
const { open, line } = usePurchasing(app)
const sent = (ending: string) => app.backend.sent(ending)
const part = (name: string) => page.getByRole('tab', { name })

test('a note whose lines are opened while it is still being created is created once', async () => {
  const givePlaces = app.hold('listRcvAddrsByEcId')
  await open('supplierDeliveryManage/detail?isCreate=true')
  const create = app.hold('purchaseArrival/vendor')
  await expect.element(part('物料明细')).toBeVisible()
  for (const next of ['物料明细', '基本信息', '物料明细']) {
    press(part(next))
    await pause(100)
  }
  await expect.element(button('添加物料')).toBeVisible()
  press(button('添加物料'))
  givePlaces()
  create()
  // What was ordered as another type of purchase does not belong on this note.
  await expect.element(line('M-2002')).toBeEnabled()
  await expect.element(line('M-2002', 1)).toBeDisabled()
  await line('M-2001').click()
  await tap('确认')

  // What is open of the order stands there until somebody types.
  await expect.element(field('送货数量')).toHaveValue('280')
  await field('送货数量').fill('')
  await tap('保存')
  await message('操作成功')
  await tap('送货')
  await message('送货数量须大于0')
  await field('送货数量').fill('50')
  await field('件数').fill('2')
  await tap('保存')
  await message('操作成功')
  await tap('添加物料')
  await line('M-2004').click()
  const giveNetwork = app.loseFrom('vendor/createByPurchaseOrder')
  await tap('确认')
  await message('加载失败')
  giveNetwork()
  // It has a line that nobody has seen yet.
  await tap('送货')
  await expect.element(field('送货数量', 1)).toBeVisible()
  await expect.element(field('送货数量')).toHaveValue('50')
  await tap('送货')
  await expect.element(button('新增送货单')).toBeVisible()

  expect(sent('purchaseArrival/vendor')).toEqual([expect.objectContaining({ receiveAddr: 'DZ01' })])
  expect(sent('vendor/updateArrivalAndDetail').pop()).toMatchObject({
    status: 'delivery',
    purchaseArrivalDetailInfoVOS: [
      { itemCode: 'M-2001', shipQuantity: 50, arrivalQuantity: 50, boxNum: '2' },
      { itemCode: 'M-2004', shipQuantity: 3, arrivalQuantity: 3 },
    ],
  })
})

test('a note that somebody else has sent meanwhile shows as it is', async () => {
  await open('supplierDeliveryManage/index')
  await page.getByText('新建').first().click()
  await part('物料明细').click()
  await field('送货数量').fill('1')
  const arrivalNo = new URLSearchParams(location.hash.split('?')[1]).get('arrivalNo')
  const { list } = (await colleague(app, 'purchaseArrivalDetail/getList', { arrivalNo })) as { list: object[] }
  const delivered = { arrivalNo, status: 'delivery', purchaseArrivalDetailInfoVOS: list }
  await colleague(app, 'purchaseArrival/vendor/updateArrivalAndDetail', delivered)
  await tap('保存')
  await message('送货单状态已变化，不能再修改')
  await expect.element(button('保存')).not.toBeInTheDocument()
  await expect.element(field('送货数量')).not.toBeInTheDocument()
})

test('a note without lines is stored once but does not leave, and an inspected line leads to what came out', async () => {
  await open('supplierDeliveryManage/detail?isCreate=true')
  await expect.element(button('送货')).toBeVisible()
  app.loseOnce('purchaseArrival/vendor')
  await tap('送货')
  await message('网络连接失败，请检查网络')
  await tap('送货')
  await message('请添加物料明细')
  expect(sent('purchaseArrival/vendor')).toHaveLength(1)
  expect(sent('vendor/updateArrivalAndDetail')).toEqual([])

  await open('supplierDeliveryManage/index')
  await page.getByText('已送货').click()
  await part('物料明细').click()
  await expect.element(field('送货数量')).not.toBeInTheDocument()
  await tap('合格')
  await message('获取质检单信息异常，请稍后再试')
  app.backend.reply('common/queryTaskCheckoutId/{inspectionNo}', { id: 'T1' })
  await tap('合格')
  await expect.poll(() => location.hash).toBe('#/pages/kzrqr/iqc/detailEdit/index?id=T1&isEdit=false&performType=1')
})

test.each(['vantrel', 'lumbrisk'] as const)('%s shows what was found of an inspected line', async account => {
  await app.open(`/pages/${account}/kzrimc/supplierDeliveryManage/index`, account)
  await page.getByText('已送货').click()
  await part('物料明细').click()
  // Their services do not name what came out.
  await tap('已检验')
  await expect.poll(() => location.hash).toContain(`#/pages/${account}/kzriqc/components/checkItem/detail?id=`)
  await expect.element(page.getByText('OK').first()).toBeVisible()
})
