/*
 * Drives the record list and its correction form in a browser, for both editions, against a test
 * backend. Records are prepared with direct service calls, which also play the part of other
 * users, and the list is opened again afterwards to show them. Results are checked on the screen
 * and in the requests that the backend received.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { currentUser } from '@/api/userInfo'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { button, choice, field, message, panel, pause, press, tap } from '@/testing/phone'
import { createWorkshopService } from '../service'

const app = useApp()
const service = createWorkshopService('/ipem/ime/web')
const list = (edition: 'vantrel' | 'lumbrisk', query = '') => `/pages/${edition}/kzrime/production-report/report-record${query}`
const sent = (ending: string) => app.backend.sent(`kzrMeWorkOrderOperateRecord/${ending}`)

/** Reports a quantity of a task as the signed-in user. */
const report = (productionOrderCode: string, mainQuantity: number) =>
  service.submitReport({
    productionOrderCode,
    checkFQCFlag: '0',
    repWorkAccount: currentUser().account,
    repWorkName: currentUser().realName,
    list: [
      {
        productCode: 'M-2004',
        itemType: '良品',
        mainQuantity,
        secondQuantity: mainQuantity / 4,
        pushWarehouseCode: 'W102',
        deviceCode: 'SB-0301',
      },
    ],
  })

test('only the reporter can correct and delete a record, also after a lost answer', async () => {
  await app.open(list('vantrel'), 'vantrel')
  // The first record was reported by somebody else.
  await expect.element(button('变更')).toBeDisabled()
  // The later report is listed first, so index 0 is the record of 8 and index 1 the one of 24.
  await report('SC2601#20', 24)
  await report('SC2601#10', 8)
  await app.open(list('vantrel'), 'vantrel')
  await expect.element(button('变更')).toBeEnabled()

  // The first record is slow to load: the second one is opened meanwhile.
  const give = app.hold('queryProcessSystem', 'SC2601#10')
  await tap('变更')
  press(button('变更', 1))
  await expect.element(field('数量')).toHaveValue('24')
  give()
  // Gives the late answer time to arrive; it must not replace the form that is already open.
  await pause()
  await field('数量').fill('60')
  // Moving to another field ends the typing; 60 / 4 then gives 15.
  await field('托数').click()
  await expect.element(field('辅单位数量')).toHaveValue('15')
  await field('班次').click()
  await tap('中班')
  // Index 1 is the button of the shift picker; the form has one with the same label.
  await tap('确定', 1)

  await tap('确定')
  await expect.element(panel('该生产任务倒冲物料不足')).toHaveTextContent('冷轧钢板')
  await panel('该生产任务倒冲物料不足').getByRole('button', { name: '确定' }).click()

  await field('数量').fill('33')
  // Only the answer is lost. The form must still report success, and the check of the requests
  // below allows no second one with 33.
  app.loseOnce('updateRep')
  await tap('确定')
  await message('操作成功')
  await message('33 件')
  await message('8.25 箱')
  expect(sent('updateRep')).toMatchObject([
    { mainQuantity: 60 },
    { mainQuantity: 33, shiftName: '中班', repWorkAccountList: ['vantrel'] },
  ])
  const confirmedQuantity = async () => (await service.getTask({ productionOrderCode: 'SC2601#20' })).data?.confirmNumber
  // The 33 corrected pieces and 40 others; deleting the record leaves 40.
  expect(await confirmedQuantity()).toBe(73)

  app.loseOnce('deleteRep')
  await tap('删除', 1)
  await message(/删除后记录将不再保留\s+.* 33 件/)
  await tap('确定')
  await message('删除成功')
  await expect.element(page.getByText('33 件')).not.toBeInTheDocument()
  expect(await confirmedQuantity()).toBe(40)
  expect(sent('deleteRep')).toHaveLength(1)
})

