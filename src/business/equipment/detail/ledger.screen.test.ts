/*
 * Checks the paths that lead from the device list to a device or to a new upkeep, by tap and by
 * scan. Most cases are about order in time: answers are held back with `app.hold` while another
 * scan, search or tap happens, and are then released to prove that an outdated answer has no
 * effect. Addresses are compared as decoded text, so the order of the fields in `qurey` matters as
 * well.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, message, pause, scan, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'

const app = useApp()
const shownAddress = () => decodeURIComponent(location.hash)
const search = page.getByPlaceholder('设备编号/名称')
const listQueries = () => app.backend.sent('deviceInfo/app/getPageInfo') as { keyword: string }[]

test.each<{ folder: string; account: Account; opens?: string }>([
  { folder: 'kzream', account: 'standard' },
  { folder: '_arvelin/kzrceam', account: 'arvelin', opens: 'kzream' },
  { folder: 'vantrel/kzriem', account: 'vantrel' },
  { folder: 'lumbrisk/kzriem', account: 'lumbrisk' },
])('$folder leads from the ledger to a device, and to an upkeep by its plan', async ({ folder, account, opens = folder }) => {
  const device = { id: 5, itemCode: 'SB-5', itemName: '铣床', itemType: 'JJG', checkTemplateId: 4, waitCheckNum: '2' }
  app.backend.reply('deviceInfo/app/getPageInfo', { list: [device], total: 1 })
  app.backend.reply('show/queryByDevice', { upkeeps: [{ id: 8 }] })
  await app.open(`/pages/${folder}/deviceList/index`, account)
  await message('待点检 2')
  await tap('新增保养')
  // The single plan 8 is used without a question. `itemType` is sent with the request for the
  // plans, but is not part of the form's address.
  const form = `#/pages/${opens}/deviceCreate/index?qurey={"id":5,"checkTemplateId":4,"infoUpkeepId":8,"type":"2"}`
  await expect.poll(shownAddress).toBe(form)
  expect(app.backend.sent('show/queryByDevice')).toEqual([{ deviceId: '5', deviceType: 'JJG' }])

  // The list is reloaded, since the form may have changed the number of open orders.
  const countBefore = listQueries().length
  // Going back must cause exactly one more list request, hence the count taken just before.
  await back()
  await expect.poll(() => listQueries().length).toBe(countBefore + 1)
  await page.getByText('铣床').click()
  const detailAddress = `#/pages/${opens}/deviceDetail/index?qurey={"id":5,"itemType":"JJG","checkTemplateId":4}`
  await expect.poll(shownAddress).toBe(detailAddress)
  // Without this, the request could be counted in the test of the next edition.
  await expect.poll(() => app.backend.sent('show/queryByDevice').length).toBe(2)
})

test('the label of a machine opens it, and any other code filters the list', async () => {
  await app.open('/pages/kzream/deviceList/index')
  await message('SB-0301')
  // No machine has exactly this code, so the text becomes the keyword of the list: SB-0302 remains
  // and SB-0101 disappears.
  await scan('SB-03')
  await expect.element(page.getByText('SB-0101')).not.toBeInTheDocument()
  await expect.element(page.getByText('SB-0302')).toBeVisible()
  await expect.element(search).toHaveValue('SB-03')
  expect(shownAddress()).toContain('deviceList')

  // The last scan counts.
  const releaseAnswer = app.hold('deviceInfo/app/getPageInfo', 'SB-0301')
  // The answer for SB-0301 arrives after that for SB-0302. If the answer that comes last decided,
  // the wrong machine would open.
  await scan('SB-0301', 'SB-0302')
  await pause()
  releaseAnswer()
  await expect.poll(shownAddress).toContain('deviceDetail')
  await message('SB-0302')
  await back()
  // The list keeps the last scanned code as its search text after the return from the device.
  await expect.element(search).toHaveValue('SB-0302')

  // A new search cancels the scan before it.
  const releaseLateAnswer = app.hold('deviceInfo/app/getPageInfo', 'SB-0331')
  await scan('SB-0331')
  await search.fill('磨床')
  await userEvent.keyboard('{Enter}')
  await message('外圆磨床')
  releaseLateAnswer()
  // Leaves time for the late answer to open a device, which must not happen after the search for
  // 磨床.
  await pause()
  expect(shownAddress()).toContain('deviceList')
})

test('the label of a machine opens it even if the codes of many others contain its code', async () => {
  // The index serves as the id, so SB-1 has id 5 and comes last. Every other code contains SB-1
  // too, so a search for it cannot narrow the list.
  const rows = ['SB-10', 'SB-11', 'SB-12', 'SB-13', 'SB-14', 'SB-1'].map((itemCode, id) => ({ id, itemCode }))
  app.backend.reply('deviceInfo/app/getPageInfo', ({ query }: { query: Record<'pageNo' | 'pageSize', string> }) => {
    // Query values arrive as text. With a page size of 5, for example, page 1 has rows 0 to 4 and
    // page 2 only SB-1, so an exact match may lie beyond the first page.
    const [no, size] = [Number(query.pageNo), Number(query.pageSize)]
    return { list: rows.slice((no - 1) * size, no * size), total: rows.length }
  })
  await app.open('/pages/kzream/deviceList/index')
  await message('SB-14')
  await scan('SB-1')
  // The rows have only `id` and `itemCode`, and JSON omits undefined fields, so the id is all that
  // is left in the address.
  await expect.poll(shownAddress).toContain('deviceDetail/index?qurey={"id":5}')
})

test('a new upkeep waits for the plans of the machine, and is cancelled by a scan', async () => {
  await app.open('/pages/kzream/deviceList/index')
  await message('SB-0301')
  // Plans that could not be loaded differ from a device without plans: the user stays on the list
  // and sees the message.
  app.failOnce('show/queryByDevice')
  await tap('新增保养')
  await message('服务繁忙')
  expect(shownAddress()).toContain('deviceList')

  const releaseAnswer = app.hold('show/queryByDevice')
  await tap('新增保养')
  // The scan takes the place of the awaited choice. When the plans arrive, no dialog may open over
  // the list that has since been filtered.
  await scan('SB-03')
  await expect.element(page.getByText('SB-0101')).not.toBeInTheDocument()
  releaseAnswer()
  await pause()
  await expect.element(button('确定')).not.toBeInTheDocument()

  // A cancelled attempt must not block the next one, which asks for a plan and opens the form.
  await tap('新增保养')
  await message('选择保养计划')
  await tap('机加工设备年度保养')
  await tap('确定')
  await expect.poll(shownAddress).toContain('"infoUpkeepId":"infoUpkeep-')
})
