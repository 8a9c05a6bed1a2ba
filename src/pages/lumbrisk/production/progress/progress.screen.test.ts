/*
 * Checks the list of production progress on screen: the query sent on opening, the address that a
 * click on a process leads to, and the query sent once a workshop is chosen as filter.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, field, message, pick, tap } from '@/testing/phone'

const app = useApp()
const lastQuery = () => app.backend.sent('queryAppProductionProcessPage').pop()

test('active orders are listed by process, and each process opens its reports', async () => {
  await app.open('/pages/lumbrisk/kzrime/production-progress/index', 'lumbrisk')
  await message('P20 / 粗车外圆')
  // `toEqual` ignores undefined keys, so an unset keyword or workshop may be present, but a set
  // one fails.
  expect(lastQuery()).toEqual({ orderStatus: 2, pageNo: expect.any(Number), pageSize: 5 })
  await expect.element(page.getByText('SC2602')).not.toBeInTheDocument()

  await page.getByText('P20 / 粗车外圆').click()
  await expect
    .poll(() => location.href)
    .toMatch(/lumbrisk\/kzrime\/production-report\/report-record\?orderCode=SC2601&processCode=P20/)
  await back()

  await tap('筛选')
  await pick(field('车间'), '装配车间')
  await message('暂无数据')
  expect(lastQuery()).toMatchObject({ workShopCode: 'C01', workShopName: '装配车间', orderStatus: 2, pageNo: 1 })
})
