/*
 * Plays through putting a mould on and taking it off on the step page, with a fake device for the
 * scans and a fake backend that records the requests. The first test goes by labels, the second by
 * a mould assigned to the task. Both compare what the user sees with the requests sent, so a
 * doubled or wrongly allowed mounting shows up.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, message, scan, tap } from '@/testing/phone'
import { production } from '../service'

const app = useApp()
const device = useFakeHost()
const open = () => app.open('/pages/_quondel/kzrmme/productionReport/productionStep?code=SC2601%2310', 'quondel')
/** Opens a step in which scanned codes are moulds. */
async function produce() {
  const tab = page.getByRole('tab', { name: '2 生产' })
  await tab.click()
  await expect.element(tab).toHaveAttribute('aria-selected', 'true')
}
const mountRequests = () => app.backend.sent('upperMold')

test('a mould is put on by its label if it fits, and taken off again', async () => {
  await open()
  await expect.element(button('下模')).toBeDisabled()
  // A mould for another product, and an incomplete number.
  for (const code of ['MJ-009', 'MJ-00']) {
    // Queued for the camera scan that 上模 starts. "MJ-00" is the beginning of "MJ-003", so a search
    // by beginning may list that mould, but it must not be mounted.
    device.codes.push(code)
    await tap('上模')
    await message('SN号没有绑定产品或与产品不匹配')
  }
  expect(mountRequests()).toEqual([])

  await produce()
  // While this search is held, the first scan stays busy and the second one is refused. Without
  // the hold, the first could finish too early.
  const answer = app.hold('queryMould')
  await scan('MJ-003', 'MJ-004')
  await message('正在上模，请稍后再扫')
  answer()
  await message('模具 MJ-003')
  expect(mountRequests()).toMatchObject([{ moldId: '3', moldNo: 'MJ-003' }])
  await expect.element(button('上模')).toBeDisabled()
  await button('下模').dblClick()
  await message('模具 --')
  expect(app.backend.sent('unloadMold')).toMatchObject([{ moldNo: 'MJ-003' }])
})

test('the mould that was chosen for the task needs no scan, and no other takes its place', async () => {
  await open()
  await production.dispatch({ productionOrderCode: 'SC2601#10', modeNo: 'MJ-002' })
  await open()
  await produce()
  await scan('MJ-003')
  await message('该任务单已选模具, SN号MJ-002')
  app.loseOnce('upperMold')
  await tap('上模')
  await message('网络连接失败，请检查网络')
  await tap('上模')
  await message('模具 MJ-002')
  // Two taps, but one request: the first arrived and just its answer was lost.
  expect(mountRequests()).toHaveLength(1)
})
