/*
 * Checks the pages for picking and warehousing requests with the same steps: show the card, search
 * by a part of the number, open the request and go back. Both kinds get the same `request`, apart
 * from its number, so the differences in the expected texts come from the pages. A second test
 * checks the states of picking requests.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, message } from '@/testing/phone'

const app = useApp()
const expectText = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)

/**
 * The model is null to check that it is left out together with its separator, as in "M-1/壳体".
 */
const material = { materialNo: 'M-1', materialName: '壳体', materialSpec: null, unitName: '件' }
const place = { warehouseName: '成品仓', shelfAreaName: 'A区', shelfName: 'A-01' }
/**
 * The quantities of the two lines add up to those of the request: 5 + 4 = 9 requested, and 4 + 0 =
 * 4 done.
 */
const request = {
  ...material,
  ...place,
  statusName: '待检验',
  rate: 45.678,
  assignedQuantity: '4.000000',
  stockQuantity: 9,
  detailLst: [
    { ...material, ...place, stockQuantity: 5, assignedQuantity: 4, qrStatus: '质检合格', batchNo: 'B-1' },
    // The same material of another batch.
    { ...material, ...place, stockQuantity: 4, assignedQuantity: 0, qrStatus: null, batchNo: 'B-2' },
  ],
}

test.each([
  {
    folder: 'productionPicking',
    ending: 'queryPickingPage',
    number: { stockOutNo: 'LL-1' },
    hint: '请输入领料申请单号',
    // The state "待检验" is not shown, since issued material is not inspected.
    card: /LL-1进度45.68%生产工单--产品信息M-1\/壳体申请进度4 \/ 9/,
    lines: /1. M-1壳体 \| 件申请数量5领料数量4.*2. M-1壳体 \| 件申请数量4领料数量0/,
  },
  {
    folder: 'productionWarehousing',
    ending: 'queryWarehousingPage',
    number: { stockInNo: 'RK-1' },
    hint: '请输入入库申请单号',
    card: /RK-1待检验进度45.68%厂别--仓库\/库区\/库位成品仓\/A区\/A-01申请进度4 \/ 9/,
    lines: /1. M-1壳体\|件.*入库数量4批次号B-1.*成品仓-A区-A-01.*合格2. M-1.*批次号B-2.*不合格/,
  },
])(
  '$folder: a request is found by its number, and opens with its lines',
  async ({ folder, ending, number, hint, card, lines }) => {
    app.backend.reply(ending, { list: [{ ...request, ...number }], total: 1 })
    await app.open(`/pages/kzrwm/${folder}/index`)
    await expectText(card)
    await message('已经加载全部')
    await page.getByPlaceholder(hint).fill('-1')
    await page.getByRole('heading').click()
    // The first request is that of the opened page, without a keyword. The second has the typed
    // text and starts at page 1 again.
    await expect.poll(() => app.backend.sent(ending)).toEqual(['', '-1'].map(keyWord => ({ keyWord, pageNo: 1, pageSize: 20 })))
    await page.getByText(Object.values(number)[0]!).click()
    await expectText(lines)
    await back()
    await expectText(card)
  },
)

test('each request shows its state', async () => {
  const states = ['待出库', '审核中', '部分出库', '已出库', '草稿', '关闭']
  const list = states.map((statusName, at) => ({ ...request, statusName, stockOutNo: `LL-${at}` }))
  app.backend.reply('queryPickingPage', { list, total: list.length })
  await app.open('/pages/kzrwm/productionPicking/index')
  // Each state has to follow its own number directly, so a state that is hidden or on another card
  // fails the match.
  await expectText(new RegExp(states.map((state, at) => `LL-${at}${state}`).join('.*')))
})
