/*
 * Runs the forms for checks, upkeep and repairs in a browser and compares the requests they send
 * with what the backend should receive. A test opens a form above the home page, works it through
 * its visible labels, and then reads the recorded calls. Answers of the backend can be replaced,
 * held back, failed or lost, and `callAsColleague` changes its data while a form is open. The
 * tests with `answerAsOthers` use fixed answers, the others the devices that the backend lists.
 */
import { envelope, lostAnswer } from '@backend/index'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, pick, sleep, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { callAsColleague } from '@/testing/warehouse'
import type { Device, DeviceRow, Template, WorkQuery } from '../records'

const app = useApp()
const home = '/pages/kzrhome/workbench/index'
const shownAddress = () => decodeURIComponent(location.hash)
/**
 * Polls, since leaving a page takes a moment. The result has to be awaited, or the test would go
 * on before the address is checked.
 */
const isLeft = () => expect.poll(shownAddress).toContain(home)

/** Opens the form in the same way as the page of the device. */
async function open(qurey: Partial<WorkQuery>, folder = 'kzream', account: Account = 'standard') {
  // The home page has to lie below the form, since `isLeft` recognizes a closed form by the
  // address of that page.
  await app.open(home, account)
  await openAbove(`/pages/${folder}/deviceCreate/index`, { qurey })
}
const devices = async () =>
  (await callAsColleague(app, 'deviceInfo/app/getPageInfo', { pageNo: 1, pageSize: 50 })) as { list: DeviceRow[] }
const deviceOf = (deviceId: unknown) => callAsColleague(app, 'deviceInfo/app/getAllInfo', { deviceId }) as Promise<Device>

/** A template and a device in the format of other services. */
const item = { id: 7, indexNo: 3, project: '油位', content: '油位是否正常', doneType: 1, sort: 5 }
/**
 * The template delivers its item with status '2' and the remark null. An item that the user does
 * not touch is nevertheless sent as good, with status '1' and an empty remark.
 */
const savedItems = [{ ...item, doneStatus: '1', remark: '' }]
const template = { list: [{ ...item, doneStatus: '2', remark: null }], templateId: 9, templateName: '日点检' }
/**
 * The device has no open check here. The code in the answer to an upkeep differs between the
 * editions: both 0 and 200 must count as success, or the form would stay open and `isLeft` would
 * fail.
 */
function answerAsOthers(upkeepCode: number) {
  app.backend.reply('getInitDetails', template)
  app.backend.reply('deviceInfo/app/getAllInfo', { id: 5, itemCode: 'SB-5', waitCheckList: null })
  app.backend.reply('saveInfo', null)
  app.backend.reply('saveCheckDetail', null)
  app.backend.reply('saveUpkeep', envelope({ code: upkeepCode, msg: '', data: null }))
}

