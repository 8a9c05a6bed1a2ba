/*
 * Drives the device page in a browser against replies set on `app.backend`, and checks which
 * address, panel or request each tap leads to. `open` sets the device reply, opens the home page
 * and puts the device page above it. Replies must therefore be set before the step that requests
 * them, and `plans` comes before `open`. `app.hold` keeps an answer back until the function it
 * returns is called, so a test can act while a request is still running.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, message, panel, pause, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'

const app = useApp()
const home = '/pages/kzrhome/workbench/index'
/** A tab by its name and the number of open orders. */
const tab = (name: string, count = '') => page.getByRole('tab', { name: new RegExp(`^${name}\\s*${count && `\\(${count}\\)`}`) })

/** Address of the current page, with the record in its query. */
function shownPage() {
  // The hash has the form `#path?query`. Without a query, `fields` is undefined, `get` returns
  // null and the text 'null' is parsed, so the result is `[path, null]` instead of an exception.
  const [path, fields] = location.hash.slice(1).split('?')
  return [path, JSON.parse(new URLSearchParams(fields).get('qurey') ?? 'null')]
}

/**
 * These are the fields that the page receives in its address. The tests expect them again in the
 * address of a check or upkeep form, with the kind of work added.
 */
const qurey = { id: 5, itemType: 'JJG', checkTemplateName: '日点检' }
/** A device in the format of another service: ids and codes are numbers, and many fields are missing. */
const device = {
  id: 5,
  itemCode: 'SB-5',
  itemName: '铣床',
  monitorStatus: 4,
  itemStatus: null,
  waitCheckNum: null,
  waitRepairNum: 1,
  waitCheckList: [
    { id: 61, checkOrderNo: 'DJ-61', checkNum: 3, unusualNum: 0, status: 1, checkBy: '韩雪' },
    { id: 62, checkOrderNo: 'DJ-62', checkNum: 3, unusualNum: 1, status: '2', checkBy: '邓伟', checkDate: '2026-12-03 08:00:00' },
    { id: 63, checkOrderNo: 'DJ-63', checkNum: 3, unusualNum: 0, status: '3' },
  ],
  waitUpkeepList: null,
  waitRepairList: [{ id: 7, repairOrderNo: 'WX-7', status: '1' }],
  eventList: [
    { eventTime: '2026-12-03 08:00:00', eventName: '维修', eventType: 3, sourceCode: 'WX-7' },
    { eventTime: '2026-12-02 08:00:00', eventName: '保养', eventType: '2', sourceCode: 'BY-1' },
    { eventTime: '2026-12-01 08:00:00', eventName: '入厂', eventType: '0', sourceCode: 'YS-5' },
  ],
}
/**
 * Called without arguments it answers with an empty list, so a new upkeep would have no plan to
 * follow.
 */
const plans = (...upkeeps: object[]) => app.backend.reply('show/queryByDevice', { upkeeps, deviceFileList: null })
async function open(folder = 'kzream', account: Account = 'standard') {
  app.backend.reply('deviceInfo/app/getAllInfo', device)
  await app.open(home, account)
  // The device page lies above the home page, as it does for a user who came from there. The wait
  // for the name in the next line makes sure that the device is loaded before a test counts
  // requests or taps an order.
  await openAbove(`/pages/${folder}/deviceDetail/index`, { qurey })
  await message('铣床')
}

