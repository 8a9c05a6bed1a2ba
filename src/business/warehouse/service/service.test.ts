import { afterEach, expect, test, vi } from 'vitest'
import { readScan } from '@/utils/readScan'
import { createInventoryService } from './index'

afterEach(() => void vi.unstubAllGlobals())

test('calls that are not like the others', async () => {
  const sent: unknown[] = []
  vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit) => {
    sent.push([method, address.replace(/.*\/api\/kzrim\//, ''), body])
    return new Response('{"code":200}')
  })
  const service = createInventoryService('/api/kzrim/')
  await service.cancelStockInWork({ id: 7 })
  await service.getItemInfoPage()
  await service.getStrategySetByCode()
  expect(sent).toEqual([
    ['POST', 'stock-in/cancelStockInWork/7', undefined],
    ['POST', 'basic/getItemInfoPage', '{}'],
    ['GET', 'strategySet/queryOneByCode/batchFifo', undefined],
  ])
})

test('a scanned business code leads to its record in two steps', async () => {
  const sent: unknown[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    sent.push([address.replace(/.*\/gw/, ''), body])
    const data = sent.length === 1 ? '/mc/arrival/byCode' : { arrivalNo: 'DH1' }
    return new Response(JSON.stringify({ code: 200, data }))
  })
  const scan = readScan('MC01|arrivalNo|DH1|materialNo')
  const service = createInventoryService('/iwms/iim/web/', 'gatewayApi')
  expect(scan.kind === 'function' && (await service.businessRecord(scan))).toEqual({ arrivalNo: 'DH1' })
  expect(sent).toEqual([
    ['/iwms/iim/web/barCode/MC01', undefined],
    ['/mc/arrival/byCode', '{"arrivalNo":"DH1"}'],
  ])
})
