/*
 * Checks the monitoring pages: finding a machine by filter and label, and the detail page when one
 * of its requests fails. States and base data load independently, whereas the efficiency needs an
 * id from the base data.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { field, message, panel, pick, scan, tap } from '@/testing/phone'

const app = useApp()
const lastQuery = () => app.backend.sent('device-monitor-info/app-device').at(-1)

test('machines are found by their label and by their state', async () => {
  await app.open('/pages/lumbrisk/kzriem/equipmentMonitor/index', 'lumbrisk')
  await expect.poll(lastQuery).toMatchObject({ currentPage: '1', pageNo: '1', pageSize: '20' })
  await tap('筛选')
  await pick(field('运行状态'), '故障')
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  await scan('SB-0331')
  // The scan keeps the selected state, and its code is sent under both `keyword` and `keywords`.
  await expect.poll(lastQuery).toMatchObject({ status: '3', keyword: 'SB-0331', keywords: 'SB-0331' })
  await page.getByText('外圆磨床').click()
  await page.getByRole('tab', { name: '报警信息' }).click()
  await message('液压站压力低于下限 3.5 MPa')
})

test('a machine shows its states even if its base data failed to load, and the efficiency once they are loaded', async () => {
  // Only the first request for the base data fails, so the retry below gets the reply set in the
  // next line.
  app.failOnce('device-monitor-info/device/7')
  app.backend.reply('device-monitor-info/device/{id}', { id: 7, deviceName: '冲床', status: 1, iotDeviceId: 70 })
  // The times are a text and a number, two hours apart (7,200,000 ms), and both forms have to be
  // accepted.
  const slice = { name: '运行', value: [0, '1709600400000', 1709607600000] }
  app.backend.reply('device-monitor-info/device-status', [slice])
  app.backend.reply('device-monitor-info/device-oee', [{ pointData: '08:00', oeeData: '0.5' }])
  await app.open('/pages/vantrel/kzriem/equipmentMonitor/detail?type=view&id=7&datasource=iot&status=1', 'vantrel')
  await expect.element(page.getByRole('img', { name: '运行状态时间轴' })).toBeVisible()
  await tap('重试')
  await message('冲床')
  await expect.element(page.getByRole('img', { name: 'OEE' })).toHaveTextContent('50%')
  // `pointId` is the `iotDeviceId` 70 from the base data, so this request can only follow the
  // successful retry, and it is sent once.
  expect(app.backend.sent('device-monitor-info/device-oee')).toEqual([{ id: '7', pointId: '70', deviceId: '7' }])
})
