/*
 * Scans codes in the inspection lists of quondel and checks where each leads: to a page, to a
 * message or to a request for an inspection. Each case opens its list afresh through `openList`,
 * which waits for the tab of all tasks before anything is scanned.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { button, field, message, scan, tap } from '@/testing/phone'

const app = useApp()
async function openList(kind: string) {
  await app.open(`/pages/_quondel/kzrmqr/${kind}/index`, 'quondel')
  await expect.element(page.getByRole('tab', { name: /全部任务/ })).toBeVisible()
}

test('a code opens the items of its inspection, or the result if the inspection is done', async () => {
  const { id } = await findInspection('ipqc', '2', 'quondel')
  const finishedInspection = await findInspection('ipqc', '4', 'quondel')
  for (const [code, address] of [
    ['SC2601#10', `/components/checkItem/index?id=${id}&type=IPQC`],
    ['SC2601#40', `/ipqc/detailEdit/index?id=${finishedInspection.id}&isEdit=false`],
  ]) {
    await openList('ipqc')
    await scan(code)
    await expect.poll(() => location.href).toContain(address)
  }
  // Two codes were scanned, but only the request of the second is expected here. `read` sends the
  // scenario as text.
  expect(app.backend.sent('taskCheckout/checkData')).toEqual([{ sCanCode: 'SC2601#40', businessType: '4' }])
})

// These follow the branches of `read`: no `taskCheckoutId`, no data at all, and the id -1, which
// is looked at before the missing `taskCheckoutId`.
test.each([
  [{ authData: false }, '没有查询到数据'],
  [null, '没有查询到数据'],
  [{ authData: true, id: -1 }, '无权查看该数据'],
])('a code for which the service answers %o', async (answer, messageText) => {
  app.backend.reply('taskCheckout/checkData', answer)
  await openList('fqc')
  await scan('SC2601#10')
  await message(messageText)
})

test('a production task can be selected to see its inspections, and is sent to the final inspection only once', async () => {
  await openList('fqc')
  // The task at 3 already has a final inspection, so it is refused without a question. The one at
  // 4 has none, so the user is asked and the request goes out once.
  for (const [at, expectedRequest] of [
    [3, undefined],
    [4, { sendType: '1', businessType: 1 }],
  ] as const) {
    await tap('筛选')
    await field('生产任务').click()
    await tap('质检', at)
    if (expectedRequest) {
      await message('无检验任务，是否送终检？')
      await tap('确定')
      await message('送检成功')
      expect(app.backend.sent('postQrProcessInspectSend')).toEqual([expect.objectContaining(expectedRequest)])
      await expect.element(button('认领')).toBeVisible()
    } else await message('该生产任务单已送至终检,请勿重复操作！')
  }
})