const checkTemplate = { checkTemplateId: 9, checkTemplateName: '日点检' }
const byPlan = { infoUpkeepId: 8 }
// `check`, `waiting` and `upkeep` are the fields sent in addition to the common ones for a new
// check, an open check and an upkeep. The template id shows where an edition takes it from: the
// query contains 4 and the loaded template 9, so `checkTemplateId: 4` comes from the query and
// `checkTemplateId: 9` from the template. `state` is set only where the form needs a choice of
// state.
test.each<{ folder: string; account: Account; state?: string; check: object; waiting?: object; upkeep: object; code: number }>([
  { folder: 'kzream', account: 'standard', check: {}, upkeep: byPlan, code: 0 },
  { folder: '_arvelin/kzrceam', account: 'arvelin', check: {}, upkeep: {}, code: 200 },
  {
    folder: 'vantrel/kzriem',
    account: 'vantrel',
    state: '执行',
    check: { ...checkTemplate, executeStatus: 2 },
    waiting: checkTemplate,
    upkeep: { ...byPlan, upkeepTemplateId: 9, upkeepTemplateName: '日点检' },
    code: 0,
  },
  { folder: 'lumbrisk/kzriem', account: 'lumbrisk', check: { checkTemplateId: 4, executeStatus: '' }, upkeep: byPlan, code: 200 },
])(
  '$folder sends the fields that its service requires',
  async ({ folder, account, state, check, waiting = {}, upkeep, code }) => {
    answerAsOthers(code)
    async function save(qurey: Partial<WorkQuery>, selectedState?: string) {
      await open({ id: 5, checkTemplateId: 4, ...qurey }, folder, account)
      if (selectedState) await choice(selectedState).click()
      await tap('提交')
      await isLeft()
    }
    // The query still contains the plan of an earlier upkeep.
    await save({ type: '1', infoUpkeepId: 8 }, state)
    // `toEqual` tells text from numbers: the template is requested with '5', while the check is
    // saved with 5. The plan 8 must be missing here, and `domainId` is empty because a new check
    // has no order.
    expect(app.backend.sent('getInitDetails')).toEqual([{ deviceId: '5', domainId: '', type: '1' }])
    expect(app.backend.sent('saveInfo')).toEqual([{ id: '', deviceId: 5, details: savedItems, deviceFileList: [], ...check }])
    // With an order to carry out, the same form uses another call, which contains the items under
    // another name and no device id.
    await save({ type: '1', toCarryId: 6 })
    expect(app.backend.sent('saveCheckDetail')).toEqual([{ deviceCheckDetails: savedItems, deviceFileList: [], ...waiting }])
    await save({ type: '2', infoUpkeepId: 8 })
    expect(app.backend.sent('saveUpkeep')).toEqual([
      { id: '', deviceId: 5, sparePart: '', details: savedItems, deviceFileList: [], ...upkeep },
    ])
  },
)

test('after a check with a bad item the form for a repair opens, and the back key leads to the page before the check', async () => {
  await app.open(home)
  const { list } = await devices()
  await open({ id: list[0].id, type: '1' })
  await tap('提交')
  // The number in the message is the item's own `indexNo`, not its position counted from zero:
  // item 3 is `details[2]` in the request below.
  await message('序号3请输入定量内容')
  await field('记录液压站压力（MPa）').fill('4.1')
  await field('记录冷却液浓度（%）').fill('7')
  await choice('异常').click()
  await field('备注').fill('有异响')

  // The upload is held back so that the submission falls into it. Nothing may be sent during the
  // pause; after the release the request goes out without a second tap and already contains the
  // file.
  const releaseUpload = app.hold('import/uploadFile')
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('图片'), new File(['x'], '主轴.png', { type: 'image/png' }))
  await tap('提交')
  await pause()
  expect(app.backend.sent('deviceCheck/saveInfo')).toEqual([])
  releaseUpload()
  await message('故障详情')
  const [requestBody] = app.backend.sent('deviceCheck/saveInfo') as { details: object[]; deviceFileList: object[] }[]
  expect(requestBody.details[0]).toMatchObject({ doneStatus: '2', remark: '有异响' })
  expect(requestBody.details[2]).toMatchObject({ doneStatus: '1', doneMessage: '4.1' })
  expect(requestBody.deviceFileList).toEqual([{ fileName: '主轴.png', filePath: expect.any(String), fileType: 'image' }])

  // The user is not asked, since nothing was entered yet.
  await back()
  // The repair form has replaced the finished check instead of opening above it. Otherwise the
  // back key would show the check again.
  await isLeft()
})

test('after a check in arvelin, the fault is reported on the standard page', async () => {
  answerAsOthers(200)
  await open({ id: 5, type: '1', toCarryId: 6 }, '_arvelin/kzrceam', 'arvelin')
  await choice('异常').click()
  await tap('提交')
  await message('故障详情')
  // The check was opened in the folder of its own edition, so the address proves that `leave`
  // changed to another page and did not just swap the type in the query.
  expect(shownAddress()).toContain('/pages/kzream/deviceCreate/index')
})