test.each<{ folder: string; account: Account; forms?: string; hasRecords?: boolean }>([
  { folder: 'kzream', account: 'standard' },
  { folder: '_arvelin/kzrceam', account: 'arvelin', forms: 'kzream', hasRecords: false },
  { folder: 'vantrel/kzriem', account: 'vantrel' },
  { folder: 'lumbrisk/kzriem', account: 'lumbrisk' },
])('$folder leads from a device to the work on it', async ({ folder, account, forms = folder, hasRecords = true }) => {
  // The detail page and its form can lie in different folders: arvelin has its own detail page but
  // leads to the form of `kzream`.
  const form = `/pages/${forms}/deviceCreate/index`
  plans({ id: 8, upkeepTemplateName: '月度保养' }, { id: 9 })
  await open(folder, account)
  // The id is the number 5 in the address but arrives as the text '5' in the request. The exact
  // comparison also proves that the plans were requested just once.
  await expect.poll(() => app.backend.sent('show/queryByDevice')).toEqual([{ deviceId: '5', deviceType: 'JJG' }])
  // The number comes from `waitCheckNum` and not from the list: null is shown as 0 although
  // `waitCheckList` has three orders.
  await expect.element(tab('点检', '0')).toBeVisible()
  await expect.element(page.getByText('报警')).toBeVisible()

  // Closing the list of plans opens no form.
  await tap('新增保养')
  await tap('取消')
  await tap('新增保养')
  await tap('月度保养')
  await tap('确定')
  // The choice works with texts, but the address gets the id of the plan itself, so `infoUpkeepId`
  // is the number 8. Plan 9 has no name, which the list of choices has to cope with.
  await expect.poll(shownPage).toEqual([form, { ...qurey, type: '2', infoUpkeepId: 8 }])
  await back()

  // DJ-63 has status '3', which does not count as waiting, but it has no `checkDate`. `findDue`
  // therefore still returns it, and the form opens instead of a record.
  await page.getByText('3、DJ-63').click()
  await expect.poll(shownPage).toEqual([form, { ...qurey, type: '1', toCarryId: 63 }])
  await back()
  await tab('维修', '1').click()
  await page.getByText('1、WX-7').click()
  // For a repair, `id` is the id of the order and the device moves to `deviceId`. For a check,
  // `id` remains that of the device and the order is passed as `toCarryId`.
  const order = { type: '3', id: 7, isCarry: true, deviceId: 5, repairOrderNo: 'WX-7' }
  await expect.poll(shownPage).toEqual([form, order])
  await back()

  await expect.element(button('新增维修')).toBeVisible()
  // Counting elements in a poll covers both cases, as 0 is a valid result here. An edition without
  // records ends the test at this point.
  await expect.poll(() => button('维修记录').elements().length).toBe(hasRecords ? 1 : 0)
  if (!hasRecords) return
  await tap('维修记录')
  await expect.poll(() => location.hash).toBe(`#/pages/${folder}/record/repair?device=SB-5`)
})

test('a device is reloaded when its page shows again, and a new upkeep waits for the plans', async () => {
  plans({ id: 8 })
  await open()
  const requestCount = () => app.backend.sent('deviceInfo/app/getAllInfo').length
  expect(requestCount()).toBe(1)
  await tap('新增点检')
  await expect.poll(shownPage).toEqual(['/pages/kzream/deviceCreate/index', { ...qurey, type: '1' }])
  // Counted while the form is shown, so that the one request added by going back can be told apart
  // from earlier ones.
  const countBefore = requestCount()
  app.backend.reply('deviceInfo/app/getAllInfo', { ...device, waitCheckNum: 4 })
  // Holds only the plans. The device itself is still answered, which the new number 4 on the tab
  // proves.
  const releaseAnswer = app.hold('show/queryByDevice')
  await back()
  await expect.element(tab('点检', '4')).toBeVisible()
  expect(requestCount()).toBe(countBefore + 1)

  await tap('新增保养')
  // Gives a premature change of page time to happen. Without the pause, the next check could pass
  // before the form had a chance to open.
  await pause()
  expect(shownPage()[0]).toContain('deviceDetail')
  releaseAnswer()
  // The tap made before the answer still counts. Since there is one plan, the form opens with its
  // id and without a question.
  await expect.poll(shownPage).toEqual(['/pages/kzream/deviceCreate/index', { ...qurey, type: '2', infoUpkeepId: 8 }])
})

