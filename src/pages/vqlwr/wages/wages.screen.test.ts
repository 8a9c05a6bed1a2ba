/*
 * Drives the daily hours report and the wage group screens in a browser against a simulated
 * backend, then compares what the user sees with the bodies that were sent. Each test gets a new
 * backend from useApp, so replies and handlers set in one do not reach the next. Within a test the
 * order counts: replies, holds and lost answers must be in place before the tap that triggers the
 * call.
 */
import dayjs from 'dayjs'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, sleep, tap } from '@/testing/phone'
import type { Hours, WageCoefficient, WageGroupForm } from '../records'

const app = useApp()
const hoursOf = (name: string) => field(`${name}工时`)
const today = dayjs().format('YYYY-MM-DD')

async function add(...names: RegExp[]) {
  await tap('新增')
  for (const name of names) await choice(name).click()
  await tap('确定')
}
/**
 * Picks from the previous month, so the day differs from today whatever the date of the run.
 */
async function turnTo(day: number) {
  await field('日期').click()
  await tap('上个月')
  await page.getByRole('gridcell', { name: String(day), exact: true }).click()
  await tap('确定')
}

/**
 * The day ends the path, so the name is looked for inside it. app.open empties the recorded calls:
 * read them before opening a page again.
 */
const savedHours = () => app.backend.calls.filter(({ path }) => path.includes('saveTimeDdurationRecord'))

test('hours of a day are entered and kept, also when the answer is lost; those that are stored stay', async () => {
  // Both workshops share factory id 7, so a selection matched by id could show the wrong one.
  // Units are told apart by a key made from the workshop code.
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
  await hoursOf('林晓梅').fill('25')
  await tap('提交')
  await expect.element(page.getByText('最大为24').first()).toBeVisible()
  // Two decimal places are kept, so 7.256 becomes 7.26. The tap that leaves the field only reports
  // this; saving takes another tap.
  await hoursOf('林晓梅').fill('7.256')
  await tap('提交')
  await message('林晓梅工时已调整为7.26')
  // The backend stores the hours but the answer is lost. Success must still be shown, with a
  // single save among the calls.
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
  await expect.element(hoursOf('林晓梅')).toHaveValue('7.26')
  // All of the day are there.
  await expect.element(field('生产单元')).not.toBeInTheDocument()
})

test('another day asks before hours are lost, and shows its own, whichever answer comes last', async () => {
  await app.open('/pages/vqlwr/timeReport/index')
  await add(/^陈立群/)
  await turnTo(3)
  await message(/工时还没有提交/)
  await tap('取消')
  await expect.element(field('日期')).toHaveValue(today)
  await expect.element(hoursOf('陈立群')).toHaveValue('8')

  const worked = (userName: string): Hours[] => [{ id: 1, userAccount: userName, userName, timeDuration: '9.500000' }]
  const month = dayjs().subtract(1, 'month').format('YYYY-MM')
  const { handle } = app.backend
  // A reply is set by path alone, so it is replaced just before each call, according to the day
  // asked for.
  app.backend.handle = async call => {
    const isThird = String(call.query.date) === `${month}-03`
    if (call.path.endsWith('timeDdurationRecord')) app.backend.reply('timeDdurationRecord', worked(isThird ? '三日' : '四日'))
    return handle(call)
  }
  // This hold wraps the handler above and waits before calling it. The reply for the third is thus
  // set only on release, after the fourth has been answered.
  const release = app.hold('timeDdurationRecord', `${month}-03`)
  await turnTo(3)
  await tap('仍要离开')
  await expect.element(hoursOf('陈立群')).not.toBeInTheDocument()
  await field('日期').click()
  await page.getByRole('gridcell', { name: '4', exact: true }).click()
  await tap('确定')
  await expect.element(hoursOf('四日')).toHaveValue('9.5')
  release()
  // Typing gives the late answer time to arrive; otherwise its absence would prove little.
  await hoursOf('四日').fill('10')
  await expect.element(hoursOf('三日')).not.toBeInTheDocument()
})

