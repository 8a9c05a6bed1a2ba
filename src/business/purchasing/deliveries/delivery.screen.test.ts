/*
 * Runs the delivery note pages in a browser against a simulated backend whose answers can be held
 * back or lost. The tests compare what the user sees with the requests that were sent. They cover
 * the creation of a note and its lines, a colleague who delivers the same note first, a note
 * without lines, and the way from an inspected line to its result.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, field, message, pause, press, tap } from '@/testing/phone'
import { usePurchasing } from '@/testing/purchasing'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const { open, line } = usePurchasing(app)
const sent = (ending: string) => app.backend.sent(ending)
const tab = (name: string) => page.getByRole('tab', { name })

test('a delivery note is created only once, even if its lines are opened while it is being created', async () => {
  // Held before the page opens, so that the places are still outstanding when the user turns to
  // the lines.
  const givePlaces = app.hold('listRcvAddrsByEcId')
  await open('supplierDeliveryManage/detail?isCreate=true')
  const releaseNote = app.hold('purchaseArrival/vendor')
  await expect.element(tab('物料明细')).toBeVisible()
  // Turns to the lines twice while answers are still held. Each visit could start a creation, so
  // this is where a second note would arise.
  for (const name of ['物料明细', '基本信息', '物料明细']) {
    press(tab(name))
    await pause(100)
  }
  await expect.element(button('添加物料')).toBeVisible()
  press(button('添加物料'))
  givePlaces()
  releaseNote()
  // Lines of another purchase type cannot be added to this note.
  await expect.element(line('M-2002')).toBeEnabled()
  // The second argument picks another entry with the same item code, here the one that must stay
  // disabled.
  await expect.element(line('M-2002', 1)).toBeDisabled()
  await line('M-2001').click()
  await tap('确认')

  // The remaining quantity of the order is proposed.
  await expect.element(field('送货数量')).toHaveValue('280')
  // An empty quantity may be saved as a draft, but the same line is refused as soon as the note is
  // to be delivered.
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
  // The connection fails from this request on, so the reload that follows the adding fails too and
  // the page still shows the old lines.
  const giveNetwork = app.loseFrom('vendor/createByPurchaseOrder')
  await tap('确认')
  await message('加载失败')
  giveNetwork()
  // The note now has a line that the user has not seen yet.
  await tap('送货')
  // The first tap brings up the added line instead of delivering. The 50 that was typed before
  // must survive this reload, and the second tap delivers.
  await expect.element(field('送货数量', 1)).toBeVisible()
  await expect.element(field('送货数量')).toHaveValue('50')
  await tap('送货')
  await expect.element(button('新增送货单')).toBeVisible()

  // Comparing the whole list proves that there was a single creation, and that it already had a
  // receiving address.
  expect(sent('purchaseArrival/vendor')).toEqual([expect.objectContaining({ receiveAddr: 'DZ01' })])
  // Earlier saves sent updates as well, so the last one is taken. Nobody has counted yet, hence
  // each arrived quantity equals the delivered one.
  expect(sent('vendor/updateArrivalAndDetail').pop()).toMatchObject({
    status: 'delivery',
    purchaseArrivalDetailInfoVOS: [
      { itemCode: 'M-2001', shipQuantity: 50, arrivalQuantity: 50, boxNum: '2' },
      { itemCode: 'M-2004', shipQuantity: 3, arrivalQuantity: 3 },
    ],
  })
})

test('a note that a colleague has delivered in the meantime becomes read-only', async () => {
  await open('supplierDeliveryManage/index')
  await page.getByText('新建').first().click()
  await tab('物料明细').click()
  await field('送货数量').fill('1')
  // The page address is kept in the hash, so the query has to be cut out of it after the question
  // mark.
  const arrivalNo = new URLSearchParams(location.hash.split('?')[1]).get('arrivalNo')
  const { list } = (await callAsColleague(app, 'purchaseArrivalDetail/getList', { arrivalNo })) as { list: object[] }
  // Sends the stored lines back unchanged with a new status, while the user's quantity of 1 is
  // still unsaved.
  const delivered = { arrivalNo, status: 'delivery', purchaseArrivalDetailInfoVOS: list }
  await callAsColleague(app, 'purchaseArrival/vendor/updateArrivalAndDetail', delivered)
  await tap('保存')
  await message('送货单状态已变化，不能再修改')
  await expect.element(button('保存')).not.toBeInTheDocument()
  await expect.element(field('送货数量')).not.toBeInTheDocument()
})

test('a note without lines is stored once but cannot be delivered, and an inspected line opens its result', async () => {
  await open('supplierDeliveryManage/detail?isCreate=true')
  await expect.element(button('送货')).toBeVisible()
  // The answer to the creation is lost. The next tap has to find the stored note, otherwise the
  // count of creations below would be 2.
  app.loseOnce('purchaseArrival/vendor')
  await tap('送货')
  await message('网络连接失败，请检查网络')
  await tap('送货')
  await message('请添加物料明细')
  expect(sent('purchaseArrival/vendor')).toHaveLength(1)
  expect(sent('vendor/updateArrivalAndDetail')).toEqual([])

  await open('supplierDeliveryManage/index')
  await page.getByText('已送货').click()
  await tab('物料明细').click()
  await expect.element(field('送货数量')).not.toBeInTheDocument()
  await tap('合格')
  await message('获取质检单信息异常，请稍后再试')
  // Without this reply the lookup of the inspection fails with the message above. Its id then
  // becomes part of the address that opens.
  app.backend.reply('common/queryTaskCheckoutId/{inspectionNo}', { id: 'T1' })
  await tap('合格')
  await expect.poll(() => location.hash).toBe('#/pages/kzrqr/iqc/detailEdit/index?id=T1&isEdit=false&performType=1')
})

test.each(['vantrel', 'lumbrisk'] as const)('%s: an inspected line opens its findings', async account => {
  await app.open(`/pages/${account}/kzrimc/supplierDeliveryManage/index`, account)
  await page.getByText('已送货').click()
  await tab('物料明细').click()
  // Their services return no name for the result.
  await tap('已检验')
  await expect.poll(() => location.hash).toContain(`#/pages/${account}/kzriqc/components/checkItem/detail?id=`)
  await expect.element(page.getByText('OK').first()).toBeVisible()
})
