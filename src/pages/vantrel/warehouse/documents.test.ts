/*
 * Checks what each warehouse list searches for after a code was scanned. Each row of the table
 * names lists, a way of scanning, a code and the expected query or refusal. The helper takes the
 * label reader from the real list definition and runs it against a stubbed service, so no page is
 * rendered. Rows marked 'both' run once for the scan key and once for the camera.
 */
import { expect, test } from 'vitest'
import type { LiveListEdition } from '@/business/warehouse/live/lists'
import type { LiveService } from '@/business/warehouse/live/service'
import type { BusinessRecord } from '@/business/warehouse/service'
import { liveDocuments } from './documents'

/**
 * Only these two numbers exist, so a list that looks for a different one gets a query without a
 * keyword. They end in 1 and those of the label below in 7, which shows whether a result came from
 * the service or from the label.
 */
const businessRecord: BusinessRecord = { arrivalNo: 'DH1', stockInNo: 'RK1' }
/**
 * Just the lookup of business records is stubbed; a reader that called another method of the
 * service would throw.
 */
const service = { inventory: { businessRecord: async () => businessRecord } } as unknown as LiveService
const screens = liveDocuments(service)

/** Query of a list after a scan. `opens`: the document opens by itself if no other one matches. */
async function queryAfterScan(folder: string, by: 'key' | 'camera', code: string) {
  const { list } = screens[`${folder}_G3/index` as keyof typeof screens].properties as { list: LiveListEdition }
  // Lists that read both kinds of scan alike supply only `read`, which then serves for the key as
  // well.
  const { read, readKey = read } = list.labels(service, {} as never)
  const { refusal, keyWord, fields, canOpenOnlyMatch: opens } = await (by === 'key' ? readKey : read)(code)
  // A refusal replaces the whole query. The round trip through JSON drops undefined fields, and
  // `opens` is added only when true, so its absence in an expected value means that the document
  // must not open by itself.
  return refusal ?? { ...JSON.parse(JSON.stringify({ keyWord, ...fields })), ...(opens && { opens }) }
}

/**
 * Each number has its own letters, so the result tells which field was read: 'DH7' can only come
 * from `arrivalNo`.
 */
const label = JSON.stringify({ stockInNo: 'RK7', batchNo: 'P7', arrivalNo: 'DH7', orderCode: 'WW7', allocationNo: 'DB7' })
/**
 * Starts with a byte order mark, which `JSON.parse` rejects, so the reader has to cope with it
 * before parsing.
 */
const batch = '\uFEFF{"batchNo":"P7"}'
const unknownCode = '不识别此功能二维码'
const unreadable = '条码信息获取失败'
const byLabel = { keyWordScan: 'RK7', opens: true }
const text = { keyWord: 'XS1' }

test.each<[folders: string, by: 'key' | 'camera' | 'both', code: string, sent: object | string]>([
  ['salesReturn otherInStock scrap receive outsource', 'both', label, byLabel],
  ['salesReturn otherInStock scrap receive outsource', 'both', batch, { keyWordScan: 'P7', opens: true }],
  // Repeats the last search.
  ['salesReturn otherInStock scrap receive outsource purchase', 'both', '{"materialNo":"M1"}', { opens: true }],
  ['otherInStock scrap receive outsource', 'both', 'XS1', unknownCode],
  ['salesReturn purchase', 'both', 'XS1', unreadable],
  ['purchase', 'both', label, { keyWord: 'DH7', opens: true }],
  ['purchase salesReturn otherInStock scrap receive outsource', 'camera', 'IM01|id|17', { keyWord: 'RK1', opens: true }],
  ['purchase salesReturn otherInStock scrap receive outsource', 'camera', 'IMMC|id|17', { keyWord: 'DH1', opens: true }],
  ['purchase salesReturn otherInStock scrap receive outsource', 'camera', 'SM01|id|17', unknownCode],
  // The letters can be anywhere in the type.
  ['purchase salesReturn otherInStock scrap receive outsource', 'camera', 'PMC|id|17', { keyWord: 'DH1', opens: true }],
  ['purchase shipment otherStock', 'camera', 'P1|id|17', unknownCode],
  ['otherInStock scrap receive outsource', 'key', 'IM01|id|17', unknownCode],
  ['produce', 'both', label, { keyWord: 'DH7', opens: true }],
  ['produce', 'both', batch, { keyWord: '', opens: true }],
  ['produce', 'both', 'IM01|id|17', { keyWord: 'IM01|id|17', opens: true }],

  ['shipment otherStock piecemealOut purchaseOut outsourceReceive scrapOut', 'both', 'XS1', text],
  ['shipment otherStock piecemealOut purchaseOut scrapOut', 'camera', 'SM01|id|17', unknownCode],
  // The business record has no number of such a document.
  ['shipment otherStock piecemealOut purchaseOut scrapOut', 'camera', 'IM01|id|17', {}],
  ['outsourceReceive', 'camera', 'SM01|id|17', { keyWord: 'SM01|id|17' }],
  ['producePicking', 'both', '{"stockOutApplyNo":"LL7"}', { keyWord: 'LL7', keyWordScan: 'LL7', opens: true }],
  ['outSourceIssue', 'both', label, { keyWord: 'WW7', keyWordScan: 'WW7', opens: true }],
  ['producePicking outSourceIssue', 'both', 'XS1', { keyWord: 'XS1', keyWordScan: 'XS1', opens: true }],
  ['producePicking outSourceIssue allotStockOut', 'both', batch, { opens: true }],
  ['producePicking', 'camera', 'SM01|id|17', { keyWord: 'DH1' }],
  ['allotStockOut', 'both', label, { keyWordScan: 'DB7', opens: true }],
  ['allotStockOut', 'both', 'XS1', { keyWord: 'XS1', opens: true }],
])('on the lists %s (%s) the code %s searches for %o', async (folders, by, code, expected) => {
  // The message names the list and the way, as one row can cover up to twelve combinations.
  for (const folder of folders.split(' '))
    for (const way of by === 'both' ? (['key', 'camera'] as const) : [by])
      expect(await queryAfterScan(folder, way, code), `${folder} ${way}`).toEqual(expected)
})