test('after a lost answer, an open check is not sent twice, and a new one only if the user confirms it', async () => {
  await app.open(home)
  const { list } = await devices()
  // A device without items that need a value.
  const { id } = list.find(({ itemType, waitCheckNum }) => itemType !== 'JJG' && waitCheckNum)!
  const [order] = (await deviceOf(id)).waitCheckList!
  await open({ id, type: '1', toCarryId: order.id })
  // A failure that the service reports leaves the form open for another try. The lost answer that
  // follows is different: the device is reloaded, the order is no longer due, and this counts as
  // success.
  app.failOnce('saveCheckDetail')
  await tap('提交')
  await message('服务繁忙')
  app.loseOnce('saveCheckDetail')
  await tap('提交')
  await isLeft()
  expect(app.backend.sent('saveCheckDetail')).toHaveLength(1)

  // The check is not sent twice either if the network is down for a while.
  const otherDevice = list.find(device => device.itemType === 'SS' && device.waitCheckNum && device.id !== id)!
  await open({ id: otherDevice.id, type: '1', toCarryId: (await deviceOf(otherDevice.id)).waitCheckList![0].id })
  await choice('异常').click()
  const { handle } = app.backend
  // Stores the check first and only then drops its answer, so the order is really finished. The
  // loss of the next device load is set up in here because a load before the submission could use
  // it up. Together they make both the sending and the verification fail. The original handler is
  // put back at once, so this happens a single time.
  app.backend.handle = async call => {
    const answer = await handle(call)
    if (!call.path.endsWith('saveCheckDetail')) return answer
    app.backend.handle = handle
    app.loseOnce('deviceInfo/app/getAllInfo')
    return lostAnswer
  }
  await tap('提交')
  await message('加载失败，点击重试')
  // On the second tap the device can be loaded again and no longer lists the order. Since
  // `isAnswerLost` has kept the form open, `send` reports success without another request, and the
  // bad item leads to the repair form.
  await tap('提交')
  await message('故障详情')
  expect(app.backend.sent('saveCheckDetail')).toHaveLength(1)

  // A new check has no order whose state could show whether it was saved, so only the user can
  // decide whether to send it again.
  await open({ id, type: '1' })
  app.loseOnce('deviceCheck/saveInfo')
  await tap('提交')
  await message('网络连接失败')
  await tap('提交')
  await message(/可能已经生效/)
  await tap('取消')
  // The question also comes after the user has left the page, but not for an upkeep of the same device.
  await open({ id, type: '2' })
  await page.getByPlaceholder('请输入定量内容').fill('1')
  await tap('提交')
  await isLeft()
  // The plan left in the query must not make this look like a different check: the question still
  // has to appear. It stays unanswered, so nothing may have been sent below.
  await open({ id, type: '1', infoUpkeepId: 8 })
  await tap('提交')
  await message(/可能已经生效/)
  expect(app.backend.sent('deviceCheck/saveInfo')).toEqual([])
})

test('a check that a colleague has finished cannot be sent again, and a phone that was asleep reports this too', async () => {
  await app.open(home)
  const { list } = await devices()
  const [first, second] = list.filter(({ itemType, waitCheckNum }) => itemType !== 'JJG' && waitCheckNum)
  // Opens an order and changes an item, then returns a function with which a colleague finishes
  // the same order. The caller thereby decides when this happens.
  const beginCheck = async ({ id }: DeviceRow) => {
    const [order] = (await deviceOf(id)).waitCheckList!
    await open({ id, type: '1', toCarryId: order.id })
    await choice('异常').click()
    const templateQuery = { deviceId: id, domainId: order.id, type: '1' }
    const { list: items } = (await callAsColleague(app, 'templateConfig/app/getInitDetails', templateQuery)) as Template
    return () => callAsColleague(app, 'deviceCheck/saveCheckDetail', { deviceCheckDetails: items, deviceFileList: [] })
  }
  const isClosed = async () => {
    await message('该点检单已完成，不能再修改')
    await expect.element(button('提交')).not.toBeInTheDocument()
    // The page closes without asking although an item was changed, since `useUnsaved` considers
    // changes only while the form is open.
    await back()
    await isLeft()
    // The single recorded call is the colleague's. The list is then emptied so that the second
    // device is counted from zero.
    expect(app.backend.sent('saveCheckDetail')).toHaveLength(1)
    app.backend.calls.splice(0)
  }
  const finish = await beginCheck(first)
  await finish()
  await tap('提交')
  await isClosed()

  const finishOther = await beginCheck(second)
  // The colleague finishes while the phone sleeps. Nothing is tapped afterwards: the reload on
  // waking has to close the form by itself.
  await sleep(finishOther)
  await isClosed()
})

