/*
 * Runs the feeding step of the production report in a browser, against a simulated backend and a
 * fake device. The account and folder with which a test opens a task decide the edition, and so
 * the requests that are expected. Tests scan or type a code, fill the panel and then compare
 * messages, buttons and the recorded requests. Replies that are to be held, refused or lost must
 * be arranged before the action that triggers them, and a held one blocks until its release
 * function is called.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import type { Account } from '@/testing/signInAs'
import { back, button, choice, field, message, panel, pause, pick, scan, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const device = useFakeHost()
/**
 * Task codes contain '#', which would start the fragment of the address if it were not encoded.
 * Waiting for the scan button ensures that the step is shown before a test acts on it.
 */
const open = async (account: Account, folder: string, code: string, more = '') => {
  await app.open(`/pages/${folder}/productionReport/productionStep?code=${encodeURIComponent(code)}${more}`, account)
  await expect.element(button('扫码投料')).toBeVisible()
}
/**
 * Requests are matched by the end of their path, so 'confirm' does not include those to confirmAl
 * or confirmIm.
 */
const sent = (ending: string) => app.backend.sent(`kzrMeInputMaterial/${ending}`)
const tab = (name: string) => page.getByRole('tab', { name })
const agree = (question: string) =>
  page.getByRole('dialog').filter({ hasText: question }).getByRole('button', { name: '确定' }).click()
const feedPanel = panel('投料')
const panelCloses = () => expect.element(feedPanel).not.toBeInTheDocument()
/**
 * Without a quantity, the proposed one is confirmed. It waits until the panel closes, so tests
 * that expect a refusal fill the field and tap by themselves.
 */
async function feed(quantity?: string) {
  await expect.element(feedPanel).toBeVisible()
  if (quantity) await field('投料数量').fill(quantity)
  await tap('确定')
  await panelCloses()
}
/**
 * Pass a quantity only where the edition lets a part be returned; elsewhere the batch goes back as
 * a whole.
 */
async function giveBack(batchNo: string, quantity?: string) {
  await tap(`退料${batchNo}`)
  if (quantity) await field('退料数量').fill(quantity)
  await tap('确定')
  await agree('确定要删除此数据？')
  await expect.element(panel('退料')).not.toBeInTheDocument()
}

/** Expected requests to feed and to return a batch of steel. */
const feedBody = {
  coefficient: 0.05,
  productBatchNo: 'P26120001',
  productCode: 'M-1001',
  productName: '冷轧钢板',
  productSpec: '1.5×1250×2500',
  sourceWarehouse: '原料仓',
  sourceWarehouseCode: 'W101',
  unit: '千克',
  subUnit: '件',
  proBatchNo: '',
  feedingQuantity: 95,
  inputMaterialType: '3',
  inputType: 'processInputMaterial',
  needQuantity: 95,
  orderCode: 'SC2602',
  productionOrderCode: 'SC2602#20',
}
const returnBody = {
  id: expect.any(String),
  coefficient: 0.05,
  productionTaskNo: 'SC2602#20',
  requestedReceiptCount: 95,
  inputType: 'processInputMaterial',
  feedNum: 95,
  batch: 'P26120001',
}
const scanQuery = { qrCode: 'P26120001', code: 'SC2602#20', orderCode: 'SC2602' }
const itemCodeList = ['M-1001', 'M-2001']
const place = { receiptWarehouse: 'W101', receiptWarehouseName: '原料仓' }
const ofLine = { ...place, type: '1', subUnit: '件', unit: '千克', productCode: 'M-1001', itemName: '冷轧钢板' }
/**
 * The 95 kilograms make 95 × 0.05 = 4.75 pieces, which are sent as 5.
 */
const stock = { factoryCode: 'F1', type: '1', auxiliaryQuantity: 5, ingredientsBatch: 'PF-1' }
const ofRecipe = { itemId: expect.stringMatching('item-') as string, lineIsImType: '1' }
/**
 * Spread after feedBody, so its needQuantity replaces the 95 of the plan line with the value that
 * came with the scanned batch.
 */
const recipe = { needQuantity: 0, type: '1', ...ofRecipe }

