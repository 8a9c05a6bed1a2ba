/*
 * Two inspections with the same seven items are filled in, one as a final inspection and one as a
 * patrol. `items` drives `enterItems`, which moves from item to item and leaves the last one open,
 * because the two tests submit it differently. The outer diameter is marked as faulty, which the
 * results sent afterwards have to reflect.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { button, field, message, pick, sentTo, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

/**
 * The radios are counted from 0 over the whole page, so `at` is the row of the sample in the open
 * item.
 */
const ok = (page: Page, at: number) => touch(page.getByRole('radio', { name: 'OK' }).nth(at))

/** Items of every inspection. A number is the count of samples that are judged by eye, texts are the values of measured ones. */
const items: [name: string, samples: string[] | number][] = [
  ['表面无划痕、无锈蚀', 3],
  ['标识清晰，与图纸一致', 2],
  ['外径', ['25.021', '25.02', '25', '25', '24.98']],
  // The lower limit of this item is 0.
  ['平面度', ['0', '0.05', '0.01']],
  ['绝缘电阻', ['100', '120']],
  ['空载噪声', ['65', '60.5']],
  ['每箱数量', ['24']],
]

/** Fills in all items, and stops at the last one, which the caller submits. */
async function enterItems(page: Page, name: string, hasTitle: (name: string, at: number) => string) {
  for (const [at, [item, samples]] of items.entries()) {
    // The heading is awaited before anything is entered, or values could go into the item that is
    // just being left. For the third item the first test expects 外径（3/7）, the second 外径 alone.
    await page.getByRole('heading', { name: hasTitle(item, at), exact: true }).waitFor()
    // A count of 3 touches the rows 0 to 2, while a list of texts fills the fields 样本1, 样本2 and so
    // on, whose labels start at 1.
    if (typeof samples === 'number') for (let row = 0; row < samples; row += 1) await ok(page, row)
    else for (const [row, value] of samples.entries()) await field(page, `样本${row + 1}`).fill(value)
    // This is the one item that is marked NG, with the defect `name` passed by the test.
    if (item === '外径') {
      await tap(page, /^NG/)
      await tap(page, name)
      await tap(page, '确定')
    }
    // With seven items, the indexes 0 to 5 lead on to the next one, and index 6 ends the loop.
    if (at < items.length - 1) await tap(page, /^下一项/)
  }
}

test('in quondel, the items of a final inspection are filled in one by one, and the result is submitted', async () => {
  const page = await phone.signIn('quondel')
  await tap(page, /完工检验/)
  await tab(page, /我的任务/)
  await tap(page, '检验填报')
  await enterItems(page, '尺寸超差', (name, at) => `${name}（${at + 1}/7）`)
  await tap(page, '提交')
  await message(page, '检验单信息')
  await pick(page, field(page, '处理结果'), '返工')
  // Index 1 takes the second button 提交, as the first was used to leave the items.
  const body = await sentTo(page, /taskCheckout\/submitFromApp$/, () => tap(page, '提交', 1))
  // The single item marked NG is counted once as an item and once as a sample.
  expect(body).toMatchObject({ checkoutResult: '2', isAudit: '1', generalResultNum: 1, sampleNonconformityNum: 1 })
  await page.getByRole('heading', { name: '完工检验' }).waitFor()
})

test('in vantrel, a patrol is submitted together with its last period', async () => {
  const page = await phone.signIn('vantrel')
  await tap(page, /过程巡检/)
  await tap(page, '检验填报', 1)
  await tap(page, /待检验/)
  await enterItems(page, '尺寸超差', name => name)
  await tap(page, '提交')
  await touch(page.getByRole('dialog', { name: '检验结果' }).getByRole('radio', { name: 'NG' }))
  await pick(page, field(page, '处理结果'), '返工')
  await tap(page, '提交', 1)
  // With the last period done, the app asks whether to submit the whole patrol, and the
  // confirmation sends the request checked below.
  await message(page, '已完成最后一个时段，是否提交整个巡检任务？')
  const body = await sentTo(page, /inspTask\/updateComplete$/, () => tap(page, '确定'))
  expect(body).toMatchObject({ standardType: 'PQC', checkPoint: 'PI', id: expect.stringMatching(/^inspTask-/) })
  await page.getByRole('heading', { name: '过程巡检' }).waitFor()
  await button(page, '检验填报').waitFor()
})
