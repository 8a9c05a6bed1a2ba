/*
 * Drives the forms for daily hours and for wage groups through the user interface, against a
 * mocked backend. The tests add people through the staff choice, change hours or coefficients, and
 * compare the recorded requests with the input. They also cover answers that are lost or late, a
 * form left open past midnight, and a settled group.
 */
import dayjs from 'dayjs'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, sleep, tap } from '@/testing/phone'
import type { Hours, WageCoefficient, WageGroupForm } from '../records'

const app = useApp()
const hoursField = (name: string) => field(`${name}工时`)
const today = dayjs().format('YYYY-MM-DD')

async function add(...names: RegExp[]) {
  await tap('新增')
  for (const name of names) await choice(name).click()
  await tap('确定')
}
/**
 * Goes one month back from the month that the calendar shows, so it gives the previous month only
 * while the form is on a day of the current one.
 */
async function selectDay(day: number) {
  await field('日期').click()
  await tap('上个月')
  await page.getByRole('gridcell', { name: String(day), exact: true }).click()
  await tap('确定')
}

/**
 * Keeps whole calls instead of bodies, since the day of the saved hours is only in the path.
 */
const savedHours = () => app.backend.calls.filter(({ path }) => path.includes('saveTimeDdurationRecord'))

test('hours of a day are stored, also if the answer is lost, and cannot be removed afterwards', async () => {
  // Both workshops share the factory id 7, so the selection has to go by the unit key to find the
  // right one.
  const workshops = ['装配车间', '包装车间'].map(name => ({ workshopCode: name, workshopDesc: name, factoryId: 7 }))
  app.backend.reply('workshopCell/list', workshops)
  await app.open('/pages/vqlwr/timeReport/index')
  await tap('提交')
  await message('请添加员工')
  await field('生产单元').click()
  await choice('装配车间').click()
  await tap('确认')
  await expect.element(field('生产单元')).toHaveValue('装配车间')

  await add(/^陈立群/, /^林晓梅/, /^赵国强/)
  await tap('删除赵国强')
  await tap('陈立群工时增加')
  await hoursField('林晓梅').fill('25')
  await tap('提交')
  await expect.element(page.getByText('最大为24').first()).toBeVisible()
  // The next submit only rounds 7.256 to 7.26 and says so. The hours go out with the one after it,
  // and once only, although the answer is lost.
  await hoursField('林晓梅').fill('7.256')
  await tap('提交')
  await message('林晓梅工时已调整为7.26')
  app.loseOnce(`saveTimeDdurationRecord/${today}`)
  await tap('提交')
  await message('操作成功')
  expect(savedHours().map(({ path, body }) => [path.split('/').at(-1), body])).toEqual([
    [
      today,
      {
        wageTimeDurationRecordCrForms: [
          { userAccount: 'standard', timeDuration: 9 },
          { userAccount: 'arvelin', timeDuration: 7.26 },
        ],
      },
    ],
  ])
  await expect.element(button('删除林晓梅')).not.toBeInTheDocument()
  await app.open('/pages/vqlwr/timeReport/index')
  await expect.element(hoursField('林晓梅')).toHaveValue('7.26')
  // The stored hours are those of all units.
  await expect.element(field('生产单元')).not.toBeInTheDocument()
})

test('before another day is opened, the user is asked about unsaved hours; a late answer for a previous day is ignored', async () => {
  await app.open('/pages/vqlwr/timeReport/index')
  await add(/^陈立群/)
  await selectDay(3)
  await message(/工时还没有提交/)
  await tap('取消')
  await expect.element(field('日期')).toHaveValue(today)
  await expect.element(hoursField('陈立群')).toHaveValue('8')

  const hoursOf = (userName: string): Hours[] => [{ id: 1, userAccount: userName, userName, timeDuration: '9.500000' }]
  const month = dayjs().subtract(1, 'month').format('YYYY-MM')
  // Sets the reply anew for each request by its date, so that the 3rd and the 4th return different
  // people.
  const { handle } = app.backend
  app.backend.handle = async call => {
    const isThird = String(call.query.date) === `${month}-03`
    if (call.path.endsWith('timeDdurationRecord')) app.backend.reply('timeDdurationRecord', hoursOf(isThird ? '三日' : '四日'))
    return handle(call)
  }
  // The answer for the 3rd is held back until the 4th is on screen, and must then not replace its
  // hours.
  const release = app.hold('timeDdurationRecord', `${month}-03`)
  await selectDay(3)
  await tap('仍要离开')
  await expect.element(hoursField('陈立群')).not.toBeInTheDocument()
  // The calendar already shows the previous month here, so selectDay would go back one month too
  // far.
  await field('日期').click()
  await page.getByRole('gridcell', { name: '4', exact: true }).click()
  await tap('确定')
  await expect.element(hoursField('四日')).toHaveValue('9.5')
  release()
  await hoursField('四日').fill('10')
  await expect.element(hoursField('三日')).not.toBeInTheDocument()
})

