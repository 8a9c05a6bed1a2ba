/*
 * Tests reporting by weight in a browser, from scanning a card to correcting and deleting the
 * booked record. The helpers lead to the report page, and each test then holds, loses or replaces
 * backend answers at a chosen moment. What matters throughout is that input survives reloads, that
 * nothing is booked twice, and that a lost answer is not taken for a failed request. The checks
 * compare both the screen and the bodies sent.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { hasOpenCalls } from '@/kit/notices/loading'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pause, pick, press, pullDown, scan, tap } from '@/testing/phone'
import { weighing } from './service'

const app = useApp()
/**
 * The counts below rely on "insert" not matching `insertOpWeight`, which is sent in the same test.
 */
const sentBodies = (ending: string) => app.backend.sent(`productionReportRecord/${ending}`)
/**
 * The match is exact because 报工 is also the start of 报工记录.
 */
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const openCard = async (code: string, operation: string) => {
  await scan(code)
  await tap('确认')
  await tap(operation)
}
const open = async () => {
  await app.open('/pages/_pelmora/kzrfme/reportSelect/index', 'pelmora')
  await message('扫描报工')
}
/**
 * Waits for the progress text, so that the details are loaded before a test types anything.
 */
const openReport = async () => {
  await open()
  await openCard('LZK2601', '粗车外圆')
  await message('40 千件 / 1048 KG')
}

test('a flow card shows the operations that can be reported; only the card scanned last counts', async () => {
  await open()
  const sentQueries = () => app.backend.sent('queryOpByProcessCode')
  // Only the answer for the first card is held. It is released after the second scan and must not
  // replace the number of the newer card.
  const releaseFirst = app.hold('queryOpByProcessCode', 'LZK2600')
  await scan('{"processCode":"LZK2600","orderCode":"SC2600"}')
  await tap('确认')
  await scan('LZK2602')
  releaseFirst()
  await expect.element(field('编号')).toHaveValue('LZK2602')
  await tap('确认')
  await message('可执行操作：')
  expect(sentQueries()).toEqual([
    { code: 'LZK2600', processCode: 'LZK2600', orderCode: 'SC2600', terminal: 2 },
    { code: 'LZK2602', terminal: 2 },
  ])
  await back()

  await scan('{"processCode":"LZK2600","orderCode":"SC2600"}')
  await tap('确认')
  await message(/工单已关闭\s+不可进行报工操作/)
  await tap('确认')
  // A refused number can be corrected, and is then sent without the other fields of its label.
  await tap('输入报工')
  await expect.element(field('编号')).toHaveValue('LZK2600')
  await field('编号').fill(' SC2601 ')
  await tap('确认')
  await message('LZK2601')
  // Index 3 is the fourth query, after two for the label and one for LZK2602. The typed spaces are
  // trimmed.
  expect(sentQueries()[3]).toEqual({ code: 'SC2601', terminal: 2 })
})

test('a barrel is weighed with a calibrated piece weight, and booked once', async () => {
  await openReport()
  await pick(button('桶型自重'), '大铁桶')
  await field('毛重').fill('125.5')
  // The progress is reloaded, and the input stays.
  const releaseDetail = app.hold('queryDetail')
  await pullDown()
  // Net weight is gross weight less the barrel: 125.5 − 12.3 = 113.2.
  await expect.element(field('净重')).toHaveValue('113.2')
  await button('标准校准').click()
  await field('数量').fill('200')
  await field('重量').fill('5.3')
  // 5.3 KG divided by 200 pieces gives 0.0265 KG each.
  await expect.element(field('单重')).toHaveValue('0.0265 KG')
  await tap('确认校验')
  await message('保存成功')
  // Pressed while the progress is still held back: nothing may be booked, and the user is asked to
  // check the refreshed content first.
  press(button('确认报工'))
  releaseDetail()
  await message('内容刚刚更新，请核对后再提交')
  // 113.2 / 0.0265 is about 4272 pieces, shown as 4.27 thousand.
  await expect.element(field('实际数量')).toHaveValue('4.27')
  expect(sentBodies('insertOpWeight')).toEqual([
    { opCode: '20', routeCode: 'GY-M-2001', itemCode: 'M-2001', weightNumber: 200, netWeight: 5.3, standardPieceWeight: 0.0265 },
  ])

  // The backend books this report but its answer gets lost. The second press must not send another
  // one.
  app.loseOnce('productionReportRecord/insert')
  const report = button('确认报工')
  press(report)
  press(report)
  // The report was booked, as the progress shows, though its answer was lost.
  await message('44.27 千件 / 1161.2 KG')
  await tap('确认报工')
  await message(/可能已经生效/)
  // Declining the question sends nothing, so the count stays at one.
  await tap('取消')
  expect(sentBodies('insert')).toHaveLength(1)
  expect(sentBodies('insert')[0]).toMatchObject({
    barrelType: '12.3',
    machineNo: 125.5,
    operateWeight: 113.2,
    operateNum: 4.27,
    terminal: 2,
  })
  // The question also appears after the page was left and opened again.
  await back()
  await tap('仍要离开')
  await openCard('LZK2601', '粗车外圆')
  await field('净重').fill('20')
  await tap('确认报工')
  await message(/可能已经生效/)
  await tap('确定')
  await message('报工成功！是否继续报工？')
  await tap('确定')
  // The form is reset, so that the next tap does not book the same barrel again.
  await expect.element(field('净重')).toHaveValue('')
  await tap('确认报工')
  await message('请输入实际数量')
  // The second booking is the one confirmed after reopening; the attempt with the emptied form was
  // stopped before sending.
  expect(sentBodies('insert')).toHaveLength(2)
})