test.each([
  ['standard', 'kzrme', ['scan', scanQuery], ['confirmAl', feedBody], ['returnAl', returnBody]],
  [
    'standard-m',
    'kzrme',
    ['scanIm', { ...scanQuery, itemCodeList }],
    ['confirmIm', { ...feedBody, ...stock }],
    ['returnIm', { ...returnBody, ...ofLine }],
  ],
  [
    'standard-c',
    'kzrme',
    ['scanPost', { ...scanQuery, itemCodeList }],
    ['confirmAl', { ...feedBody, ...recipe }],
    ['returnAl', { ...returnBody, ...ofRecipe }],
  ],
  [
    'arvelin',
    '_arvelin/kzrcme',
    ['scanPost', { ...scanQuery, itemCodeList }],
    ['confirmAl', { ...feedBody, ...recipe }],
    ['returnAl', { ...returnBody, ...ofRecipe, ...place, productCode: 'M-1001' }],
  ],
  [
    'quondel',
    '_quondel/kzrmme',
    ['scanIm', { ...scanQuery, itemCodeList }],
    ['confirmIm', { ...feedBody, ...stock, orderLine: '10', productionEquip: '' }],
    ['returnIm', { ...returnBody, ...ofLine, subRequestedReceiptCount: 5, pickTaskNo: expect.any(String) }],
  ],
] as const)(
  '%s feeds a batch, takes it back and feeds it again',
  async (account, folder, scanRequest, feedRequest, returnRequest) => {
    await open(account, folder, 'SC2602#20')
    // One code for each of the two taps on the scan button.
    device.codes = ['P26120001', 'P26120001']
    await tap('扫码投料')
    await feed()
    await message('投料成功')
    // Compared before the second feeding, because the lists hold exactly one request only until
    // then.
    expect([sent(scanRequest[0]), sent(feedRequest[0])]).toEqual([[scanRequest[1]], [feedRequest[1]]])
    await giveBack('P26120001')
    expect(sent(returnRequest[0])).toEqual([returnRequest[1]])
    await expect.element(button('退料P26120001')).not.toBeInTheDocument()
    await tap('扫码投料')
    // With 90 of 95 fed, and nothing of the second material, the plan is not reached, which is why
    // the start has to be confirmed.
    await feed('90')
    await tap('确认投料，开工')
    await agree('当前投料未完成，是否开始！')
    await expect
      .poll(() => sent('confirm'))
      .toMatchObject([{ type: 'confirm', detailList: [{ feedingQuantity: 90 }, { feedingQuantity: 0 }] }])
    await expect.element(button('扫码投料')).not.toBeInTheDocument()
  },
)

test('codes scanned while a batch is entered are looked up afterwards, with the quantity that is left', async () => {
  await open('standard-m', 'kzrme', 'SC2602#20', '&batch=P26120001')
  await expect.element(feedPanel).toBeVisible()
  await field('投料数量').fill('94')
  await scan('P26120001', 'P26120009', 'LABEL', 'P26120002')
  await message('完成当前操作后')
  expect(field('投料数量').element()).toHaveProperty('value', '94')
  expect(sent('scanIm')).toHaveLength(1)
  // The quantity that is left depends on the reloaded detail. While this is held, the waiting
  // codes must not be looked up, or they would be proposed with the quantity from before the
  // feeding.
  const release = app.hold('getDetail')
  await tap('确定')
  await pause()
  expect(sent('scanIm')).toHaveLength(1)
  release()
  await message('六角法兰面螺栓')
  await expect.element(field('投料数量')).toHaveValue('380')
  // Closing the panel drops the bolts without feeding them and makes way for the next code, so
  // they are missing from the requests at the end.
  await back()
  await message('冷轧钢板')
  // The plan has 95, of which 94 were fed just now.
  await expect.element(field('投料数量')).toHaveValue('1')
  // More than planned cannot be fed.
  await field('投料数量').fill('1.5')
  await tap('确定')
  await message('投入数量已超出计划用量，不允许投料！')
  await feed('1')
  expect(sent('confirmIm')).toMatchObject([{ productBatchNo: 'P26120001' }, { productBatchNo: 'P26120002' }])
})

test('a batch whose answer was lost is not fed twice', async () => {
  // Without the decimal places of the units, any number of decimals is allowed.
  app.backend.reply('getUnitInfoList', refuse(500, '服务繁忙'))
  await open('standard', 'kzrme', 'SC2602#20')
  await scan('P26120001')
  await expect.element(feedPanel).toBeVisible()
  app.loseOnce('confirmAl')
  await tap('确定')
  await message('网络连接失败')
  await tap('确定')
  await message('上次操作没有收到回复')
  await panelCloses()
  await expect.element(button('退料P26120001')).toBeVisible()
  // The second tap has not sent the batch again, although the first one ended with an error for
  // the user.
  expect(sent('confirmAl')).toHaveLength(1)
})

