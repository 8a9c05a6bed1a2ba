/*
 * Plays through saving and submitting of warehouse forms against a fake backend that loses or
 * refuses responses. The tests enter a quantity, tap the buttons, and then compare the requests
 * that were sent with the questions that the user saw. What they pin down is when a repeated
 * request needs a confirmation: after a submission without a response, but not after a draft
 * without one.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { field, message, scan, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { takeDocument } from '@/testing/warehouse'
import type { StockInWorkRequest } from './service'

const app = useApp()
const device = useFakeHost()
const mayBeBooked = '上次提交没有收到回复，可能已经生效。请先核对，确定再次提交吗？'

async function openFrom(list: string, row: string, account?: Account) {
  await app.open(list, account)
  await page.getByText(row).first().click()
}
/** Scans a material or a batch, and selects a document that requires it and a place. */
async function openScanned(address: string, account: Account, code: string, open: string) {
  // The order matters: the material must be found before a document can be taken, and the filled
  // field shows that the document has arrived. Only then is the place scanned.
  await app.open(address, account)
  await scan(code)
  await message(/伺服电机|输送线支架|变频控制柜/)
  await takeDocument()
  await expect.element(field(open)).not.toHaveValue('')
  await scan('W102&1')
  await expect.element(field('仓库/库区/库位')).toHaveValue('成品仓')
}

// Each case has a name, the steps up to a filled form, the service call that its buttons send, and
// the text of the submit button where it is not the default.
test.each<[string, enter: () => Promise<unknown>, call: string, submit?: string]>([
  [
    'goods of a document that leave',
    async () => {
      await openFrom('/pages/kzrim/shipment/index', 'XS26121022')
      await field('本次出库数量').fill('1')
      await field('本次出库数量', 1).fill('1')
    },
    'stock-out/stock-out-work',
  ],
  [
    'a scanned material that leaves',
    async () => {
      await openScanned('/pages/_pelmora/kzrfim/scanOut/index', 'pelmora', 'M-3002', '待出库数量')
      await field('本次出库数量').fill('1')
    },
    'stock-out/stock-out-work',
  ],
  [
    'a scanned batch that leaves',
    async () => {
      await openScanned('/pages/_bremoth/kzrmim/scanOut/index', 'bremoth', 'P26120017', '批次数量1')
      await field('批次数量1').fill('1')
    },
    'stock-out/stock-out-work',
  ],
  [
    'goods of a document that come in',
    async () => {
      await openFrom('/pages/kzrim/purchase/index', '宝山钢材贸易有限公司')
      await field('本次入库数量').fill('1')
    },
    'stock-in/create-stock-in-work',
  ],
  [
    'a scanned material that comes in',
    async () => {
      await openScanned('/pages/_pelmora/kzrfim/scanIn/index', 'pelmora', 'M-2003', '已入库数量/申请入库数量')
      await field('本次入库数量').fill('1')
    },
    'stock-in/create-stock-in-work',
  ],
  [
    'a receipt that is written by hand',
    async () => {
      await openFrom('/pages/lumbrisk/kzriim/otherInStock/index', '修改', 'lumbrisk')
      // Set before the tap, because the tap starts the scan that reads this code.
      device.codes = ['W101&1']
      await tap('扫描库位')
      await field('入库数量').fill('1')
    },
    'stock-in/update-stock-in',
    '提交',
  ],
  [
    'a stock move',
    async () => {
      await openFrom('/pages/kzrim/stockMove/index', 'YD26121022')
      await field('移动数量').fill('1')
    },
    'stock-move/update-stock-move',
    '提交',
  ],
])(
  'a draft is saved again without a question, but submitting after a lost response asks for confirmation: %s',
  async (_, enter, call, submit = '保存并提交') => {
    await enter()
    // Stays in force for the whole test, so no request of this call gets a response.
    app.backend.reply(call, lostAnswer)
    // Each tap must send exactly one more request, which shows that no question held it back. The
    // third tap is the first submission: the two lost drafts before it do not count as possible
    // bookings. The fourth shows that a draft still goes through after a lost submission.
    for (const [at, name] of ['保存', '保存', submit, '保存'].entries()) {
      await tap(name)
      await expect.poll(() => app.backend.sent(call)).toHaveLength(at + 1)
    }
    // The second submission is the one that must ask, since the first may have taken effect.
    await tap(submit)
    await message(mayBeBooked)
  },
)

test('after the user has confirmed a question of the service, goods are booked even if only a draft was to be saved', async () => {
  await openFrom('/pages/kzrim/purchase/index', '宝山钢材贸易有限公司')
  await field('本次入库数量').fill('1')
  const call = 'stock-in/create-stock-in-work'
  const doubt = '成品仓正在盘点，是否继续入库？'
  // The request without `canEditFlag` is refused with the question. The one that follows the
  // user's consent carries the flag, and its response is lost.
  app.backend.reply(call, ({ body }: { body: StockInWorkRequest }) => (body.canEditFlag ? lostAnswer : refuse(200, doubt)))
  // In the first round only the service asks. In the second, the confirmed request of the first
  // may already have booked the goods, so the question about a lost submission follows.
  for (const asks of [[doubt], [doubt, mayBeBooked]]) {
    await tap('保存')
    for (const text of asks) {
      await message(text)
      await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    }
    await message('网络连接失败，请检查网络')
  }
  // Two requests for each round: the extra question of the second round sends nothing by itself.
  expect(app.backend.sent(call)).toMatchObject([
    { operationType: 'draft' },
    { operationType: 'confirmed' },
    { operationType: 'draft' },
    { operationType: 'confirmed' },
  ])
})

test('a draft that was stored without a response does not count as a change by a colleague, even if its lines have new ids', async () => {
  const call = 'stock-move/update-stock-move'
  await openFrom('/pages/kzrim/stockMove/index', 'YD26121022')
  await field('移动数量').fill('1')
  // Only the first response is lost, so the second save meets a document that the first has
  // already stored.
  app.loseOnce(call)
  await tap('保存')
  await message('网络连接失败，请检查网络')
  await tap('保存')
  await expect.poll(() => app.backend.sent(call)).toHaveLength(2)
})
