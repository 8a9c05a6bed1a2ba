/*
 * Drives the inspection list and its form in a browser, from the entered quantities to the result
 * that is sent. The tests rely on the parts of a form being in a fixed order, since fields and
 * buttons are addressed by their index. Failed, lost and replaced answers show what happens to
 * entries when the network or the service does not cooperate.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { appVisible } from '@/kit/pages/visible'
import { useApp } from '@/testing/app'
import { back, button, field, message, pause, pick, press, pullDown, tap } from '@/testing/phone'

const app = useApp()
/**
 * Waits for an open task, so the tests start on a loaded list.
 */
const open = async () => {
  await app.open('/pages/kzrme/checkTask/index')
  await message('待检')
}
const sent = () => app.backend.sent('reportAfterCheck')

test('an inspector enters the defects of a batch, and each part goes to its warehouse', async () => {
  await open()
  // The list starts with open inspections.
  const [number] = /QJ\d+/.exec(document.body.textContent)!
  await tap('全检')
  // A tap on the empty form must not finish the task.
  await tap('提交')
  await message('还有30未归类，提交后无法再入库，是否继续？')
  await tap('取消')

  // The new class becomes the third part, so its fields have index 2 until a part is deleted.
  await pick(button('新增一类'), '不良-划伤')
  await field('数量').fill('26.999')
  await field('数量', 2).fill('3')
  // Rounded up, the quantity would exceed the total.
  await expect.element(field('数量')).toHaveValue('26.99')
  // 30 - 26.99 - 3 = 0.01 is left without a class.
  await message('0.01')
  await field('数量').fill('27')
  await tap('提交')
  await message('请选择仓库！')
  await pick(field('入库仓库'), '成品仓')
  await pick(field('入库仓库', 2), '不良品仓')
  // This part has 3 pieces, so its deletion has to be confirmed.
  await tap('删除', 1)
  await message('确定要删除此数据？')
  await tap('取消')
  // The part without a quantity goes at once, and the scratched pieces move up from 3 to 2.
  await tap('删除')
  await expect.element(page.getByText('检2 不良-划伤')).toBeVisible()

  // A phone call hides the page, which then shows again, before the network is back.
  app.failOnce('queryAllTaskPageInfo')
  appVisible.value = false
  await pause()
  appVisible.value = true
  await message('加载失败，点击重试')
  // The failed reload must leave the entries alone. The index is 1 since the deletion.
  await expect.element(field('数量', 1)).toHaveValue('3')
  await tap('加载失败，点击重试')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await expect.element(field('数量', 1)).toHaveValue('3')

  app.failOnce('reportAfterCheck')
  await tap('提交')
  await message('服务繁忙')
  await button('提交').dblClick()
  await message('全检成功')
  // `toMatchObject` also compares the length of an array, so the double tap sent one result.
  expect(sent()).toMatchObject([
    { list: [{ stockInNum: 27 }, { stockInNum: 3, qualityType: '不良-划伤', stockType: '3', warehouseCode: 'W105' }] },
  ])

  // The list shows the task as done. A missing button alone proves nothing, since the form also hides it while it covers the
  // list.
  await expect.element(page.getByText('待检')).not.toBeInTheDocument()
  await expect.element(button('全检')).not.toBeInTheDocument()
  app.failOnce('queryAllTaskDetailInfo')
  await page.getByText(number).click()
  await message('任务信息')
  await tap('重试')
  await message('检2 不良-划伤')
  await message('不良品仓')
})

test('after a lost answer, the inspector decides whether the result is sent again', async () => {
  await open()
  await page.getByText('待检').click()
  await tap('全检')
  await field('数量').fill('29')
  // One step raises 29 to 30, the whole quantity, so no question about unclassified pieces gets in
  // the way.
  await tap('数量增加')
  await pick(field('入库仓库'), '成品仓')
  app.loseOnce('reportAfterCheck')
  await tap('提交')
  await expect.element(button('提交')).toBeEnabled()
  await tap('提交')
  // The first result may have been stored, so sending again needs the user's consent.
  await message(/可能已经生效/)
  await tap('确定')
  // It had been stored: the repeated result is refused.
  await message('该任务已全检')
})

test('the user sees a quantity that was cut off before it is sent, even if the cursor stays in the field', async () => {
  await open()
  await tap('全检')
  await pick(field('入库仓库'), '成品仓')
  await field('数量').fill('29.999')
  press(button('提交'))
  await expect.element(field('数量')).toHaveValue('29.99')
  // Leaves time for a request that must not come.
  await pause()
  expect(sent()).toEqual([])
})

test('a task is found among others whose numbers contain its own, and a part can be the whole quantity', async () => {
  const checkNum = '150000.125000'
  // The numbers run from 731 down to 707. With 20 tasks a page, 707 is the last one on the second
  // page.
  const tasks = Array.from({ length: 25 }, (_, at) => ({ checkTaskNo: 731 - at, checkStatusCn: '待检', checkNum }))
  app.backend.reply('queryAllTaskPageInfo', ({ body: { pageNo = 1 } }: { body: { pageNo?: number } }) => ({
    list: tasks.slice((pageNo - 1) * 20, pageNo * 20),
    total: 25,
  }))
  app.backend.reply(
    'queryProcessSystemDetail',
    [null, '毛刺', '毛刺'].map(checkItemName => ({ checkItemName })),
  )
  await app.open('/pages/kzrme/checkTask/check?checkTaskNo=707')
  await pick(button('新增一类'), '不良-毛刺')
  await message('检3 不良-毛刺')
  // Defects without a name are left out, and each can be added once.
  await tap('新增一类')
  // The three replies held one usable name, which is taken by now.
  await message('暂无数据')
  await field('数量').fill('150000.125')
  await field('备注').click()
  // 150000.125 equals the total of 150000.125000, so nothing is cut off.
  await expect.element(field('数量')).toHaveValue('150000.125')
})

test('the list is filtered until it is pulled down', async () => {
  await open()
  await tap('筛选')
  await pick(field('工序'), '粗车外圆')
  await pick(field('全检状态'), '已检')
  await back()
  await expect.element(button('全检')).not.toBeInTheDocument()
  await pullDown()
  await expect.element(button('全检')).toBeVisible()
  const query = { checkTaskNo: '', workShopCode: '', processCode: '', pageNo: 1, pageSize: 20 }
  const questions = app.backend.sent('queryAllTaskPageInfo')
  // Each of the two picks sends a query, so index 2 has both filters. `pop` takes the last query,
  // sent by the pull, which has none.
  expect([questions[0], questions[2], questions.pop()]).toEqual([query, { ...query, processCode: 'P20', checkStatus: 2 }, query])
})