test('the step cannot be left before the collected batches are fed', async () => {
  await open('quondel', '_quondel/kzrmme', 'SC2602#30')
  await pick(field('投料设备'), /SB-0311/)
  await scan('P26120001')
  // This edition collects batches first, so nothing is sent yet, but the 80 already reduce what is
  // proposed for the next batch.
  await feed('80')
  await scan('P26120002')
  // The plan asks for 90.
  await expect.element(field('投料数量')).toHaveValue('10')
  // Also more than the plan of 90, but that rule applies only if the process fixes the quantity.
  // The refusal comes from the last entry rule, which compares with what is left of the scanned
  // batch.
  await field('投料数量').fill('500')
  await tap('确定')
  await message('投料数量超过所扫批次内数量')
  await feed('4')
  await tab('2 生产').click()
  await message('有未投料数据，请先确认')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  // The user corrects the device.
  await pick(field('投料设备'), /SB-0302/)

  // The request takes effect, but its answer is lost.
  app.loseOnce('confirmImList')
  await tap('确认投料（2批）')
  await message('网络连接失败')
  await tap('确认投料（2批）')
  await expect.element(button('退料P26120002')).toBeVisible()
  await expect.element(button(/批）/)).not.toBeInTheDocument()
  const entry = {
    ...feedBody,
    ...stock,
    productionOrderCode: 'SC2602#30',
    needQuantity: 90,
    orderLine: '10',
    productionEquip: '数控车床',
    id: '',
  }
  // One request despite two taps, with the device that was picked last in both entries. The pieces
  // are 80 × 0.05 = 4, and 4 × 0.05 = 0.2, which becomes 0.
  expect(sent('confirmImList')).toEqual([
    [
      { ...entry, feedingQuantity: 80, auxiliaryQuantity: 4, subFeedingQuantity: 4 },
      { ...entry, productBatchNo: 'P26120002', feedingQuantity: 4, auxiliaryQuantity: 0, subFeedingQuantity: 0 },
    ],
  ])

  // A batch that is scanned during a request is kept for the next one.
  await scan('P26120009')
  await feed('5')
  const release = app.hold('confirmImList')
  await tap('确认投料（1批）')
  await scan('P26120010')
  await feed('6')
  release()
  await tap('确认投料（1批）')
  await expect.element(button('退料P26120010')).toBeVisible()
  // The first request, with the two batches from above, is skipped. The 6 were collected while the
  // 5 were on their way, and must neither join that request nor vanish with its answer.
  expect(sent('confirmImList').slice(1)).toMatchObject([[{ feedingQuantity: 5 }], [{ feedingQuantity: 6 }]])

  // Of the 80 fed, 20 go back, which are 20 × 0.05 = 1 piece, and 60 stay. The request still names
  // the full 80 as feedNum.
  await giveBack('P26120001', '20')
  expect(sent('returnIm')).toMatchObject([{ requestedReceiptCount: 20, subRequestedReceiptCount: 1, feedNum: 80 }])
  await message('投入数量：60 千克')
  await tab('2 生产').click()
  await expect.element(button('扫码投料')).not.toBeInTheDocument()
})

test('collected batches stay until they are fed, whatever others feed in the meantime', async () => {
  await open('quondel', '_quondel/kzrmme', 'SC2602#30')
  // While the lookup is held, the batch is not collected yet, but leaving the step would already
  // lose it.
  const release = app.hold('scanIm')
  await scan('P26120001')
  await tab('2 生产').click()
  await message('正在查询刚才扫描的批次，请稍候')
  release()
  await feed('80')
  const feedBeside = (productBatchNo: string) =>
    callAsColleague(app, 'me/kzrMeInputMaterial/confirmIm', {
      productionOrderCode: 'SC2602#30',
      productBatchNo,
      inputType: 'processInputMaterial',
      feedingQuantity: 5,
    })
  await feedBeside('P26120009')
  app.backend.reply('confirmImList', refuse(400, '批次已锁定'))
  await tap('确认投料（1批）')
  await message('批次已锁定')
  await expect.element(button('退料P26120009')).toBeVisible()
  app.backend.reply('confirmImList', lostAnswer)
  await tap('确认投料（1批）')
  await message('网络连接失败')
  // A feeding by a colleague appears between the lost answer and the next attempt. It has another
  // batch number, so it must not pass for the collected batch.
  await feedBeside('P26120010')
  await tap('确认投料（1批）')
  await message('上次操作没有收到回复，请核对后再投料')
  await expect.element(button('退料P26120010')).toBeVisible()
  await expect.element(button('删除P26120001')).toBeVisible()
  // The third tap only reports the open outcome. Sending again is left to the user, who has to
  // compare the list first.
  expect(sent('confirmImList')).toHaveLength(2)
})