test('an order that was just finished is not opened as a form again while the device is reloaded', async () => {
  plans()
  await open()
  await page.getByText('1、DJ-61').click()
  await expect.poll(shownPage).toEqual(['/pages/kzream/deviceCreate/index', { ...qurey, type: '1', toCarryId: 61 }])
  app.backend.reply('deviceInfo/app/getAllInfo', { ...device, waitCheckList: [] })
  // While this answer is held, the page still shows the old list with DJ-61, and the second tap
  // falls on that outdated row.
  const releaseAnswer = app.hold('deviceInfo/app/getAllInfo')
  await back()
  await page.getByText('1、DJ-61').click()
  releaseAnswer()
  // Once the new device arrives without DJ-61, `findDue` finds nothing, so the order opens as a
  // record by its number.
  await expect.element(panel('点检记录')).toBeVisible()
  await expect.poll(() => app.backend.sent('getAllInfoByCheckOrderNo')).toEqual([{ checkOrderNo: 'DJ-61' }])
  expect(shownPage()[0]).toContain('deviceDetail')
})

test('a finished order opens as a record, not as a form', async () => {
  // The check and the upkeep share this item. With `doneType` 1 the panel shows a result in words,
  // while the upkeep's copy with '2' shows its `doneMessage`, 4.1.
  const item = { id: 1, project: '主轴', content: '有无异响', doneType: 1, doneStatus: 2, doneMessage: 'x', remark: null }
  app.backend.reply('getAllInfoByCheckOrderNo', { checkDetailList: [item], deviceFileList: null })
  // The upkeep service answers with code 0.
  const upkeep = { details: [{ ...item, doneType: '2', doneMessage: '4.1' }] }
  app.backend.reply('deviceUpkeep/getAllDetail', refuse(0, '', { data: [upkeep] }))
  app.backend.reply('deviceRepair/getAllInfo', [{ deviceCode: 'SB-5', status: 1, faultContent: '漏油' }])
  plans()
  await open()
  // DJ-62 has status '2' and a `checkDate`, so it is not due by either rule in `findDue`.
  await page.getByText('2、DJ-62').click()
  await expect.element(panel('点检记录').getByText('点检结果异常')).toBeVisible()
  expect(app.backend.sent('getAllInfoByCheckOrderNo')).toEqual([{ checkOrderNo: 'DJ-62' }])
  await back()

  await tab('设备履历').click()
  // The event with `eventType` '0' is none of the three kinds of orders, so its code is not
  // offered as a button.
  await expect.element(button('YS-5')).not.toBeInTheDocument()
  await tap('BY-1')
  await expect.element(panel('保养记录').getByText('保养结果4.1')).toBeVisible()
  await back()

  // The previous record is not shown while this one is loaded.
  const releaseAnswer = app.hold('deviceRepair/getAllInfo')
  // WX-7 is still among the open repairs, but from the history it opens as a record. Its
  // `eventType` is the number 3, whereas that of BY-1 is the text '2': both have to work.
  await tap('WX-7')
  await expect.element(panel('维修记录').getByText('加载中')).toBeVisible()
  // 主轴 comes from the item of the check and the upkeep shown before, so it would appear here if
  // the panel kept old content.
  expect(panel('维修记录').element().textContent).not.toContain('主轴')
  releaseAnswer()
  await expect.element(panel('维修记录').getByText('漏油')).toBeVisible()
  // The reply has no data about the handling of the repair, so the heading for it must be absent
  // too.
  expect(panel('维修记录').element().textContent).not.toContain('处理详情')
})

test('the files of a machine open by their names, and pictures are fetched with the headers of their service', async () => {
  await app.open('/pages/kzream/deviceList/index')
  await page.getByText('SB-0301').click()
  await tap('展开')
  await tap('划伤位置.png')
  // A `blob:` address shows that the picture was loaded by a request of its own. An image element
  // that loads an address directly cannot send additional headers.
  await expect.element(page.getByRole('dialog').getByRole('img')).toHaveAttribute('src', expect.stringMatching(/^blob:/))
  expect(app.backend.sent('import/downloadFile')).toMatchObject([{ fileName: '划伤位置.png' }])
  await back()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})