test('a new check is sent even if its device has changed in the meantime', async () => {
  answerAsOthers(200)
  await open({ id: 5, type: '1' })
  await choice('正常').click()
  app.backend.reply('deviceInfo/app/getAllInfo', { id: 5, itemCode: 'SB-5', runStatus: '2' })
  const release = app.hold('deviceInfo/app/getAllInfo')
  // Waking starts a reload of the device, whose answer is held back. A submission without an order
  // does not depend on the device, so the tap during the reload must still lead to one request.
  await sleep()
  await tap('提交')
  release()
  await expect.poll(() => app.backend.sent('deviceCheck/saveInfo')).toHaveLength(1)
})

test('the user is asked before they leave a changed form, and a template without items cannot be sent', async () => {
  answerAsOthers(200)
  await open({ id: 5, type: '2' })
  await choice('异常').click()
  await back()
  await message('有内容还没有保存')
  await tap('取消')
  await expect.element(choice('异常')).toHaveAttribute('aria-checked', 'true')

  app.backend.reply('getInitDetails', { list: null })
  await open({ id: 5, type: '2' })
  await message('暂无数据')
  await expect.element(button('提交')).toBeDisabled()
  // Leaving works without a question, since filling in the template does not count as a change by
  // the user.
  await back()
  await isLeft()
})

test('some tenants allow remarks on good items, others show the files of a template', async () => {
  answerAsOthers(200)
  await open({ id: 5, type: '1' }, 'vantrel/kzriem', 'quondel')
  await expect.element(field('备注')).toBeVisible()
  await open({ id: 5, type: '2' }, 'vantrel/kzriem', 'quondel')
  // Waits for the content first. On a page that is still loading, the two checks for missing
  // elements would pass without proving anything.
  await message('保养详情')
  await expect.element(field('备注')).not.toBeInTheDocument()
  await expect.element(button('模板文件')).not.toBeInTheDocument()

  await open({ id: 5, type: '1' }, 'kzream', 'bremoth')
  await tap('模板文件')
  await message('无模板配置')
  // The loaded template had an id before too, yet no files were found. Only the `checkList` of the
  // device supplies the source, whose id 9 is requested as '9'.
  app.backend.reply('deviceInfo/app/getAllInfo', { id: 5, checkList: [{ checkTemplateId: 9 }] })
  await open({ id: 5, type: '1' }, 'kzream', 'bremoth')
  await tap('模板文件')
  await message('文件列表')
  await expect.poll(() => app.backend.sent('getInfoFileListBySourceId')).toEqual([{ sourceId: '9' }])
})

test('a fault is reported by several people', async () => {
  await app.open(home)
  const { list } = await devices()
  // While the list of users is held back, the form must already show the signed-in user as
  // reporter, and a tap on submit can fall into the picking of people.
  const releaseUsers = app.hold('getUserSelectorList')
  await open({ id: list[0].id, type: '3' })
  await message(list[0].itemCode!)
  await tap('提交')
  await message('请选择故障类别')
  await pick(field('故障类别'), '液压故障')
  await field('故障描述').fill('接头渗油')
  await expect.element(field('上报人')).toHaveValue('陈立群')
  // The people that the user is picking belong to the request.
  await field('上报人').click()
  await tap('提交')
  releaseUsers()
  await choice('韩雪').click()
  await tap('确认')
  await expect.element(field('上报人')).toHaveValue('陈立群,韩雪')
  await tap('提交')
  await isLeft()
  // The two taps may result in one request only. It contains the code of the chosen category
  // instead of its label, and the ids of both reporters joined by a comma.
  expect(app.backend.sent('saveRepair')).toEqual([
    {
      deviceId: list[0].id,
      faultType: '2',
      faultContent: '接头渗油',
      reportTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
      reportBy: 'user-standard,user-hanxue',
    },
  ])
})

