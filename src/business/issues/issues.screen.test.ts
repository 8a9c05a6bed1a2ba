/*
 * Plays the life of an issue through the screens, from its report to its closing, and checks the
 * request bodies on the way. The first test runs once per entry of `editions`, which holds the
 * wording, buttons, required fields and endpoint base that differ. It switches between two
 * accounts, because the one who raises an issue also closes it, while a colleague handles it. The
 * second test covers the filters of the list and follows the latest `queryPage` request.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pick, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'

const app = useApp()
const requestsTo = (ending: string) => app.backend.sent(`questionTask/${ending}`)
const card = (text: string) => page.getByRole('article').filter({ hasText: text })
const act = (text: string, action: string) => card(text).getByRole('button', { name: action }).click()
const tab = (name: string | RegExp) => page.getByRole('tab', { name })
const isAt = (end: string) => expect.poll(() => location.hash).toContain(`issuesList/${end}`)

async function attach(kind: '图片' | '视频', name: string) {
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText(kind), new File(['x'], name, { type: kind === '图片' ? 'image/png' : 'video/mp4' }))
  // The delete button is awaited so that the next step starts with the file already listed.
  await expect.element(button(`删除${name}`)).toBeVisible()
}

interface Edition {
  account: Account
  /** Another account with the same pages. */
  colleague: Account
  folder: string
  word: string
  /** Buttons that the colleague taps until the handling opens. */
  steps: string[]
  /** Required fields, in the order of their messages. */
  missing: string[]
  result: [label: string, code: string]
  base: string
}
/**
 * `steps` and `missing` are ordered: the test taps and fills in exactly this sequence, so a
 * reordered entry fails. The vantrel edition has no 响应 step and does not require 问题说明.
 */
const editions: Edition[] = [
  {
    account: 'standard',
    colleague: 'quondel',
    folder: '/pages/kzrpm',
    word: '问题',
    steps: ['认领', '响应', '处理'],
    missing: ['问题说明', '处理措施', '异常原因', '处理结果'],
    result: ['未处理', '2'],
    base: '/pm/web/',
  },
  {
    account: 'vantrel',
    colleague: 'lumbrisk',
    folder: '/pages/vantrel/kzripm',
    word: '异常',
    steps: ['认领', '处理'],
    missing: ['处理措施', '异常原因', '处理结果'],
    result: ['未处理仍需跟进', '4'],
    base: '/ipem/ipm/web/',
  },
]
const [standard] = editions
const list = ({ folder }: Edition) => `${folder}/issuesList/index`

