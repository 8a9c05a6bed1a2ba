import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pick, pullDown, scan, tap } from '@/testing/phone'
import type { WorkOrder } from '../records'

const app = useApp()
const asked = () => app.backend.sent('queryPage') as Record<string, unknown>[]
const lastAsked = () => asked().at(-1)
const tab = (name: string) => page.getByRole('tab', { name })
const shownAddress = () => decodeURIComponent(location.hash)
const orders = (...list: Partial<WorkOrder>[]) => app.backend.reply('kzrWmWorkOrder/queryPage', { list, total: list.length })

test('orders are narrowed and sorted, which holds when the list is pulled down; it keeps its place while the user looks at his own', async () => {
  await app.open('/pages/_ostrelk/kzrwwm/wmOrder/index', 'ostrelk')
  await expect
    .poll(lastAsked)
    .toMatchObject({ orderStatus: '', planStartTime: '', sidx: '', sort: 'desending', pageNo: 1, pageSize: 20 })
  expect(lastAsked()).not.toHaveProperty('hasRecord')

  await expect.element(page.getByText(/^WO/).nth(19)).toBeInTheDocument()
  const content = [...document.querySelectorAll('.page-content')].at(-1)!
  content.scrollTo(0, 1500)
  // Until all rows are drawn, the list may be shorter.
  const place = content.scrollTop
  expect(place).toBeGreaterThan(500)
  await tab('我的').click()
  await message('审批记录')
  await expect.element(button(/筛选/)).not.toBeInTheDocument()
  await tab('工单管理').click()
  await expect.poll(() => content.scrollTop).toBe(place)

  await tap('筛选')
  await pick(field('工单状态'), '完工')
  await field('生产单元').click()
  await choice('装配车间').click()
  await tap('确定')
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  await tap('排序')
  await tap('确认')
  await expect.poll(lastAsked).toMatchObject({ orderStatus: 5, sidx: '', sort: '' })
  await tap('排序')
  await panel('排序').getByText('任务结束').click()
  await panel('排序').getByRole('tab', { name: '远到近' }).nth(1).click()
  await tap('确认')
  const chosen = { orderStatus: 5, productionUnitCode: expect.stringMatching(/./), sidx: 'planEndTime', sort: 'ascending' }
  await expect.poll(lastAsked).toMatchObject(chosen)

  const before = asked().length
  await pullDown()
  await expect.poll(() => asked().length).toBe(before + 1)
  expect(lastAsked()).toMatchObject(chosen)

  await tap('清除任务结束 远到近')
  await expect.poll(lastAsked).toMatchObject({ orderStatus: 5, sidx: '', sort: 'desending' })
})

test('whoever reports scans his station and then an order', async () => {
  await app.open('/pages/kzrwm/wmReport/index')
  await expect.poll(lastAsked).toMatchObject({ orderStatus: 2 })
  await scan('S01&')
  await message('该工位数据返回错误')
  await scan('M-1003')
  await message('不能识别此二维码')
  await scan('S01&冲压一线')
  await expect.element(button('清除工位：冲压一线')).toBeVisible()

  await scan('{"orderCode":"WO 1#"}')
  await expect.poll(shownAddress).toContain('orderReport/detail')
  expect(shownAddress()).toContain('WO 1#')
  expect(shownAddress()).toMatch(/&show=1&resCode=S01$/)
  await back()
  await tap('清除工位：冲压一线')
  await page.getByText(/^WO/).first().click()
  await expect.poll(shownAddress).toMatch(/detail\?order=WO\w+&show=1$/)
})

test('arvelin tells the page of an order whether somebody reports, and has words of its own for other codes', async () => {
  await app.open('/pages/_arvelin/kzrcwm/wmReport/index', 'arvelin')
  await expect.poll(lastAsked).toBeTruthy()
  await scan('M-1003')
  await message('该工位数据返回错误')
  await scan('20261201')
  await expect.poll(shownAddress).toContain('scanData=20261201&show=1&isReport=1')
})

test('orders wait for approval also when they are no longer in production', async () => {
  await app.open('/pages/_arvelin/kzrcwm/wmApply/index', 'arvelin')
  await expect.poll(lastAsked).toMatchObject({ orderStatus: 2, hasRecord: 1 })
  await tap('清除生产中')
  await expect.poll(lastAsked).toMatchObject({ orderStatus: '', hasRecord: 1 })
  await page.getByText(/^WO/).first().click()
  await expect.poll(shownAddress).toMatch(/&show=2&isReport=0$/)

  // What was approved there may have changed the list.
  const before = asked().length
  await back()
  await expect.poll(() => asked().length).toBe(before + 1)
})

test('the last inspection of an order is asked for once, and a lost answer casts no doubt on another order', async () => {
  orders(
    { orderCode: 'A1', orderStatus: '2', salesOrder: 20261201 },
    { orderCode: 'A2', orderStatus: 2, salesOrder: 'S'.repeat(28) },
    { orderCode: 'A3' },
  )
  await app.open('/pages/_kelvarn/kzrwm/wmOrder/index', 'kelvarn')
  await message('20261201')
  await message(`${'S'.repeat(27)}...`)
  await expect.element(button('终检', 2)).not.toBeInTheDocument()

  app.backend.reply('finalInspection', null)
  app.loseOnce('finalInspection')
  await tap('终检')
  await message('工单 A1')
  await tap('确定')
  await expect.element(button('终检', 1)).toBeEnabled()
  await tap('终检', 1)
  await message('工单 A2')
  await tap('确定')
  await message('终检 成功!')
  await tap('终检')
  await tap('确定')
  await message(/可能已经生效/)
  await tap('取消')
  expect(app.backend.sent('finalInspection')).toEqual([['A1'], ['A2']])
  expect(shownAddress()).toContain('wmOrder/index')
})