test.each([
  { input: 'nothing', messageText: '日期已更新为2026-12-25', day: '2026-12-25' },
  { input: 'hours', messageText: '已填写的是2026-12-24的内容，请核对日期', day: '2026-12-24' },
])(
  'a form that stays open overnight changes to the new day, unless hours were entered: $input',
  async ({ input, messageText, day }) => {
    onTestFinished(() => void vi.useRealTimers())
    // Only the date is faked. Timers keep running, so the page can still load and show messages.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 17) })
    await app.open('/pages/vqlwr/timeReport/index')
    if (input === 'hours') await add(/^陈立群/)
    await sleep(() => vi.setSystemTime(new Date(2026, 11, 25, 8)))
    await message(messageText)
    await expect.element(field('日期')).toHaveValue(day)
    // Without a person, the submit would stop at the empty list.
    if (input === 'nothing') await add(/^陈立群/)
    // The change of day was already noticed when the page was shown again, so this submit is not
    // stopped for it. Hours entered on the 24th are sent under that day.
    await tap('提交')
    await expect.poll(savedHours).toMatchObject([{ path: expect.stringContaining(day) }])
  },
)

const savedGroups = () => app.backend.sent('addCombInfo') as (WageGroupForm & { userWagesList?: WageCoefficient[] })[]

test('a new wage group is saved with people, coefficients and hours, and appears in the list', async () => {
  await app.open('/pages/vqlwr/aggregateReport/index')
  await tap('新增')
  await field('小组名称').fill(' 夜班组 ')
  await tap('提交')
  await message('请选择生产单元')
  await field('生产单元').click()
  await choice('装配一线').click()
  await tap('确认')
  await tap(/^工资系数/)
  await message('请添加员工')
  await add(/^陈立群/, /^林晓梅/, /^孙丽华/)

  await tap(/^工资系数/)
  await field('陈立群工资系数').fill('1.25')
  await choice(/^林晓梅/).click({ position: { x: 20, y: 20 } })
  await tap('确定')
  // The coefficients sent below include neither this person nor the one added next, whose
  // coefficient is viewed but not confirmed.
  await tap('删除孙丽华')
  await add(/^赵国强/)
  // Confirmed coefficients stay, though they are not saved yet.
  await tap(/^工资系数/)
  await expect.element(field('陈立群工资系数')).toHaveValue('1.25')
  await expect.element(choice(/^林晓梅/)).toBeChecked()
  await expect.element(field('赵国强工资系数')).toHaveValue('1')
  await tap('取消')

  app.loseOnce('addCombInfo')
  await tap('提交')
  // The second submit asks first, because the lost request may have taken effect. Cancelling
  // leaves one recorded request.
  await tap('提交')
  await message(/可能已经生效/)
  await tap('取消')
  expect(savedGroups()).toEqual([
    expect.objectContaining({
      groupName: '夜班组',
      timeDay: today,
      productLineName: '装配一线',
      productLineId: expect.any(String),
      wageDurationRecordListVOS: [
        { userAccount: 'standard', userName: '陈立群', timeDuration: 8 },
        { userAccount: 'arvelin', userName: '林晓梅', timeDuration: 8 },
        { userAccount: 'quondel', userName: '赵国强', timeDuration: 8 },
      ],
      userWagesList: [
        expect.objectContaining({ userName: '陈立群', wageCoefficient: 1.25, type: 1 }),
        expect.objectContaining({ userName: '林晓梅', wageCoefficient: 1, type: 2 }),
      ],
    }),
  ])
  await back()
  await tap('仍要离开')
  await expect.element(page.getByText('夜班组')).toBeVisible()
})

test('hours of a stored group can only be increased, a removed member comes back unchanged, and other stored fields are kept', async () => {
  const stored = { groupName: '甲', timeDay: '2026-01-05', productLineId: 4, productLineName: '一线', isUpdate: 1, creator: 'x' }
  const member = (id: number, userAccount: string, userName: string) => ({ id, userAccount, userName, timeDuration: '6.00' })
  app.backend.reply('combDetail', {
    ...stored,
    wageDurationRecordListVOS: [member(1, 'standard', '陈立群'), member(2, 'arvelin', '林晓梅')],
  })
  app.backend.reply('addCombInfo', null)
  // The id comes from the address as text and is added to the body, since the stored record has
  // none.
  await app.open('/pages/vqlwr/aggregateReport/detail?combInfoId=12')
  await expect.element(field('小组名称')).toHaveAttribute('readonly')
  await expect.element(field('生产单元')).not.toBeInTheDocument()
  await hoursField('陈立群').fill('5')
  // Leaving the hours field corrects 5 to the stored minimum of 6. One step up then gives the 7
  // that is sent.
  await tap('删除林晓梅')
  await expect.element(page.getByText('最小为6').first()).toBeVisible()
  await expect.element(hoursField('陈立群')).toHaveValue('6')
  await tap('陈立群工时增加')
  await tap('删除林晓梅')
  // The stored record is used again, with its id 2 and 6 hours, instead of a new member with 8.
  await add(/^林晓梅/)
  await tap('提交')
  await expect.poll(savedGroups).toEqual([
    {
      ...stored,
      id: '12',
      wageDurationRecordListVOS: [
        { ...member(1, 'standard', '陈立群'), timeDuration: 7 },
        { ...member(2, 'arvelin', '林晓梅'), timeDuration: 6 },
      ],
    },
  ])
})

test('a settled group is read-only', async () => {
  await app.open('/pages/vqlwr/aggregateReport/index')
  await page.getByText('装配早班组').nth(1).click()
  await expect.element(hoursField('蒋志强')).toBeDisabled()
  for (const name of ['删除蒋志强', '新增', '提交']) await expect.element(button(name)).not.toBeInTheDocument()
  await tap(/^工资系数/)
  await expect.element(field('蒋志强工资系数')).toBeDisabled()
  // The click would clear the choice in an editable group. Here it has to stay checked.
  await choice(/^蒋志强/).click({ position: { x: 20, y: 20 } })
  await expect.element(choice(/^蒋志强/)).toBeChecked()
})
