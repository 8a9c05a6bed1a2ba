/*
 * Follows a first inspection from the request to its result, and checks how titles and states are
 * derived from incomplete records. The first test plays both roles: the worker uses the page,
 * while the inspector's verdict is sent straight to the quality service.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { endpoints } from '@/api/request'
import { useApp } from '@/testing/app'
import { button, message, tap } from '@/testing/phone'

const app = useApp()

test('a first inspection is requested, waits for an inspector, and shows its result', async () => {
  await app.open('/pages/lumbrisk/kzrime/production-report/handle-task?code=SC2601%2330', 'lumbrisk')
  await page.getByRole('tab', { name: '首检' }).click()
  await message('暂无生产任务')
  // The answer is held back so that the second click falls into the running request; exactly one
  // request may result.
  const answer = app.hold('applyQualityInspection')
  await button('申请首检').dblClick()
  answer()
  await message(/^首件检验·JY/)
  await message('待检验')
  expect(app.backend.sent('applyQualityInspection')).toEqual([{ productionOrderCode: 'SC2601#30', type: 'PQC', repNum: 1 }])

  const quality = endpoints('/yqms/iqc/web/inspTask', 'gatewayApi')
  const listed = quality.post<object, { list: object[] }>('/queryListPage')
  const [waiting] = (await listed({ standardType: 'PQC', checkPoint: 'FI', currentPage: 1, pageSize: 5 })).data.list
  expect(waiting).toMatchObject({ productTaskNo: 'SC2601#30', batchNum: 1 })
  await quality.post<object>('/updateCommit')({ ...waiting, inspResult: 'NG', sampleSize: 1 })
  // The verdict was given outside the page, which shows it after this refresh.
  await tap('刷新质检结果')
  await message('不合格')
})

test('the title and the status of an inspection follow from the fields that are set', async () => {
  // A1 has an empty description, so its title starts with "·", and its result NG outranks the
  // status JYZ. A2 is no PQC, so its description is ignored in favour of the type name.
  app.backend.reply('getQcListList', [
    { standardType: 'PQC', checkPointDesc: '', inspDocNo: 'A1', taskStatus: 'JYZ', inspResult: 'NG' },
    { standardType: 'FQC', checkPointDesc: '首件检验', inspDocNo: 'A2', taskStatus: 'JYZ' },
  ])
  await app.open('/pages/vantrel/kzrime/production-report/handle-task?code=SC2601%2330', 'vantrel')
  await page.getByRole('tab', { name: '首检' }).click()
  const cards = page.getByRole('article')
  await expect.element(cards.nth(0)).toHaveTextContent('·A1不合格--')
  await expect.element(cards.nth(1)).toHaveTextContent('完工检验·A2检验中--')
})
