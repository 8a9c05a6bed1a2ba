/*
 * Opens the scan test page with a fake device, and checks that a scanned text, Chinese characters
 * included, appears in an alert.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { message } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()

test('the scan test shows each code', async () => {
  await app.open('/pages/print/scan')
  await message('扫描测试: 点击扫描键')
  device.scan('物料 M-1')
  await expect.element(page.getByRole('alert')).toHaveTextContent('物料 M-1')
})
