/*
 * Drives the move forms of several editions while backend responses are held back or refused, and
 * checks that scans, pickers, deletions and submissions still end in the state that the user asked
 * for. `app.hold` returns a function that releases the response, so the steps between the two
 * calls run while the request is pending. The results are read from the fields on screen and from
 * the request bodies that `app.backend.sent` returns.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { appVisible } from '@/kit/pages/visible'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, pick, press, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const quantity = (at = 0) => field('移动数量', at)

test('labels and materials may be scanned faster than they are looked up', async () => {
  await app.open('/pages/kzrim/stockMove/addForm')
  await expect.element(field('移出厂别')).toBeVisible()
  // The hold has to start before the first scan, so that the other codes arrive while the source
  // place is still unknown.
  const give = app.hold('getFacStorageBySgCode')
  // The first label is scanned twice, as users do when nothing seems to happen.
  await scan('W101&1', 'W101&1', 'W102-A-01&3', '{"batchNo":"P26120001","materialNo":"M-2001"}')
  // The destination is filled before `give` runs. The repeated W101 must therefore not have been
  // taken for the destination, although the source is still empty at this moment.
  await expect.element(field('移入仓库/库区/库位')).toHaveValue('成品仓/A区/A-01')
  await field('移出厂别').click()
  await tap('取消')
  // The response also applies if the screen was locked in the meantime.
  appVisible.value = false
  // Released while the app counts as hidden: the batch must get its line before `appVisible` is
  // true again.
  give()
  await expect.element(quantity()).toBeVisible()
  appVisible.value = true
  await expect.element(field('移出仓库/库区/库位')).toHaveValue('原料仓')
  await scan('W103&1')
  await message('移出、移入库位都已选择，更改请点扫码图标')
  await expect.element(field('移入仓库/库区/库位')).toHaveValue('成品仓/A区/A-01')
})

test('a scanned label fills the place whose picker is open, and a late picker does not open over another one', async () => {
  await app.open('/pages/_kelvarn/kzrim/stockMove/addForm', 'kelvarn')
  await pick(field('移出厂别'), '第一工厂')
  await pick(field('移出仓库/库区/库位'), '原料仓')
  await expect.element(button('A区')).toBeVisible()
  // The picker is waiting for an area of the warehouse. The label replaces this half-finished
  // choice and closes the picker.
  await scan('W101-A-01&3')
  await expect.element(field('移出仓库/库区/库位')).toHaveValue('原料仓/A区/A-01')
  await expect.element(button('确定')).not.toBeInTheDocument()

  await scan('M-1001')
  const give = app.hold('getFacStorModelList', 'W102')
  await pick(field('移入厂别', 1), '第一工厂')
  await pick(field('移入 仓库/库区/库位'), '成品仓')
  // Index 0 is the field of the document and index 1 that of the line, so this opens a different
  // picker from the one whose areas are still loading.
  await field('移入厂别').click()
  await expect.element(button('第二工厂')).toBeVisible()
  give()
  // The absence of a late picker cannot be awaited, so it gets some time to appear.
  await pause(100)
  await expect.element(button('第二工厂')).toBeVisible()
  await tap('取消')
  await field('移入厂别', 1).click()
  await scan('W103&1')
  await expect.element(field('移入 仓库/库区/库位')).toHaveValue('线边仓 / -- / --')
  await expect.element(field('移入仓库/库区/库位')).toHaveValue('')
})

test('a package that is scanned right after a place label is looked up at that place', async () => {
  await app.open('/pages/lumbrisk/kzriim/stockMove/addForm', 'lumbrisk')
  await expect.element(field('移出厂别')).toHaveValue('第一工厂')
  const give = app.hold('getFacStorageBySgCode')
  device.codes = ['W102&1', 'P26120017']
  await tap('扫描移出库位')
  await tap(/包装$/)
  give()
  await expect.element(quantity()).toBeVisible()
  await expect.element(field('移出仓库/库区/库位')).toHaveValue('成品仓')
  // The package was scanned before the place was known. W102 in the request shows that its lookup
  // waited for the label.
  expect(app.backend.sent('queryItemByFactory')).toMatchObject([{ outWarehouseCode: 'W102', barcode: 'P26120017' }])
})

test('a code that is scanned while the document is loading is handled afterwards', async () => {
  const give = app.hold('query-stock-move')
  await app.open('/pages/kzrim/stockMove/index')
  await page.getByText('新建').click()
  await expect.element(page.getByRole('heading', { name: '编辑库存移动' })).toBeVisible()
  // The result tells whether the page accepted the code. The stored line must still come first
  // afterwards, and the scanned one second.
  expect(device.scan('M-2002')).toBe(true)
  give()
  await expect.element(quantity()).toHaveValue('50')
  await expect.element(quantity(1)).toBeVisible()
})

test('pending scans and deletions finish before the document is sent, and it cannot be changed while it is being sent', async () => {
  await app.open('/pages/_pelmora/kzrfim/stockMove/index', 'pelmora')
  await page.getByText('新建').click()
  await expect.element(quantity()).toHaveValue('50')
  app.backend.reply('app/queryItemInfo', refuse(500, '服务忙'))
  const giveFailure = app.hold('app/queryItemInfo')
  await scan('M-2002')
  press(button('提交'))
  giveFailure()
  await message('服务忙')
  await expect.element(button('提交')).toBeEnabled()
  // The submission was waiting for the lookup. Its failure cancels the submission instead of
  // sending the document without the scanned material.
  expect(app.backend.sent('update-stock-move')).toEqual([])

  // The id of a stock record must not be taken for the id of a stored line.
  app.backend.reply('app/queryItemInfo', { id: 'S1', materialNo: 'M-2002', availableQuantity: 9 })
  const giveMaterial = app.hold('app/queryItemInfo')
  await scan('M-2002')
  press(button('提交'))
  giveMaterial()
  await expect.element(quantity(1)).toBeVisible()
  // Nothing is sent, since the new line has no quantity yet.
  await expect.element(button('提交')).toBeEnabled()
  press(page.getByText('删除').last())
  await expect.element(quantity(1)).not.toBeInTheDocument()
  expect(app.backend.sent('delete-stock-move-detail')).toEqual([])

  // Codes that are scanned while the document is being sent would be lost.
  await expect.element(button('提交')).toBeEnabled()
  await scan('M-2002')
  await quantity(1).fill('3')
  const giveRemoval = app.hold('delete-stock-move-detail')
  press(page.getByText('删除').first())
  press(page.getByText('删除').first())
  // The line must not be saved again.
  await expect.element(button('提交')).toBeDisabled()
  giveRemoval()
  await expect.element(quantity(1)).not.toBeInTheDocument()
  const giveSave = app.hold('update-stock-move')
  await tap('提交')
  expect(app.backend.sent('delete-stock-move-detail')).toHaveLength(1)
  await expect.element(quantity()).toBeDisabled()
  expect(device.scan('M-2001')).toBe(false)
  giveSave()
  await message('保存成功！')
  // `toMatchObject` also compares the length of arrays, so a deleted line that was saved again
  // would fail here.
  expect(app.backend.sent('update-stock-move')).toMatchObject([{ moveDetailList: [{ itemCode: 'M-2002', moveQuantity: '3' }] }])
})

test('a list of users that failed to load is requested again', async () => {
  let tries = 0
  const tree = [{ id: 'u1', fullName: '孙丽华/仓库' }]
  // `tries++` yields 0 on the first request, which is refused, and a positive number afterwards,
  // which returns the tree.
  app.backend.reply('upc/selector', () => (tries++ ? tree : refuse(500, '服务忙')))
  await app.open('/pages/_quondel/kzrmim/stockMove/addForm', 'quondel')
  await field('收货人').click()
  await message('服务忙')
  await field('收货人').click()
  await choice('孙丽华').click()
  await tap('确认')
  await expect.element(field('收货人')).toHaveValue('孙丽华')
})
