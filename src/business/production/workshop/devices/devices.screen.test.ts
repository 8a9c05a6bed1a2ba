/*
 * Checks in a browser how moulds are mounted and taken off and how devices go on and off line
 * while a task is reported, in two editions. What the cards show is compared with the recorded
 * requests, so a double click, a lost answer or a late reply would appear as a wrong count or an
 * outdated card.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, message, panel, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const openMoulds = async (edition: 'vantrel' | 'lumbrisk') => {
  await app.open(`/pages/${edition}/kzrime/production-report/handle-task?code=SC2601%2330`, edition)
  await page.getByRole('tab', { name: '模具' }).click()
}
/**
 * Searches are limited to the panel, because the device cards also have a button named 上模.
 */
const choice = panel('选择模具')
const cardOf = (name: string) => page.getByRole('article').filter({ hasText: name })

test('a mould is searched by its label, mounted once on the device it was chosen for, and taken off again', async () => {
  await openMoulds('lumbrisk')
  await cardOf('SB-0302').getByRole('button', { name: '上模' }).click()
  await expect.element(choice.getByText('SN号: MJ-001')).toBeVisible()
  // The answer for the first label is held until the second mould is shown. Arriving late, it must
  // not replace the newer result.
  const giveFirst = app.hold('getOffLineMouldList', 'MJ-003')
  await scan('MJ-003', 'MJ-004')
  await expect.element(choice.getByText('SN号: MJ-004')).toBeVisible()
  giveFirst()
  await expect.element(choice.getByText('SN号: MJ-003')).not.toBeInTheDocument()
  // Starting point for the counts below: mounting the mould reloads the devices once, and the lost
  // answer to taking it off reloads them a second time.
  const before = app.backend.sent('queryDeviceInfo').length
  await choice.getByRole('button', { name: '上模' }).dblClick()
  await expect.element(cardOf('SB-0302').getByText('校直模·MJ-004')).toBeVisible()
  await expect.element(choice).not.toBeInTheDocument()
  // The report reloads the cavities of the mould.
  await expect.poll(() => app.backend.sent('queryDeviceInfo').length).toBe(before + 1)
  const [sent, ...more] = app.backend.sent('batchOnlineMould') as { devicePkId: string }[]
  expect(more).toEqual([])
  // `devicePkId` is compared with itself, so the test needs no fixed value: the request and its
  // mould entry must name the same device.
  expect(sent).toMatchObject({ mouldInfoVOList: [{ mouldNo: 'MJ-004', cavityQty: 4, devicePkId: sent.devicePkId }] })

  const takeOff = cardOf('SB-0302').getByRole('button', { name: '下模' })
  await takeOff.click()
  await message('确定下模:校直模【MC3】吗?')
  await tap('取消')
  expect(app.backend.sent('batchOffLineMould')).toEqual([])
  // The answer is lost: the list shows that the request has worked, and nothing is sent again.
  app.loseOnce('batchOffLineMould')
  await takeOff.click()
  await tap('确定')
  await message('网络连接失败，请检查网络')
  await expect.poll(() => app.backend.sent('queryDeviceInfo').length).toBe(before + 2)
  await takeOff.click()
  await tap('确定')
  await message(/^上次操作没有收到回复/)
  await expect.element(takeOff).not.toBeInTheDocument()
  expect(app.backend.sent('batchOffLineMould')).toHaveLength(1)
})

test('vantrel shows all free moulds, and the panel stays open if a mould is refused', async () => {
  // Both replies are set before the page is opened, so that its first requests already get them.
  // The mould has no serial number, which the panel shows as `--`.
  app.backend.reply('getOffLineMouldList', [{ moldCode: 'M1', moldName: '冲孔模' }])
  app.backend.reply('getDeviceListByTaskId', [{ id: 7, deviceId: 'D7', deviceName: '冲床' }])
  await openMoulds('vantrel')
  await tap('上模')
  await expect.element(choice.getByText('SN号: --')).toBeVisible()
  await expect.element(choice.getByRole('searchbox')).not.toBeInTheDocument()
  app.failOnce('batchOnlineMould')
  await choice.getByRole('button', { name: '上模' }).click()
  await message('服务繁忙')
  // The refused mould is still listed, so the user can try again without reopening the panel.
  await expect.element(choice.getByText('冲孔模')).toBeVisible()
})

test('devices go off line one by one or all together, and on line by their label', async () => {
  await app.open('/pages/vantrel/kzrime/production-report/index', 'vantrel')
  await page.getByRole('tab', { name: '报工设备' }).click()
  // The tab is found by the fixed part of its name, while the expected text includes the number of
  // devices.
  const count = (text: string) => expect.element(page.getByRole('tab', { name: '报工设备' })).toHaveTextContent(text)
  await count('报工设备(3)')
  await cardOf('SB-0302').getByRole('button', { name: '下机' }).click()
  await tap('确定')
  await count('报工设备(2)')
  await tap('一键下机')
  await message('确定将全部2台设备下机吗？')
  await tap('确定')
  await count('报工设备(0)')
  // A single device and all devices use the same request, which takes a list: first 1 entry, then
  // the remaining 2.
  expect((app.backend.sent('batchOffLineDevice') as string[][]).map(({ length }) => length)).toEqual([1, 2])
  await tap('一键下机')
  await message('暂无可下机的设备')

  device.codes = ['SB-0302']
  await tap('扫码上机')
  await count('报工设备(1)')
  // Further codes are scanned while the first request is still running.
  const answer = app.hold('onlineDevice', 'SB-0301')
  await scan('SB-0301', 'SB-0311')
  answer()
  // The one device already on line and the two scanned ones make 3, so the code scanned during the
  // held request was not lost.
  await count('报工设备(3)')
  await expect.element(button('扫码上机')).toBeEnabled()
})
