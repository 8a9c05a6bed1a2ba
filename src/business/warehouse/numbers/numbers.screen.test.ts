/*
 * Runs the pages for batch and serial numbers in a browser against a fake backend and a fake
 * device. A test opens a page above the workbench, enters or scans codes, and waits for messages
 * before it goes on, since the lookups are asynchronous. Results are checked in the requests sent,
 * in the rows shown or in the answer to the previous page.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { openPage, topPage } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { button, field, message, press, scan, tap } from '@/testing/phone'

const app = useApp()
useFakeHost()
const number = page.getByPlaceholder('请输入/扫码录入')
/**
 * Finds rows by their text alone, so numbers in test data have to begin with P or S.
 */
const rows = () =>
  page
    .getByText(/^[PS][-\w]*$/)
    .elements()
    .map(({ textContent }) => textContent)

/** Result that the page returns to the previous one. */
async function answerOf(event: string, address: string, query: object, account: Parameters<typeof app.open>[1] = 'standard') {
  await app.open('/pages/kzrhome/workbench/index', account)
  // The promise stays pending until the page returns a result. Tests that end earlier do not await
  // it.
  return new Promise(resolve => void openPage(topPage.value!, address, { ...query }, { event, resolve }))
}

test('numbers are entered one after the other, and a partial label in the field is refused', async () => {
  const opt = { id: 'b1', batchNo: 'P1', quantity: 3, materialNo: 'M-2001' }
  void answerOf('serialNum', '/pages/kzrim/serial/serial', { flag: 1, stockInDetailId: '1', opt })
  // The entries build on each other: the cut-off label adds nothing, and the last S1 is a
  // duplicate that stays in the field for the next step.
  for (const [text, expectedText] of [
    ['S1', '序列号合计：1'],
    ['S2', '序列号合计：2'],
    ['{"serialNo":"SN-0', '不能识别此二维码'],
    ['{"serialNo":"SN-0012"}', 'SN-0012'],
    ['S1', '序列号添加重复'],
  ]) {
    await number.fill(text)
    await userEvent.keyboard('{Enter}')
    await message(expectedText)
    await expect.element(number).toHaveFocus()
  }
  app.backend.reply('create-serial-no-stock', refuse(500, '服务忙'))
  // If the number in the input field is already in the list, the list is sent all the same.
  await tap('确定')
  await message('服务忙')
  expect(app.backend.sent('create-serial-no-stock')).toMatchObject([
    [{ serialNo: 'S1' }, { serialNo: 'S2' }, { serialNo: 'SN-0012' }],
  ])
})

test('scanned codes are added in the order of the scans, even if numbers may repeat', async () => {
  // The first request for the permission fails and later ones succeed, so repeated numbers depend
  // on a second attempt.
  let tries = 0
  app.backend.reply('queryOneByCode/batchNoAuth', () => (tries++ ? { status: 'Y' } : refuse(500, '系统繁忙')))
  app.backend.reply('business/MC01', { materialNo: 'M-2001', batchNo: 'P1' })
  const query = { pageType: 'PURCHASE_IN', item: { stockInDetailId: '1', materialNo: 'M-2001' } }
  void answerOf('addBatchNo', '/pages/lumbrisk/kzriim/batchNumber/modifyBatchNum', query, 'lumbrisk')
  await message('系统繁忙')
  // Holds back the lookup of the first code while two readable labels follow and the button is
  // pressed. P1 must still come before P2, and the list may not be submitted before the user has
  // seen the added rows.
  const give = app.hold('business/MC01')
  await scan('MC01|arrivalNo|1', '{"batchNo":"P2"}', '{"batchNo":"P1"}')
  press(button('确定'))
  give()
  await message('内容有变动，请核对后再提交')
  await message('批次号合计：3')
  expect(rows()).toEqual(['P1', 'P2', 'P1'])
})

/**
 * S1 exists twice, so the number alone does not identify a piece. Picking the second entry must
 * return quantity 2 and shelf model B.
 */
const inStock = [
  { serialNo: 'S1', quantity: 1, shelfModelId: 'A' },
  { serialNo: 'S1', quantity: 2, shelfModelId: 'B' },
  { serialNo: 'S2', quantity: 1, shelfModelId: 'A' },
]
test.each([
  ['kzrim', 'standard', '序列号S9不在此批次的库存中', [['S2', 1, 'A']]],
  // This edition accepts scanned serial numbers that are not in stock.
  [
    '_kelvarn/kzrim',
    'kelvarn',
    '序列号合计：3',
    [
      ['S9', '', ''],
      ['S2', '', ''],
    ],
  ],
] as const)(
  '%s: the serial numbers of a batch are picked from its stock, or scanned',
  async (folder, account, expectedText, scannedPieces) => {
    app.backend.reply('get-serial-nos', inStock)
    const answer = answerOf('serialNum', `/pages/${folder}/serial/serialOut`, { flag: 1, opt: { batchNo: 'P1' } }, account)
    await field('序列号').click()
    await tap('S1', 1)
    await tap('确定', -1)
    await message('序列号合计：1')
    await scan('{"serialNo":"S9"}', '{"serialNo":"S2"}')
    await message(expectedText)
    await tap('确定')
    const pieces = (await answer) as { serialNo: string; quantity: unknown; shelfModelId: string }[]
    expect(pieces.map(({ serialNo, quantity, shelfModelId }) => [serialNo, quantity, shelfModelId])).toEqual([
      ['S1', 2, 'B'],
      ...scannedPieces,
    ])
  },
)