test.each(editions)(
  'in $account an issue with a picture and a video is claimed, handled and closed, each by the right user',
  async edition => {
    const { account, colleague, word, steps, missing, result, base } = edition
    await app.open(list(edition), account)
    await tap(`新增${word}`)
    await tap('提交')
    await message(`${word}类别不能为空`)
    await pick(field(`${word}类别`), '物料异常')
    await tap('保存')
    await message(`${word}明细不能为空`)
    await pick(field(`${word}明细`), '来料不良')
    await pick(field('工厂'), '第一工厂')
    await pick(field('生产车间'), '机加工车间')
    // The production line is not selected yet, so its picker opens first.
    await pick(field('工位'), '精加工线', '检测工位')
    await field(`${word}描述`).fill(' 端盖有裂纹 ')
    // The video is attached before the picture, so that the check of `accessoryList` proves the
    // sorting and not just the order of the uploads.
    await attach('视频', 'b.mp4')
    await attach('图片', 'a.png')
    await tap('提交')
    await message('操作成功')
    await isAt('index')

    // The body carries codes instead of labels. The blanks typed around the description are gone,
    // and the warehouse that was never picked is sent as an empty string.
    const issue = {
      questionCategory: '2',
      questionDetails: '201',
      questionDesc: '端盖有裂纹',
      factoryCode: 'F1',
      storehouseCode: '',
      workshopCode: 'C02',
      productionLineCode: 'L21',
      stationCode: 'L21-2',
    }
    expect(requestsTo('insertPm')).toEqual([issue])
    // The service assigns the id, so any text that is not empty is accepted.
    const taskId = expect.stringMatching(/./)
    expect(requestsTo('insertRecord')).toEqual([{ taskId, recordDesc: '新增' }])
    const [{ accessoryList }] = requestsTo('insertImg') as { accessoryList: object[] }[]
    expect(accessoryList).toMatchObject([{ fileName: 'a.png' }, { fileName: 'b.mp4' }])
    expect(JSON.stringify(accessoryList)).not.toMatch(/url|tempFilePath|ticket/)
    // The base path shows that the request went to the endpoints of this edition, which the ending
    // alone would not tell.
    expect(app.backend.calls.some(({ path }) => path.includes(`${base}questionTask/insertPm`))).toBe(true)

    await app.open(list(edition), colleague)
    for (const step of steps) {
      await act('端盖有裂纹', step)
      await message('操作成功')
    }
    await isAt('dispose/index')
    // Each round submits, expects the message for the first field still missing, and fills that
    // field. In the standard edition this takes four rounds, and the next submit, after the loop,
    // goes through.
    for (const label of missing) {
      await tap('提交')
      await message(`${label}不能为空`)
      if (label === '异常原因') await pick(field(label), '质量异常')
      else if (label === '处理结果') await choice(result[0]).click()
      else await field(label).fill(`${label}：更换`)
    }
    // Entries stay while the user reads the report on another tab.
    await tab(`${word}信息`).click()
    for (const name of ['来料不良', '第一工厂', '机加工车间', '精加工线', '检测工位']) await message(name)
    await expect.element(button('b.mp4')).toBeVisible()
    await tab(`${word}处理`).click()
    await attach('图片', 'c.png')
    await tap('提交')
    await isAt('index')
    // Claiming and responding use endpoints of their own, so the one status change comes from 处理,
    // which sets 5.
    expect(requestsTo('updateTaskStatus')).toEqual([{ taskIdPm: taskId, status: 5 }])
    // A field that is not required and was left empty is still sent, as `''`. The vantrel body
    // also repeats the category detail of the report, 201, because nobody changed it.
    expect(requestsTo('insertDealPm')).toEqual([
      {
        id: taskId,
        dealQuestionDesc: missing.includes('问题说明') ? '问题说明：更换' : '',
        treatmentMeas: '处理措施：更换',
        abnormal: '3',
        longTerm: false,
        processResult: result[1],
        ...(account === 'vantrel' && { questionDetails: '201' }),
      },
    ])
    expect(requestsTo('insertImg')).toMatchObject([{ fileType: 3, accessoryList: [{ fileName: 'c.png' }] }])

    // The user who has raised the issue sees the handling before closing it, and can comment on it.
    await app.open(list(edition), account)
    // Tapping the card itself, not one of its buttons, opens the issue for reading, so the submit
    // button must be absent.
    await card('端盖有裂纹').getByText('申请时间').click()
    await expect.element(field('处理结果')).toHaveValue(result[0])
    await expect.element(field('处理措施')).toHaveValue('处理措施：更换')
    await expect.element(button('提交')).not.toBeInTheDocument()
    await field('发表评论').fill('谢谢')
    await tap('发送')
    await expect.element(page.getByText('谢谢', { exact: true })).toBeVisible()
    await tab('操作记录').click()
    await message('操作内容：提交处理')
    await back()
    await act('端盖有裂纹', '关闭')
    await tap('确定')
    await message('操作成功')
    // The name of the tab also contains a count, so it is matched by pattern.
    await tab(/已关闭/).click()
    await expect.element(card('端盖有裂纹')).toBeVisible()
    await expect.element(tab(/已关闭/)).toHaveTextContent('已关闭(1)')
  },
)

test('the list is filtered by tab, by number and by levels that depend on each other', async () => {
  await app.open(list(standard))
  // Requests follow a tap with a delay, so the latest one is polled until it matches.
  const lastQuery = () => requestsTo('queryPage').at(-1)
  await tab(/我发起的/).click()
  await expect.poll(lastQuery).toMatchObject({ headQuery: 'mySponsor', currentPage: 1, pageSize: 20, factoryCode: '' })
  // The number is typed with blanks around it and must arrive as `WT2`, while the tab chosen
  // before stays in the query.
  await page.getByRole('searchbox').fill(' WT2 ')
  await userEvent.keyboard('{Enter}')
  await expect.poll(lastQuery).toMatchObject({ headQuery: 'mySponsor', questionRequisition: 'WT2' })
  await tap('筛选')
  // A station depends on a production unit, so its picker asks for that first instead of opening.
  await field('工位').click()
  await message('请先选择生产单元')
  await pick(field('工厂'), '第一工厂')
  await pick(field('生产车间'), '装配车间')
  await pick(field('生产单元'), '装配一线')
  await pick(field('工位'), '检测工位')
  await expect.poll(lastQuery).toMatchObject({ workshopCode: 'C01', productionLineCode: 'L11', stationCode: 'L11-2' })
  // Changing a level clears what lies below it: the unit goes from L11 to L12, and the station
  // L11-2 becomes empty.
  await pick(field('生产单元'), '装配二线')
  await expect.poll(lastQuery).toMatchObject({ productionLineCode: 'L12', stationCode: '' })
  await pick(field('发起人'), '韩雪')
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  // Clearing the factory empties the workshop and the unit too. The sponsor does not depend on a
  // level and stays.
  await tap('清除第一工厂')
  await expect
    .poll(lastQuery)
    .toMatchObject({ factoryCode: '', workshopCode: '', productionLineCode: '', sponsorUser: 'user-hanxue' })
})