test('adding a remark keeps the quantity that somebody else has corrected, and a deleted record cannot be changed', async () => {
  await app.open(list('lumbrisk'), 'lumbrisk')
  await report('SC2601#10', 24)
  await app.open(list('lumbrisk'), 'lumbrisk')
  const newest = async () => (await service.getReportRecord({ pageNo: 1, pageSize: 1 })).data!.list![0].details![0]
  const record = await newest()
  // Keeps the ratio of 4 pieces per box that `report` uses, so that the figures still agree.
  const correct = (mainQuantity: number) =>
    service.updateRep({ ...record, mainQuantity, secondQuantity: mainQuantity / 4, repWorkAccountList: [] })
  // The list on the screen still holds 24, so the 30 in the form shows that the current record is
  // loaded on opening.
  await correct(30)
  await tap('变更')
  await expect.element(field('数量')).toHaveValue('30')
  await field('备注').fill('划伤')
  await correct(20)
  // Later records push this one out of the list.
  for (let more = 0; more < 9; more += 1) await report('SC2601#20', 1)
  // This first attempt sends nothing: it takes over the 20 and asks the user to check. Only the
  // second one saves.
  await tap('确定')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('数量')).toHaveValue('20')
  await tap('确定')
  await message('变更成功')
  // The two direct corrections come first, so index 2 is the form's request. 20 / 4 gives 5.
  expect(sent('updateRep')[2]).toMatchObject({ secondQuantity: 5, remark: '划伤' })

  await tap('变更')
  await field('备注').fill('')
  // The id is read again, because the nine later reports have taken the first place from `record`.
  await service.deleteRep({ id: (await newest()).id })
  await tap('确定')
  await message('列表中已没有该记录，请重新查找')
  expect(sent('updateRep')).toHaveLength(3)
})

test('vantrel filters reports by product and reporter, lists the records of a task, and prints a report', async () => {
  await app.open(list('vantrel'), 'vantrel')
  await tap('筛选')
  await field('产品名称').fill('支架')
  await field('报工人员').click()
  await choice('韩雪').click()
  await tap('确定(1)')
  await tap('关闭')
  await message('输送线支架')
  await expect.element(page.getByText(/控制面板/)).not.toBeInTheDocument()
  const filters = { keyword: '', processCode: [], productName: '支架', repWorkAccountList: ['hanxue'], workShopCode: [] }
  // `toEqual` also checks the filters left empty, which are sent as empty text or empty lists.
  expect(sent('getReportRecord').pop()).toEqual({ ...filters, productCode: '', pageNo: 1, pageSize: 8 })

  await report('SC2601#20', 24)
  // `%23` stands for the "#" of the task code, which would otherwise begin the fragment of the
  // address.
  await app.open(list('vantrel', '?productionOrderCode=SC2601%2320'), 'vantrel')
  await expect.element(button('打印', 2)).toBeVisible()
  expect(sent('getDetailReportRecord')).toMatchObject([{ productionOrderCode: 'SC2601#20', pageSize: 8 }])
  await expect.element(page.getByPlaceholder(/报工批次/)).not.toBeInTheDocument()
  await tap('打印')
  await message('1 条报工记录')
})

test('lumbrisk shows a process of an order with its totals; records cannot be deleted once their products have left the stock', async () => {
  await app.open(list('lumbrisk'), 'lumbrisk')
  await report('SC2601#20', 24)
  await report('SC2601#10', 8)
  // The totals cover only this process: 64 includes the 24 just reported but not the 8 of the
  // other task, and 64 / 4 gives 16.
  await app.open(list('lumbrisk', '?orderCode=SC2601&processCode=P20'), 'lumbrisk')
  await message(/生产数量\s*64/)
  await message(/辅单位数量\s*16/)
  await tap('变更')
  // `quantityRules` accept 0, so the message expected here comes from a different rule.
  await field('数量').fill('0')
  await tap('确定')
  await message('请输入数量')
  await tap('关闭')
  await tap('仍要离开')
  await tap('删除', 2)
  await tap('确定')
  await message('产品已出库或已检验，不能变更')

  // Without button rights, deleting disappears while correcting stays possible.
  storage.set('authBtns', [])
  await app.open(list('lumbrisk'), null)
  await message(/生产数量/)
  await expect.element(button('变更')).toBeEnabled()
  await expect.element(button('删除')).not.toBeInTheDocument()
})