test('a new piece weight does not change the entered barrel, and the page cannot be left before a report is answered', async () => {
  await openReport()
  await field('净重').fill('113.2')
  await expect.element(field('实际数量')).toHaveValue('4.32')
  const { base, report } = (await weighing.getDetail({ orderCode: 'SC2601', opCode: '20' })).data!
  // The reloaded defaults differ from the form in piece weight and quality. With 0.0265 the
  // quantity would become 4.27, so 4.32 shows that it was not recalculated, and 良品 must stay
  // checked although the new default is "0".
  const changedDetail = {
    base: { ...base, operateNum: 41 },
    report: { ...report, standardPieceWeight: '0.026500', quality: '0' },
  }
  app.backend.reply('queryDetail', changedDetail)
  await pullDown()
  await message('41 千件 / 1048 KG')
  await expect.element(field('实际数量')).toHaveValue('4.32')
  await expect.element(choice('良品')).toBeChecked()

  const releaseReport = app.hold('productionReportRecord/insert')
  await tap('确认报工')
  // The back key is held off only once the report counts as an open call, so the test waits for
  // that before going back.
  await expect.poll(hasOpenCalls).toBe(true)
  await back()
  await expect.element(field('实际数量')).toHaveValue('4.32')
  await expect.element(page.getByText(/^当前报工未保存/)).not.toBeInTheDocument()
  // The browser may deliver the back key late, and it would then answer the question.
  await pause(600)
  releaseReport()
  await message('报工成功！是否继续报工？')
})

test('the user is asked before input is lost to the list of reports or to another card', async () => {
  await openReport()
  await field('实际数量').fill('3')
  await tab('报工记录').click()
  await tap('取消')
  await button('桶型自重').click()
  await expect.element(button('取消')).toBeVisible()
  // A scan while the barrel choice is open must close it, or it would cover the operations of the
  // card.
  await scan('LZK2601')
  await expect.element(button('取消')).not.toBeInTheDocument()
  await openCard('LZK2601', '热处理')
  await message(/^当前报工未保存/)
  await tap('取消')
  await expect.element(field('实际数量')).toHaveValue('3')
  await tab('报工记录').click()
  await tap('仍要离开')
  await message('流程卡号·LZK2601')
  // The input was given up above, so this card opens without a question, and it opens on the list
  // of records, which is the tab in use.
  await openCard('LZK2602', '下料')
  await message('暂无数据内容')
  await tab('报工').click()
  await message('0 千件 / 0 KG')
  await expect.element(field('实际数量')).toHaveValue('0')
})

test('a record is changed and deleted, also when the answer is lost', async () => {
  await openReport()
  await tab('报工记录').click()
  await tap('修改')
  const sheet = panel('报工修改')
  await expect.element(sheet.getByRole('textbox', { name: '报工重量' })).toHaveValue('1048')
  await field('报工数量').fill('0')
  await tap('确认')
  await message('请填写报工数量')
  await field('报工数量').fill('39.5')
  await tap('确认')
  await message('修改成功')
  await message('39.5 千件')

  // The id comes from the first update sent, and is then used to lose the answer of the next one.
  const [{ id }] = sentBodies('update/{id}') as { id: string }[]
  app.loseOnce(id)
  await tap('修改')
  await field('报工重量').fill('1034.9')
  await tap('确认')
  await message('修改成功')
  // Exactly two updates are expected: the one whose answer was lost is not sent again, yet the
  // user sees a success.
  await expect
    .poll(() => sentBodies('update/{id}'))
    .toEqual([
      { id, operateNum: 39.5, operateWeight: 1048 },
      { id, operateNum: 39.5, operateWeight: 1034.9 },
    ])
  app.loseOnce('deleteBatch')
  await tap('删除')
  await message(/确定删除该报工记录？\s+39.5 千件/)
  await tap('确定')
  await message('删除成功')
  await message('暂无数据内容')
  // The outer list holds the requests, the inner one the records deleted by a request. The weight
  // 1034.9 shows that the page took over the change despite its lost answer.
  expect(sentBodies('deleteBatch')).toMatchObject([[{ id, operateWeight: 1034.9, quality: '1', updatedByName: '韩雪' }]])
})