test.each([
  { entered: 'nothing', told: '日期已更新为2026-12-25', day: '2026-12-25' },
  { entered: 'hours', told: '已填写的是2026-12-24的内容，请核对日期', day: '2026-12-24' },
])(
  'hours that stay open overnight are for the new day, unless something was entered: $entered',
  async ({ entered, told, day }) => {
    onTestFinished(() => void vi.useRealTimers())
    // Only Date is faked, so timers keep running and waiting still works. Month 11 is December.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 17) })
    await app.open('/pages/vqlwr/timeReport/index')
    if (entered === 'hours') await add(/^陈立群/)
    await sleep(() => vi.setSystemTime(new Date(2026, 11, 25, 8)))
    await message(told)
    await expect.element(field('日期')).toHaveValue(day)
    // Without a member the form would refuse to send.
    if (entered === 'nothing') await add(/^陈立群/)
    await tap('提交')
    await expect.poll(savedHours).toMatchObject([{ path: expect.stringContaining(day) }])
  },
)

const saved = () => app.backend.sent('addCombInfo') as (WageGroupForm & { userWagesList?: WageCoefficient[] })[]

test('a new wage group gets people, coefficients and hours, and stands in the list', async () => {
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
  // Changed after the coefficients were confirmed: 孙丽华 must be missing from the body, and 赵国强 has
  // hours but no coefficient there, since the second dialog is cancelled.
  await tap('删除孙丽华')
  await add(/^赵国强/)
  // What was confirmed is still there, and does not wait for the service.
  await tap(/^工资系数/)
  await expect.element(field('陈立群工资系数')).toHaveValue('1.25')
  await expect.element(choice(/^林晓梅/)).toBeChecked()
  await expect.element(field('赵国强工资系数')).toHaveValue('1')
  await tap('取消')

  // The group is created although its answer is lost. The second tap must ask first, and
  // cancelling leaves one call.
  app.loseOnce('addCombInfo')
  await tap('提交')
  await tap('提交')
  await message(/可能已经生效/)
  await tap('取消')
  expect(saved()).toEqual([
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

test('hours of a stored group only grow; who was removed comes back as he was; all else that the service has goes along', async () => {
  // isUpdate 1 is not settled, so editing is possible. The form has no field for creator, which
  // must come back unchanged.
  const stored = { groupName: '甲', timeDay: '2026-01-05', productLineId: 4, productLineName: '一线', isUpdate: 1, creator: 'x' }
  const member = (id: number, userAccount: string, userName: string) => ({ id, userAccount, userName, timeDuration: '6.00' })
  app.backend.reply('combDetail', {
    ...stored,
    wageDurationRecordListVOS: [member(1, 'standard', '陈立群'), member(2, 'arvelin', '林晓梅')],
  })
  app.backend.reply('addCombInfo', null)
  await app.open('/pages/vqlwr/aggregateReport/detail?combInfoId=12')
  await expect.element(field('小组名称')).toHaveAttribute('readonly')
  await expect.element(field('生产单元')).not.toBeInTheDocument()
  await hoursOf('陈立群').fill('5')
  // This tap only leaves the field, which returns from 5 to the stored 6. 林晓梅 is still there and
  // is removed by the later tap.
  await tap('删除林晓梅')
  await expect.element(page.getByText('最小为6').first()).toBeVisible()
  await expect.element(hoursOf('陈立群')).toHaveValue('6')
  await tap('陈立群工时增加')
  await tap('删除林晓梅')
  // Restored from the stored hours with id 2 and 6 hours, not as a new member with 8.
  await add(/^林晓梅/)
  await tap('提交')
  // toEqual ignores undefined properties, so the unset userWagesList need not be listed.
  await expect.poll(saved).toEqual([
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

test('of a settled group nothing can be changed', async () => {
  await app.open('/pages/vqlwr/aggregateReport/index')
  await page.getByText('装配早班组').nth(1).click()
  await expect.element(hoursOf('蒋志强')).toBeDisabled()
  // Checked once the hours are visible, because on a page still loading the buttons would be
  // absent anyway.
  for (const name of ['删除蒋志强', '新增', '提交']) await expect.element(button(name)).not.toBeInTheDocument()
  await tap(/^工资系数/)
  await expect.element(field('蒋志强工资系数')).toBeDisabled()
  await choice(/^蒋志强/).click({ position: { x: 20, y: 20 } })
  await expect.element(choice(/^蒋志强/)).toBeChecked()
})
