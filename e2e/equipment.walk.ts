/*
 * Two phone pages with different accounts share the state of one device: the first reports a fault
 * found in a check, the second repairs it, and the first then finds both in the history. The
 * number of open checks is read at the start and compared after the check. A second test saves an
 * upkeep for each of two devices, with and without a choice of plan.
 */
import { expect, test } from 'vitest'
import { button, field, message, pick, scan, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()
/**
 * The content is a single character and no real picture, as the tests look at the file's name and
 * not at its image.
 */
const photo = { name: '主轴.png', mimeType: 'image/png', buffer: Buffer.from('1') }

test('a check finds a fault, which is reported at once, and a colleague repairs it', async () => {
  const page = await phone.signIn()
  await tap(page, /设备台账/)
  await page.getByRole('article').first().waitFor()
  await scan(page, 'SB-0301')
  await page.getByRole('heading', { name: '设备详情' }).waitFor()
  // The first digits of the tab's text are the count, so 点检(3) gives 3, and 点检(2) is expected
  // after the check. A label without digits would make the test fail here.
  const openChecks = Number(/\d+/.exec((await page.getByRole('tab', { name: '点检' }).textContent())!)![0])
  await touch(page.getByRole('article').filter({ hasText: '点检项' }).first())

  // Several items offer the same choices, so the radio is looked for within the group of its item.
  await touch(page.getByRole('radiogroup', { name: '主轴运转有无异响' }).getByRole('radio', { name: '异常' }))
  await field(page, '备注').fill('高速时有异响')
  await field(page, /液压站压力/).fill('4.0')
  await tap(page, '提交')
  // The coolant is the fifth item and still has no value, so this submit is refused with its row
  // number.
  await message(page, '序号5请输入定量内容')
  await field(page, /冷却液浓度/).fill('7')
  // The wait starts after the refused submit, so it belongs to the second tap.
  const checkRequest = page.waitForRequest(/saveCheckDetail$/)
  await tap(page, '提交')
  // The items appear in the order of their rows. The guide rail and the door were not touched and
  // carry '1', the faulty spindle carries '2', and measured items carry their value as a text.
  expect((await checkRequest).postDataJSON().deviceCheckDetails).toMatchObject([
    { project: '主轴', doneStatus: '2', remark: '高速时有异响' },
    { project: '导轨', doneStatus: '1', remark: '' },
    { project: '液压站', doneMessage: '4.0' },
    { project: '防护门', doneStatus: '1' },
    { project: '冷却液', doneMessage: '7' },
  ])

  await page.getByRole('heading', { name: '设备维修' }).waitFor()
  await pick(page, button(page, '故障类别'), '机械故障')
  await field(page, '故障描述').fill('主轴高速时有异响')
  const reportRequest = page.waitForRequest(/saveRepair$/)
  await tap(page, '提交')
  expect((await reportRequest).postDataJSON()).toMatchObject({ faultContent: '主轴高速时有异响', reportBy: 'user-standard' })
  // The check is no longer open, and the repair is.
  await page
    .getByRole('tab')
    .filter({ hasText: `点检(${openChecks - 1})` })
    .waitFor()

  // The colleague gets a page of their own, while the first page stays open and is used again for
  // the history.
  const colleague = await phone.signIn('ostrelk')
  await tap(colleague, /设备台账/)
  await colleague.getByRole('article').first().waitFor()
  await scan(colleague, 'SB-0301')
  await tab(colleague, '维修')
  await touch(colleague.getByRole('article').filter({ hasText: '维修人' }).first())
  await colleague.getByText('主轴高速时有异响').waitFor()
  await field(colleague, '处理措施').fill('更换轴承')
  await tap(colleague, '添加附件')
  await colleague.getByLabel('图片').setInputFiles(photo)
  await button(colleague, photo.name).waitFor()
  const repairRequest = colleague.waitForRequest(/editRepair$/)
  await tap(colleague, '提交')
  expect((await repairRequest).postDataJSON()).toMatchObject({
    repairBy: 'user-ostrelk',
    handleContent: '更换轴承',
    deviceFileList: [{ fileName: photo.name }],
  })

  // The history contains the repair and the check with their results.
  await tap(page, '返回')
  await touch(page.getByRole('article').first())
  await tab(page, '设备履历')
  const history = page.locator('.time-line')
  for (const [event, text] of [
    [/维修/, '更换轴承'],
    [/点检/, '高速时有异响'],
  ] as const) {
    await touch(history.getByRole('listitem').filter({ hasText: event }).getByRole('button').first())
    await page.getByRole('dialog').getByText(text).waitFor()
    // Going back closes the dialog, which would otherwise cover the next entry of the history.
    await page.goBack()
  }
})

test('an upkeep by one of two plans is saved once, whether the service answers 0 or 200', async () => {
  const page = await phone.signIn()
  await tap(page, /设备台账/)
  // The rest element collects the plan names: one for the first device, an empty list for the
  // second. The list's length then decides which field is filled in below.
  for (const [code, ...plans] of [['SB-0301', '机加工设备年度保养'], ['SB-0302']]) {
    await page.getByRole('article').first().waitFor()
    await scan(page, code)
    await pick(page, button(page, '新增保养'), ...plans)
    await page.getByRole('heading', { name: '设备保养' }).waitFor()
    await page.getByRole('radio').first().waitFor()
    await field(page, plans.length ? '几何精度校准' : '主轴温升').fill('0.006')
    const saveRequest = page.waitForRequest(/saveUpkeep$/)
    await tap(page, '提交')
    expect((await saveRequest).postDataJSON().infoUpkeepId).toMatch(/^infoUpkeep/)
    await page.getByRole('heading', { name: '设备详情' }).waitFor()
    await tap(page, '返回')
  }
})
