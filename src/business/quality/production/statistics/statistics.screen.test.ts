/*
 * Runs the statistics button in a small page of its own against the test backend, from the tap to
 * the statistics page or to the message that replaces it. The tests change the shared `props` to
 * choose item and samples, then compare the requests sent and the texts shown. A tap first posts
 * the values with `pushCpk`, and the statistics are then fetched with `queryCpkById`.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, reactive } from 'vue'
import PageFrame from '@/kit/pages/PageFrame.vue'
import { screen, setScreenFolders } from '@/kit/pages/screens'
import { tables } from '@/tables'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { back, message, pause, tap } from '@/testing/phone'
import type { CheckItem } from '../../records'
import StatisticsButton from './StatisticsButton.vue'

const app = useApp()
const folder = '/pages/_quondel/kzrmqr/components/test'
/**
 * Reactive, so that a test can exchange the item or the samples while the page stays open.
 */
const props = reactive({ item: {} as CheckItem, samples: [] as { checkoutValue: string }[] })
const Entry = defineComponent(() => () => h(PageFrame, { title: '检验' }, () => h(StatisticsButton, props)))
// The other folders stay registered, because the button leads on to a page outside this one. Its
// address is relative, so `folder` has to be a sibling of `normalGraph`.
setScreenFolders({ ...tables, [folder]: async () => ({ default: { index: screen(async () => ({ default: Entry })) } }) })

const enter = (...values: string[]) => (props.samples = values.map(checkoutValue => ({ checkoutValue })))
const heading = (name: string) => expect.element(page.getByRole('heading', { name, exact: true })).toBeVisible()
/**
 * Reads the page at once without waiting, so await the heading of the statistics page first.
 */
const figure = (caption: string) => {
  const name = page.getByText(caption, { exact: true }).element()
  return (name.nextElementSibling as HTMLElement).innerText
}

test('the values of an item are analysed as they stand, and shown beside its limits', async () => {
  const { taskCheckoutItemJson } = await findInspection('fqc', '2', 'quondel')
  const [item] = taskCheckoutItemJson!.sizeList!
  const [oneSided] = taskCheckoutItemJson!.perforList!
  await app.open(`${folder}/index`, 'quondel')

  enter('25.01', '25')
  // Two values are entered already, so only the item itself can be the reason for the refusal.
  for (const itemWithoutChart of [oneSided, { ...item, isCpk: '0' }]) {
    props.item = itemWithoutChart
    await tap('正态图')
    await message('单边规格或正态图关闭，无可显示图表')
  }
  props.item = item
  // Blank samples do not count: this is one value, not three.
  enter('', '25.01', '')
  await tap('正态图')
  await message('请输入至少两条数据，才可查看正态图')
  expect(app.backend.sent('pushCpk')).toEqual([])

  // The blank sample is left out, but the others keep their places, hence the indexes 0, 2 and 3
  // below.
  enter('25.01', '', '25.03', '24.99')
  await tap('正态图')
  await heading('正态图')
  expect(app.backend.sent('pushCpk')).toEqual([
    {
      id: item.id,
      spcSl: 25,
      spcLsl: 24.98,
      spcUsl: 25.02,
      analyzeList: [
        { index: 0, measureValue: 25.01 },
        { index: 2, measureValue: 25.03 },
        { index: 3, measureValue: 24.99 },
      ],
    },
  ])
  const captions = ['检验项目', '规格限', '最大值', '最小值', '平均值', '均值偏移', '合格率', 'Cpk']
  // The mean 25.01 is 0.01 above the target of 25. Two of three values lie within 24.98 and 25.02,
  // which gives 66.67%. With a standard deviation of 0.02, Cpk is 0.01 / 0.06.
  expect(captions.map(figure)).toEqual(['外径', '25+0.02\n25-0.02mm', '25.03', '24.99', '25.01', '0.01', '66.67%', '0.1667'])
  await expect.element(page.getByRole('img', { name: '检验值', exact: true })).toHaveTextContent('25.03')
  await back()

  // The statistics are also shown if the service has a message about the values.
  enter('25', '25')
  await tap('正态图')
  await message('数据无波动，无法计算Cpk')
  await heading('正态图')
  expect(figure('Cpk')).toBe('0')
})

test('an answer opens nothing over another item, nor after a failure', async () => {
  const { taskCheckoutItemJson } = await findInspection('fqc', '2', 'quondel')
  const [item, next] = taskCheckoutItemJson!.sizeList!
  await app.open(`${folder}/index`, 'quondel')
  props.item = item
  enter('25', '25.01')
  app.failOnce('pushCpk')
  await tap('正态图')
  await message('服务繁忙')
  expect(app.backend.sent('queryCpkById')).toEqual([])

  // Holding the second answer leaves time to change the item after the values were posted.
  const give = app.hold('queryCpkById')
  await tap('正态图')
  await expect.poll(() => app.backend.sent('pushCpk')).toHaveLength(1)
  props.item = next
  give()
  // That nothing opens can't be polled for, so a late page gets time to appear before the heading
  // is checked.
  await pause(300)
  await heading('检验')
  app.backend.reply('queryCpkById', null)
  await tap('正态图')
  await message('暂无数据')
  await heading('检验')
})
