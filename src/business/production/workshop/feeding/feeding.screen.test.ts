/*
 * Runs the feeding tab of a task in a browser, for the accounts vantrel and lumbrisk, against the
 * backend that `useApp` provides. `open` waits for the proposed 360, so each test starts with
 * loaded material. The tests then type, tick and submit as a user would, and compare the messages
 * with the requests that `sent` finds in the backend. Those include requests of a colleague, which
 * go to the same call.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, panel, pick, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
type Account = 'vantrel' | 'lumbrisk'
const sent = () => app.backend.sent('oneKeyPick')
const quantity = (at = 0) => field('申请领料数量', at)
const tab = (name: string) => page.getByRole('tab', { name })

async function open(account: Account) {
  // `%23` is an encoded "#", so the task is SC2601#30. A bare "#" would end the query of the
  // address.
  await app.open(`/pages/${account}/kzrime/production-report/handle-task?code=SC2601%2330`, account)
  await tab('投料').click()
  await expect.element(quantity()).toHaveValue('360')
}
/** Somebody else requests the same material. */
const askElsewhere = (applyPickQty: number) =>
  callAsColleague(app, 'ime/web/kzrMeWorkOrderOperateRecord/oneKeyPick', {
    taskId: 'SC2601#30',
    detailList: [{ itemCode: 'M-2001', applyPickQty }],
  })

test.each<Account>(['vantrel', 'lumbrisk'])('%s requests a part of the material that a task needs', async account => {
  await open(account)
  await choice('M-2001').click()
  await pick(field('厂别'), '第二工厂')
  await quantity().fill('100.4')
  await tap('提交')
  // The first tap only reports that 100.4 was rounded to 100. Nothing is sent until the second
  // tap, which is why one request is expected below.
  await message('申请领料数量已调整为100，请核对')
  await tap('提交')
  await message('领料成功!')
  expect(sent()).toEqual([
    {
      status: 'draft',
      itemCode: 'M-2004',
      routeCode: 'GY-M-2004',
      opCode: 'P30',
      orderCode: 'SC2601',
      taskId: 'SC2601#30',
      datasource: 0,
      pickType: 'billPick',
      billType: 'PRODUCE_PICK',
      detailList: [
        expect.objectContaining({
          itemCode: 'M-2001',
          applyPickQty: '100',
          auxiliaryUnitQty: 1,
          factoryCode: 'F2',
          warehouseCode: '',
          isChecked: true,
          bomFlag: true,
        }),
      ],
    },
  ])
  // 360 needed less 100 requested leaves 260, which is proposed after the reload.
  await expect.element(quantity()).toHaveValue('260')
  await tap('M-2001辅单位信息')
  await expect.element(panel('辅单位信息')).toHaveTextContent('需求辅单位数3.6已领辅单位数1')
})

test('only vantrel lets some users request more than a task needs', async () => {
  await open('lumbrisk')
  await quantity().fill('361')
  await tap('提交')
  // 361 is one more than the 360 that are open, so the field is cleared.
  await message('M-2001申请领料数量不能超过需求数量减已提交领料数量，请重新填写')
  await expect.element(quantity()).toHaveValue('')
  await open('vantrel')
  await tap('按套数匹配')
  await field('领料套数').fill('200')
  await tap('确定')
  await expect.element(quantity()).toHaveValue('400')
  await tap('提交')
  await message('领料成功!')
  const [request] = sent() as { pickType: string; detailList: { applyPickQty: string }[] }[]
  // No row is ticked, so all three are sent. The 400 of the first exceeds its open 360, and one
  // such row makes the whole request a "quotaPick".
  expect([request.pickType, ...request.detailList.map(line => Number(line.applyPickQty))]).toEqual(['quotaPick', 400, 200, 100])
})

test("vantrel's next request leaves out what was already requested, unless there is nothing else", async () => {
  await open('vantrel')
  await choice('M-2001').click()
  for (const at of [0, 1]) {
    await tap('提交')
    // Waiting for 0 makes sure that the reload is over before the next tap. The first request
    // takes the ticked row and clears the ticks, the second takes the rows that are still open.
    await expect.element(quantity(at)).toHaveValue('0')
  }
  expect(sent()).toMatchObject([
    { detailList: [{ itemCode: 'M-2001' }] },
    { detailList: [{ itemCode: 'M-2002' }, { itemCode: 'M-1001' }] },
  ])
  // With nothing open, the selection falls back to all rows. Their quantities are 0, so the check
  // refuses them and the count stays at two.
  await tap('提交')
  await message(/申请领料数量不可为空或者0!$/)
  expect(sent()).toHaveLength(2)
})

test('typed quantities stay while others request the same material, and are checked again', async () => {
  await open('lumbrisk')
  await quantity().fill('300')
  await tab('报工').click()
  await askElsewhere(100)
  await tab('投料').click()
  await expect.element(page.getByText('100 件')).toBeVisible()
  await expect.element(quantity()).toHaveValue('300')
  await tap('提交')
  await message('M-2001申请领料数量不能超过')
  // The one request is the colleague's. It leaves 260 open, so the typed 300 is refused.
  expect(sent()).toHaveLength(1)
})

test('material that the warehouse issues in the meantime does not block a request', async () => {
  const issued = (stockOutQty: number, lastestPickTime: string) =>
    app.backend.reply('getRouteOpMaterial', [{ matCode: 'M-2001', demandQty: 360, commitQty: 0, stockOutQty, lastestPickTime }])
  issued(0, '')
  await open('vantrel')
  await quantity().fill('100')
  // Only the issued quantity and the pick time change between the two replies. The draft ignores
  // both fields, and `commitQty` stays 0.
  issued(50, '2026-01-05')
  await tap('提交')
  await message('领料成功!')
})

test('after a lost answer, the user is asked before a request is sent again', async () => {
  await open('vantrel')
  app.loseOnce('oneKeyPick')
  await tap('提交')
  // The request has taken effect, so nothing is left to request.
  await expect.element(quantity()).toHaveValue('0')
  // Everything was requested already, so 5 exceeds the plan. Vantrel lets this user do that, and
  // so the question about the lost answer is reached.
  await quantity().fill('5')
  await choice('M-2001').click()
  await tap('提交')
  await message(/上次提交没有收到回复/)
  expect(sent()).toHaveLength(1)
  await tap('确定')
  await message('领料成功!')
  expect(sent()).toHaveLength(2)
})

test("lumbrisk's workshop submits its requests from their list", async () => {
  await open('lumbrisk')
  await tap('提交')
  await message('领料成功!')
  await button('领料单').click()
  await expect.element(page.getByText('草稿').first()).toBeVisible()
})
