/*
 * Runs the order progress page in a browser against a mocked backend. The first test passes an
 * order in the address and follows its figures from the first load through a pull-down. The second
 * mixes scans with typed searches and holds some answers back, so that they arrive after a newer
 * request and have to be ignored.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { writeAddress } from '@/kit/pages/address'
import { useApp } from '@/testing/app'
import { button, message, pause, pullDown, scan, tap } from '@/testing/phone'
import type { ProgressStep } from '../records'

const app = useApp()
const address = '/pages/vqlwr/orderProgress/orderProgress'
const search = () => page.getByPlaceholder('请输入工单编号')
const progress = 'summary'

async function searchFor(part: string) {
  await search().fill(part)
  await userEvent.keyboard('{Enter}')
}

test('the order of the previous page is reloaded with its steps, which show their stations and workers', async () => {
  // The number contains characters with a meaning in addresses, so it only arrives intact if it is
  // encoded when written and decoded when read.
  const orderCode = 'A/1?b=2&c#3 %'
  const steps: ProgressStep[] = [
    {
      id: 1,
      code: 'A',
      name: '焊接',
      confirmNumber: '12.500000',
      stationRecords: [
        { stationCode: 'S1', operateRecords: null },
        { stationCode: 'S2', stationName: '焊接台', operateRecords: [{ operatorAccount: 'w1', operateNumber: '12.500000' }] },
      ],
    },
    { id: 2, code: 'B', name: '喷漆', confirmNumber: null, stationRecords: [] },
  ]
  // The slash in the id has to reach the service as %2F, or the path would get an extra segment.
  app.backend.reply('infoBySn', { id: 'o/1', orderCode, produceNumber: 50 })
  app.backend.reply(progress, steps)
  await app.open(writeAddress(address, { order: orderCode }))
  await expect.element(button(/^焊接/)).toHaveTextContent('12.5 / 50')
  await expect.element(button(/^喷漆/)).toBeDisabled()
  await tap(/^焊接/)
  await message('焊接台')
  await message('合格 12.5')
  await expect.element(search()).not.toBeInTheDocument()

  // Changes the array already given to `reply`, so the reload receives 3 without another mock.
  steps[1].confirmNumber = 3
  await pullDown()
  await expect.element(button(/^喷漆/)).toHaveTextContent('3 / 50')
  // The reload looks up the order again too, not just its steps.
  expect(app.backend.sent('infoBySn')).toEqual([{ sn: orderCode }, { sn: orderCode }])
  expect(app.backend.calls.at(-1)!.path).toContain('/WorkOrders/o%2F1/summary')
})

test('an order is scanned, or found by a part of its number; the latest request counts', async () => {
  await app.open(address)
  await scan('KH-26/07#A&B')
  await expect.element(button(/^总装/)).toHaveTextContent('0 / 90')
  await searchFor('NONE')
  await message('没有相关单号！')
  await expect.element(button(/^总装/)).not.toBeInTheDocument()

  await searchFor('BG')
  await tap('取消')
  await message('请扫描或输入工单编号')
  await searchFor('2612003')
  await tap('确定')
  await expect.element(button(/^包装/)).toHaveTextContent('/ 150')
  await expect.element(search()).toHaveValue('BG2612003')

  // From here, matches and steps stay unanswered while newer scans come in. The last scan is an
  // unknown number, so nothing may be open at the end.
  const releaseSearch = app.hold('infoBySnFuzzy')
  const releaseSteps = app.hold(progress)
  await searchFor('26')
  await scan('BG2612004')
  await message('BG2612004')
  await scan('BG2612005', 'UNKNOWN')
  await message('无此单号信息！')
  releaseSteps()
  releaseSearch()
  await pause()
  // The late answers must open neither the pick dialog of the search for '26' nor the steps of an
  // order scanned before the unknown one.
  expect(button('确定').query()).toBeNull()
  expect(button(/^车削/).query()).toBeNull()

  await searchFor('BG')
  await expect.element(button('确定')).toBeVisible()
  // A scan while the pick dialog is open takes precedence: the dialog closes and the scanned order
  // appears.
  await scan('BG2612001')
  await expect.element(button(/^总装/)).toHaveTextContent('20 / 60')
  await expect.element(button('确定')).not.toBeInTheDocument()
})