test('a task that only records shows its fed and its collected batches', async () => {
  const batch = { id: '7', productCode: 'M-1001', productName: '冷轧钢板', productBatchNo: 'P7', feedingQuantity: 12 }
  app.backend.reply('kzrMeInputMaterial/getDetail', { orderFlag: 1, inputType: '', detailList: [batch] })
  await open('quondel', '_quondel/kzrmme', 'SC2602#30')
  await expect.element(button('退料P7')).toBeVisible()
  await scan('P26120001')
  await feed('80')
  // A collected batch is deleted and a fed one returned, so the label of the button tells the two
  // apart.
  await tap('删除P26120001')
  await agree('确定要删除此数据？')
  await expect.element(button('删除P26120001')).not.toBeInTheDocument()
  await tap('确认投料，开工')
  await expect
    .poll(() => sent('confirm'))
    .toMatchObject([{ productionOrderCode: 'SC2602#30', inputMaterialTypeName: '仅记录', detailList: [batch] }])
})

test('a task is released before it is locked again', async () => {
  await open('bremoth', '_bremoth/kzrmme', 'SC2602#30')
  const release = app.hold('unLook')
  const before = sent('getDetail').length
  await tab('2 生产').click()
  await expect.element(button('扫码投料')).not.toBeInTheDocument()
  await tab('1 投料').click()
  await pause()
  // Leaving the step releases the task through unLook. The detail may be loaded again only after
  // this, or the late release would undo the new lock.
  expect(sent('getDetail')).toHaveLength(before)
  release()
  await expect.poll(() => sent('getDetail').length).toBe(before + 1)
})

test('the camera stays closed if the user leaves the step before its data has loaded', async () => {
  const release = app.hold('getUnitInfoList')
  await open('bremoth', '_bremoth/kzrmme', 'SC2602#30')
  device.codes = ['P26120001']
  await tap('扫码投料')
  await tab('2 生产').click()
  release()
  await pause()
  // The code is still waiting in the fake device, so the camera has not read it after the data
  // arrived.
  expect(device.codes).toHaveLength(1)
})

test('labels are printed for the batches that are ticked', async () => {
  await open('bremoth', '_bremoth/kzrmme', 'SC2601#30')
  await tap('打印领料标签')
  await message('请选择打印数据')
  await choice('P26110001').click()
  await tap('打印领料标签')
  await expect.element(panel('领料标签')).toBeVisible()
  // Searched among the recorded calls, because `sent` covers only the paths of kzrMeInputMaterial.
  const printed = app.backend.calls.find(({ path }) => path.endsWith('kzrMePrinter/printInputMaterial'))
  expect(printed?.query).toMatchObject({ batch: 'P26110001', templateCode: 'LL-60', pickTaskNo: expect.stringMatching(/^LL/) })
})

test('arvelin reads labels that are records, binds a device, and feeds one numbered batch', async () => {
  // Set before the page opens, since the batch in the address is looked up on loading.
  app.failOnce('scanPost')
  await open('arvelin', '_arvelin/kzrcme', 'SC2602#20', '&batch=P26120001')
  await message('服务繁忙')
  // The batch that led to the task is still in the field.
  await expect.element(field('批次码')).toHaveValue('P26120001')
  await tap('投料')
  await expect.element(feedPanel).toBeVisible()
  await expect.element(field('批次码')).toHaveValue('')
  await back()
  await panelCloses()
  await field('生产设备').fill('SB-0301')
  await tap('绑定')
  await message('绑定成功')
  await expect.element(button('解绑')).toBeVisible()
  await scan('{"materialNo":"M-1001"}')
  await message('未找到物料，请确认批次码！')
  // The label starts with a byte order mark, which JSON.parse does not accept, so it has to be
  // removed before the record can be read.
  await scan('\uFEFF{"batchNo":"P26120001"}')
  await feed()
  await field('批次码').fill('P26120002')
  await tap('投料')
  await message('投料批号+序号的，只能投一个批次')
  await expect.element(field('批次码')).toHaveValue('P26120002')
  // Neither the label without a batch number nor P26120002, scanned after a batch was fed, has led
  // to a lookup.
  expect(sent('scanPost')).toMatchObject([{ qrCode: 'P26120001' }, { qrCode: 'P26120001' }])
  const task = { processCode: 'P20', productionOrderCode: 'SC2602#20' }
  expect([sent('showScan'), sent('getResult')]).toEqual([[task], [{ ...task, itemCode: 'SB-0301' }]])
})
