/*
 * Checks when the back key asks before input is lost, on the delivery pages and on the pages that
 * start with a scanned code. Each test goes back once without changes of its own and expects to
 * leave freely, then changes something and expects the warning. Cancelling it must keep the input,
 * which the tests show by confirming or saving afterwards.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { openPage, topPage } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, field, message, scan, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { openDelivery, takeDocument } from '@/testing/warehouse'

const app = useApp()
const device = useFakeHost()
const leaveWarning = '有内容还没有保存，离开后将丢失。'

test('the back key warns about unsaved batches and quantities, but not about proposals', async () => {
  // The service has proposed the batches and the page the quantities.
  await openDelivery(app, 'vantrel/kzriim', 'vantrel')
  // No warning is expected here: the next click needs the list of documents, which a warning would
  // keep out of reach.
  await back()
  await page.getByText('XS26121022').click()
  await tap('手动添加', 1)
  await field('本次出库P26120017').fill('1')
  await back()
  await message(leaveWarning)
  await tap('取消')
  await tap('确定')
  await expect.element(field('本次出库数量', 1)).toHaveValue('1')
  // The confirmed selection now belongs to the document, which is still unsaved, so the document
  // has to warn in its turn.
  await back()
  await message(leaveWarning)
  await tap('取消')
  await tap('保存')
  await message('操作成功')
  await back()
  // Checked before the warning, because the warning is also absent as long as the back key has not
  // taken effect.
  await expect.element(button('保存')).not.toBeInTheDocument()
  await expect.element(page.getByText(leaveWarning)).not.toBeInTheDocument()
})

test('the back key warns about a scanned piece, but not about an unchanged selection of batches and pieces', async () => {
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W102', warehouseName: '成品仓' }
  const pieces = [{ serialNo: 'S1', quantity: 1 }]
  // Text and number are mixed on purpose: '2.000000' and '901' must equal the 2 and 901 of an
  // unchanged selection, or going back would warn.
  const batch = { batchNo: 'B1', shelfModelId: '901', quantity: '2.000000', stockOutWorkSerialCommandList: pieces }
  const line = { id: '1', materialNo: 'M-3001', modelName: '变频控制柜', stockOutQuantity: 9, ...place }
  app.backend.reply('stock-out/query-work-info', {
    stockOutWorkDetailVoList: [{ ...line, stockOutWorkDetailBatchVoList: [batch] }],
  })
  // Gives B1 on the shelves 901 and 902, and B2 on 903.
  const stock = [901, 902, 903].map((shelfModelId, at) => ({
    id: `${at}`,
    batchNo: at < 2 ? 'B1' : 'B2',
    shelfModelId,
    availableQuantity: 5,
  }))
  app.backend.reply('get-batch-nos', stock)
  // The two B1 records differ only in their ids, so this answer fits neither of them alone.
  // `scannedBatch` then leaves it unused, and the scanned batch is sent without A-01.
  app.backend.reply('query-available-quantity-by-batch-no', { ...place, shelfCode: 'A-01', availableQuantity: 5 })
  app.backend.reply('get-serial-nos', [...pieces, { serialNo: 'S2', quantity: 1 }])
  await openDelivery(app)
  await tap('手动添加')
  await expect.element(field('本次出库B1')).toHaveValue('2')
  await tap('确定')
  await tap('关联序列号（1）')
  await tap('确定')
  // Waits until the pieces are taken over, so that the back key acts on the document and not on
  // the selection.
  await expect.element(button('关联序列号（1）')).toBeVisible()
  await back()
  await page.getByText('XS26121022').click()

  await tap('关联序列号（1）')
  await message('序列号合计：1')
  await scan('{"serialNo":"S2"}')
  await message('序列号合计：2')
  await back()
  await message(leaveWarning)
  await tap('取消')
  await tap('确定')
  // Adding another batch keeps the pieces, and the stock record on the label decides between two shelves.
  await tap('手动添加')
  await field('本次出库B2').fill('1')
  await tap('确定')
  await expect.element(button('关联序列号（2）')).toBeVisible()
  device.codes = ['{"batchNo":"B1","shelfModelId":"902"}']
  await tap('扫码添加')
  await field('本次出库').fill('3')
  await tap('确定')
  await tap('保存')
  // The total is 2 + 1 + 3 = 6. The scanned 902 is added as an entry of its own, although 901 has
  // the same batch number.
  await expect
    .poll(() => app.backend.sent('stock-out/stock-out-work'))
    .toMatchObject([
      {
        stockOutWorkDetailCommandList: [
          {
            currentQuantity: 6,
            stockOutWorkBatchCommandList: [
              { shelfModelId: 901, quantity: 2, stockOutWorkSerialCommandList: [{ serialNo: 'S2' }] },
              { shelfModelId: 903, quantity: 1 },
              { shelfModelId: 902, quantity: '3', shelfCode: '' },
            ],
          },
        ],
      },
    ])
})

test.each<[folder: string, Account, code: string, quantity: string, variant?: 'with its document']>([
  ['kzrim', 'standard', 'M-3001', '本次出库数量'],
  ['_bremoth/kzrmim', 'bremoth', 'P26120017', '出库数量'],
  ['_quondel/kzrmim', 'quondel', 'P26120001', '出库数量（辅）'],
  ['_quondel/kzrmim', 'quondel', 'P26120009', '出库数量（辅）', 'with its document'],
])('the back key warns about a typed quantity, not about a search, at %s', async (folder, account, code, quantity, variant) => {
  await app.open('/pages/kzrhome/workbench/index', account)
  // Kept for comparison: the top page is this same object again only after the scan page has
  // really been left.
  const workbench = topPage.value!
  async function searchCode() {
    await openPage(workbench, `/pages/${folder}/scanOut/index`)
    await scan(code)
    await message(/变频控制柜|冷轧钢板|六角法兰面螺栓/)
  }
  await searchCode()
  await takeDocument()
  await message(/待出库数量|批次号:/)
  await back()
  // A warning would keep the scan page on top, and the poll would time out.
  await expect.poll(() => topPage.value).toBe(workbench)
  await searchCode()
  if (variant) {
    await takeDocument()
    await message(/批次号:/)
  }
  // Typed only after the batches of the document are shown in the last case, since their total may
  // replace the quantity.
  await field(quantity).fill('1')
  await back()
  await message(leaveWarning)
  await tap('仍要离开')
  await expect.poll(() => topPage.value).toBe(workbench)
})
