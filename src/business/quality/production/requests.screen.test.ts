/*
 * Runs the inspection list in a browser against a simulated backend and checks how a scanned
 * production task without an inspection leads to a request for one. Replies are held back or
 * replaced, so that answers arrive late or as refusals, and the recorded requests are compared
 * with what the user sees.
 */
import { envelope } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, message, pause, scan, tap } from '@/testing/phone'

const app = useApp()
const list = 'taskCheckout/list'
const lastList = () => app.backend.sent(list).pop()
async function openList(kind: string) {
  await app.open(`/pages/_bremoth/kzrmqr/${kind}/index`, 'bremoth')
  await expect.element(page.getByRole('tab', { name: /全部任务/ })).toBeVisible()
}

test('a production task is sent to inspection once, when the user agrees, and then shows its inspection', async () => {
  await openList('fai')
  await scan('SC2602#10')
  await message('无检验任务，是否送首件检验？')
  // The next code withdraws the question, so that nobody confirms it for another task.
  const giveNext = app.hold('search', 'SC2602#20')
  await scan('SC2602#20')
  await expect.element(button('确定')).not.toBeInTheDocument()
  giveNext()
  await message('无检验任务，是否送首件检验？')
  // While this reply is held, the request is still under way, so neither the second click nor
  // another scan of the same code may bring up the question or send again.
  const giveSent = app.hold('postQrProcessInspectSend')
  await button('确定').dblClick()
  await scan('SC2602#20')
  await pause(300)
  await expect.element(button('确定')).not.toBeInTheDocument()
  giveSent()
  await message('送检成功')
  await expect.element(button('认领')).toBeVisible()
  await expect.poll(lastList).toMatchObject({ taskCode: 'SC2602#20', statusList: '1,2,3' })
  // `toEqual` with one entry proves that the double click sent a single request, and that nothing
  // was sent for `SC2602#10`, whose question was withdrawn.
  expect(app.backend.sent('postQrProcessInspectSend')).toEqual([
    { id: expect.stringMatching(/^workOrderProduction-/), sendType: '0' },
  ])
})

// The patrol case answers with code 200 and a text but no task, so the code alone must not count
// as success.
test.each([
  {
    title: 'a refused send',
    kind: 'fai',
    code: 'SC2602#10',
    reply: ['postQrProcessInspectSend', envelope({ code: 400, msg: '该任务不能送检' })],
    question: '无检验任务，是否送首件检验？',
    notice: '该任务不能送检',
  },
  {
    title: 'a patrol that was not made',
    kind: 'ipqc',
    code: 'SC2602#10',
    reply: ['taskCheckout/addIPQCTask', envelope({ code: 200, message: '未配置巡检方案' })],
    question: '无检验任务，是否申请巡检？',
    notice: '未配置巡检方案',
  },
  { title: 'a closed production task', kind: 'ipqc', code: 'SC2600#10', notice: '此生产任务已关闭' },
  {
    title: 'a code of no production task',
    kind: 'fai',
    code: 'SC260',
    reply: ['kzrMeWorkOrderProduction/search', { type: '1' }],
    notice: '无生产任务信息，请确认生产任务单号',
  },
] as { title: string; kind: string; code: string; reply?: [string, unknown]; question?: string; notice: string }[])(
  'after $title the user is told why, and sees all tasks again',
  async ({ kind, code, reply, question, notice }) => {
    if (reply) app.backend.reply(...reply)
    await openList(kind)
    await scan(code)
    if (question) {
      await message(question)
      await tap('确定')
    }
    await message(notice)
    await expect.poll(lastList).toMatchObject({ headQuery: '', keyword: '', currentPage: '1' })
    // The failure notice alone would not rule out that a success message was shown as well.
    await expect.element(page.getByText(/成功/)).not.toBeInTheDocument()
  },
)

test('a user who returns from the last inspection is not asked to request another one', async () => {
  let isDone = false
  // The reply is a function, so it reads `isDone` at each request: one inspection before the
  // visit, none once the flag is set.
  app.backend.reply(list, () => {
    const records = isDone ? [] : [{ id: '1', status: '2', productionWorkNo: 'GD-1.' }]
    return { records, total: records.length }
  })
  await openList('fai')
  await scan('SC2601#10')
  await message('生产任务：SC2601#10')
  await page.getByText('GD-1.').click()
  isDone = true
  await back()
  await message('该生产任务没有要检验的任务')
  // Gives an unwanted question time to appear, as the check for its absence would pass at once.
  await pause(300)
  await expect.element(button('确定')).not.toBeInTheDocument()
  await tap('申请检验')
  await message('无检验任务，是否送首件检验？')
})