function beginAtEight() {
  onTestFinished(() => void vi.useRealTimers())
  // Only `Date` is replaced. Timers keep running, since polling and waiting depend on them. Months
  // count from zero, so 11 is December.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 8) })
}
/** Has the phone sleep until eleven, and submits the form five minutes later. */
async function sendAfterEleven(time: string) {
  await sleep(() => vi.setSystemTime(new Date(2026, 11, 24, 11)))
  await expect.element(field(time)).toHaveValue('2026-12-24 11:00:00')
  // The clock moves on without another sleep, so the field still shows 11:00:00. The 11:05:00 that
  // the callers expect can only come from the renewal during the submission.
  vi.setSystemTime(new Date(2026, 11, 24, 11, 5))
  await tap('提交')
  await isLeft()
}

test('a fault is reported with the current time, not with the time when the page was opened', async () => {
  beginAtEight()
  app.backend.reply('saveRepair', null)
  await open({ id: 5, type: '3' })
  await pick(field('故障类别'), '液压故障')
  await field('故障描述').fill('异响')
  await sendAfterEleven('上报时间')
  expect(app.backend.sent('saveRepair')).toMatchObject([{ reportTime: '2026-12-24 11:05:00' }])
})

test('a repair is sent with the current time too, even if its order was loaded late', async () => {
  beginAtEight()
  app.backend.reply('deviceRepair/getAllInfo', [{ faultContent: '异响', status: '1' }])
  app.backend.reply('editRepair', null)
  const releaseAnswer = app.hold('deviceRepair/getAllInfo')
  await open({ id: 7, deviceId: 5, repairOrderNo: 'WX-7', type: '3', isCarry: true })
  await message('加载中')
  // The form was created at 08:00:00 and its order arrives two seconds later. If filling the form
  // set the time to 08:00:02, this would count as an entry by the user, and the submission would
  // no longer renew it.
  vi.setSystemTime(new Date(2026, 11, 24, 8, 0, 2))
  releaseAnswer()
  await field('处理措施').fill('更换轴承')
  await sendAfterEleven('维修时间')
  expect(app.backend.sent('editRepair')).toMatchObject([{ repairDate: '2026-12-24 11:05:00' }])
})

test('an open repair shows its fault, and can be handled unless a colleague has already done so', async () => {
  await app.open(home)
  const devicesWithRepairs = (await devices()).list.filter(({ waitRepairNum }) => waitRepairNum)
  async function handle({ id: deviceId }: DeviceRow) {
    const [{ id }] = (await deviceOf(deviceId)).waitRepairList!
    // An older link does not contain the order number.
    await open({ id, deviceId, type: '3', isCarry: true })
    await message('故障描述')
    await field('处理措施').fill('更换轴承')
    return id
  }
  const id = await handle(devicesWithRepairs[0])
  await field('耗用工时(小时)').fill('1.5')
  await pick(field('维修类别'), '调整校准')
  // The repair is stored but its answer is lost. `load` then asks for the order by the number it
  // has kept and finds it done, which counts as success. Looking the number up again would fail,
  // as the device no longer lists the order.
  app.loseOnce('editRepair')
  await tap('提交')
  await message('操作成功')
  await isLeft()
  expect(app.backend.sent('editRepair')).toEqual([
    {
      id,
      repairBy: 'user-standard',
      timeConsuming: '1.5',
      repairDate: expect.stringMatching(/:\d\d$/),
      handleContent: '更换轴承',
      repairType: '2',
      sparePart: '',
      repairCost: '',
      deviceFileList: [],
    },
  ])

  const otherId = await handle(devicesWithRepairs[1])
  const handledRepair = { id: otherId, repairBy: 'user-hanxue', repairDate: '2026-12-24 08:00:00', handleContent: '更换密封圈' }
  // The form is already filled in when the colleague saves the same order. The submission must
  // then show the colleague's measures and remove the button.
  await callAsColleague(app, 'deviceRepair/editRepair', handledRepair)
  await tap('提交')
  await message('该维修单已完成')
  await message('更换密封圈')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await back()
  await isLeft()
})

test('the machine data has no values yet, and unknown types show an empty page', async () => {
  await open({ id: 5, type: '4' })
  await message('上模周期(实时)')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await open({ id: 5, type: '5' })
  await expect.element(page.getByRole('heading', { name: '设备', exact: true })).toBeVisible()
  // Neither page may request anything from an address with this part, so the machine page shows
  // its labels without loading values.
  expect(app.backend.calls.filter(({ path }) => path.includes('/em/'))).toEqual([])
})
