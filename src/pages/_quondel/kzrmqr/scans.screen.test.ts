/*
 * Drives the inspection lists in a browser against a simulated backend, by scanned codes and by a
 * chosen production task. Both ways start from openList, which waits for a tab so that nothing is
 * scanned before the list is there.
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

test('a code opens the items of its inspection, and only its result where nothing is left to enter', async () => {
  const { id } = await findInspection('ipqc', '2', 'quondel')
  const done = await findInspection('ipqc', '4', 'quondel')
  for (const [code, address] of [
    ['SC2601#10', `/components/checkItem/index?id=${id}&type=IPQC`],
    ['SC2601#40', `/ipqc/detailEdit/index?id=${done.id}&isEdit=false`],
  ]) {
    // A successful scan leaves the list, so it is opened anew for each code.
    await openList('ipqc')
    await scan(code)
    await expect.poll(() => location.href).toContain(address)
  }
  expect(app.backend.sent('taskCheckout/checkData')).toEqual([{ sCanCode: 'SC2601#40', businessType: '4' }])
})

// A refusal without an id and an empty answer are both told as nothing found. The id -1 is told as
// a missing permission, even though authData is true.
test.each([
  [{ authData: false }, '没有查询到数据'],
  [null, '没有查询到数据'],
  [{ authData: true, id: -1 }, '无权查看该数据'],
])('a code that leads to %o', async (found, told) => {
  app.backend.reply('taskCheckout/checkData', found)
  await openList('fqc')
  await scan('SC2601#10')
  await message(told)
})

test('a production task is chosen to see its inspections, and is sent to the final one only once', async () => {
  await openList('fqc')
  // Both rounds use the same open list: the first task is refused with a message, the second asks
  // for confirmation first.
  for (const [at, sendsTo] of [
    [3, undefined],
    [4, { sendType: '1', businessType: 1 }],
  ] as const) {
    await tap('筛选')
    await field('生产任务').click()
    await tap('质检', at)
    if (sendsTo) {
      await message('无检验任务，是否送终检？')
      await tap('确定')
      await message('送检成功')
      // One request for two chosen tasks, since the refused one sent nothing.
      expect(app.backend.sent('postQrProcessInspectSend')).toEqual([expect.objectContaining(sendsTo)])
      await expect.element(button('认领')).toBeVisible()
    } else await message('该生产任务单已送至终检,请勿重复操作！')
  }
})
