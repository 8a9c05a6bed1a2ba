/*
 * Checks the requests that the inventory service sends, using a stub of `fetch` that records each
 * call and answers with code 200. The recorded list is compared as a whole, so an extra, missing
 * or reordered call fails the test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { readScan } from '@/utils/readScan'
import { createInventoryService } from './index'

afterEach(() => void vi.unstubAllGlobals())

test('calls with an id in the path, a default body or a default code', async () => {
  const requests: unknown[] = []
  vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit) => {
    // Cuts everything up to the base path, so the expected paths don't depend on the host.
    requests.push([method, address.replace(/.*\/api\/kzrim\//, ''), body])
    return new Response('{"code":200}')
  })
  const service = createInventoryService('/api/kzrim/')
  await service.cancelStockInWork({ id: 7 })
  await service.getItemInfoPage()
  await service.getStrategySetByCode()
  expect(requests).toEqual([
    ['POST', 'stock-in/cancelStockInWork/7', undefined],
    ['POST', 'basic/getItemInfoPage', '{}'],
    ['GET', 'strategySet/queryOneByCode/batchFifo', undefined],
  ])
})

test('the record of a business code is looked up at the address of its type', async () => {
  const requests: unknown[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    requests.push([address.replace(/.*\/gw/, ''), body])
    // The current request is already recorded, so length 1 means the first call, which gets the
    // address that the second one must use.
    const data = requests.length === 1 ? '/mc/arrival/byCode' : { arrivalNo: 'DH1' }
    return new Response(JSON.stringify({ code: 200, data }))
  })
  const scan = readScan('MC01|arrivalNo|DH1|materialNo')
  const service = createInventoryService('/iwms/iim/web/', 'gatewayApi')
  // A scan of another kind yields `false` here and fails the comparison.
  expect(scan.kind === 'function' && (await service.businessRecord(scan))).toEqual({ arrivalNo: 'DH1' })
  expect(requests).toEqual([
    ['/iwms/iim/web/barCode/MC01', undefined],
    ['/mc/arrival/byCode', '{"arrivalNo":"DH1"}'],
  ])
})
