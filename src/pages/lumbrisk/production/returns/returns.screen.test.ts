import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const open = (address: string) => app.open(`/pages/lumbrisk/kzrime/production-return/${address}`, 'lumbrisk')

/** Stock-out document with the given line ids. Its values differ from those of the embedded records. */
const issuedDocument = (stockOutNo: string, ...lines: number[]) => ({
  stockOutNo,
  materials: lines.map(id => ({
    stockOutNo,
    stockOutId: 70,
    stockOutDetailId: id,
    materialNo: `M-${id}`,
    modelName: `物料${id}`,
    unitName: '千克',
    ableReturnQuantity: `${id}.500000`,
    factoryCode: id > 8 ? 'F2' : 'F1',
    warehouseCode: 'W103',
    warehouseName: '线边仓',
  })),
})
const scannable = ({ body }: { body: { keyword: string } }) => issuedDocument('LL-1', Number(body.keyword)).materials

test('materials of several documents can be returned together, and submitted without saving a draft first', async () => {
  app.backend.reply('query-able-return-stock-out-app', ({ body }: { body: { keyword: string } }) => {
    // An empty keyword matches both documents, while `LL-2` leaves only the second.
    const list = [issuedDocument('LL-1', 1, 2), issuedDocument('LL-2', 3, 9)].filter(({ stockOutNo }) =>
      stockOutNo.includes(body.keyword),
    )
    return { list, total: list.length }
  })
  app.backend.reply('update-stock-in', null)
  await open('index')
  await tap('新增退料')
  await expect.element(field('车间')).toHaveValue('机加工车间')
  await tap('保存')
  await message('请选择物料单')

  await tap('选择')
  await choice('LL-1').click()
  await choice('物料1').click()
  await expect.element(choice('LL-1')).not.toBeChecked()
  // The selection is kept when the user searches for another document.
  device.codes.push('{"stockOutNo":"LL-2","orderCode":"GD-1"}')
  await tap('扫码')
  await choice('物料9').click()
  await expect.element(choice('物料2')).not.toBeInTheDocument()
  await tap('确定(2)')
  await expect.element(field('仓库/库区/库位')).toHaveValue('线边仓')
  // This material is in another factory.
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('')

  await field('申请退料数量').fill('2.6')
  await userEvent.tab()
  await message('申请退料数量不可大于可退料数量')
  await tap('保存并提交')
  await message('行[1]申请退料数量不可大于可退料数量,行[2]仓库不可为空,行[2]申请退料数量必须大于0')
  await field('申请退料数量').fill('2.5')
  await field('申请退料数量', 1).fill('1')
  await pick(field('仓库/库区/库位', 1), '线边仓')

  // Existing lines are not added twice.
  await tap('选择')
  await choice('LL-1').click()
  await tap('确定(2)')
  await message('行[3] 物料编码')
  await expect.element(page.getByText('行[4]')).not.toBeInTheDocument()
  await field('申请退料数量', 2).fill('1')
  await tap('保存并提交')

  await expect.element(button('新增退料')).toBeVisible()
  const [body] = app.backend.sent('update-stock-in') as Record<string, unknown>[]
  // The return was never stored, so the command has no id even though it goes to the update
  // address.
  expect(body).not.toHaveProperty('stockInId')
  const commonFields = {
    id: null,
    deleted: false,
    factoryCode: 'F1',
    supplyCode: 'C02',
    supplyName: '机加工车间',
    warehouseCode: 'W103',
  }
  expect(body).toMatchObject({
    type: 'PICK_RETURN_IN',
    operateType: 'app',
    status: 'todo',
    factoryCode: 'F1',
    factoryName: '第一工厂',
    supplyCode: 'C02',
    materialProperties: 'LB01-IMDM-1',
    billDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    stockInDetailCommandList: [
      { ...commonFields, sourceBillNo: 'LL-1', sourceBillId: 70, sourceDetailId: 2, applyQuantity: 2.5, ableApplyQuantity: 2.5 },
      { ...commonFields, sourceBillNo: 'LL-2', sourceDetailId: 9, applyQuantity: 1 },
      { ...commonFields, sourceDetailId: 1, applyQuantity: 1 },
    ],
  })
})

test('changing the workshop of a draft clears its lines, which the service deletes', async () => {
  await open('index')
  await page.getByText('多领的轴承').click()
  await tap('编辑')
  await pick(field('车间'), '机加工车间')
  await message('已添加的物料将被清空')
  // Declining must leave the old workshop selected.
  await tap('取消')
  await expect.element(field('车间')).toHaveValue('装配车间')
  await pick(field('车间'), '机加工车间')
  await tap('确定')
  await message('请扫码或选择要退的物料')

  app.backend.reply('query-able-return-stock-out-scan', scannable)
  await tap('扫码')
  await message('扫码退料')
  await scan('5')
  await tap('确定(1)')
  await field('申请退料数量').fill('5')
  app.backend.reply('update-stock-in', null)
  await tap('保存')
  await expect.poll(() => app.backend.sent('update-stock-in')).toHaveLength(1)
  // The new line comes first. The removed line was already stored, so it is sent along with its id
  // and `deleted: true`.
  expect(app.backend.sent('update-stock-in')).toMatchObject([
    {
      stockInId: expect.stringMatching(/^stockIn-/),
      status: 'draft',
      supplyCode: 'C02',
      remark: '多领的轴承',
      stockInDetailCommandList: [
        { sourceDetailId: 5, deleted: false },
        { id: expect.stringMatching(/^stockInDetail-/), materialNo: 'M-2002', deleted: true },
      ],
    },
  ])
})

test('scanned labels are added once each, in the order of the scans', async () => {
  // The keyword `M` finds two materials and `?` finds none; other keywords are line ids.
  app.backend.reply('query-able-return-stock-out-scan', ({ body }: { body: { keyword: string } }) =>
    body.keyword === 'M' ? issuedDocument('LL-2', 6, 7).materials : body.keyword === '?' ? [] : scannable({ body }),
  )
  await open('form')
  await expect.element(field('车间')).toHaveValue('机加工车间')
  // The first scan opens the page for scanning further labels.
  const releaseLabel = app.hold('query-able-return-stock-out-scan', '"4"')
  // The answer for label 4 is held back until label 5 has been scanned. Row 1 must still be M-4,
  // so the order of the scans counts and not that of the answers.
  await scan('4')
  await message('请扫描物料标签或领料单')
  await scan('5')
  releaseLabel()
  await tap('确定(2)')
  expect(app.backend.sent('query-able-return-stock-out-scan')).toContainEqual({
    factoryCode: 'F1',
    supplyCode: 'C02',
    keyword: '4',
  })
  await message('行[1] 物料编码M-4')
  await message('行[2] 物料编码M-5')

  // While the selection of a place is open, its label can be scanned, if it belongs to the factory of the return.
  const place = field('仓库/库区/库位')
  // Waits for the cancel button before scanning, since a scan without an open place selection
  // would look for material instead.
  const scanPlace = async (label: string) => {
    await place.click()
    await expect.element(button('取消')).toBeVisible()
    await scan(label)
  }
  await scanPlace('W201&1')
  await message('暂无数据')
  await scanPlace('W101&1')
  await expect.element(place).toHaveValue('原料仓')

  await tap('扫码')
  await scan('?')
  await message('未查询到可退的物料')
  // The same label twice in a row still counts as one material.
  await scan('5', '5')
  await expect.element(button('确定(1)')).toBeVisible()
  // This material was issued with two documents.
  await scan('M')
  await message('请勾选要退的物料')
  await choice('物料7').click()
  await back()
  await message('有内容还没有保存')
  await tap('取消')
  await tap('确定(2)')
  await message('行[3] 物料编码M-7')
})

test('a scan closes an open selection', async () => {
  await open('form')
  await field('车间').click()
  await expect.element(button('取消')).toBeVisible()
  await scan('M-1001')
  await message('请扫描物料标签或领料单')
  await expect.element(button('取消')).not.toBeInTheDocument()
})

test('a draft can be deleted, even if the answer is lost, and a submitted return can be cancelled', async () => {
  await open('index')
  await page.getByText('多领的轴承').click()
  await tap('编辑')
  await tap('保存并提交')
  await message('待入库')
  await tap('取消退料')
  // The failed attempt must leave the return as it was, so that the same action succeeds the
  // second time.
  app.failOnce('kzrStockIn/cancel')
  await tap('确定')
  await message('服务繁忙')
  await tap('取消退料')
  await tap('确定')
  await message('取消成功')
  await message('已关闭')

  await tap('新增退料')
  await pick(field('车间'), '装配车间')
  await tap('选择')
  await choice('深沟球轴承').click()
  await tap('确定(1)')
  await field('申请退料数量').fill('10')
  await tap('保存')
  await page.getByText('草稿').click()
  await tap('删除')
  // The deletion takes effect but its answer does not arrive. The user must still see success, and
  // the check at the end allows exactly one request with one id.
  app.loseOnce('delete-stock-in')
  await tap('确定')
  await message('删除成功')
  await expect.element(page.getByText('草稿')).not.toBeInTheDocument()
  expect(app.backend.sent('delete-stock-in')).toEqual([[expect.stringMatching(/^stockIn-/)]])
})

test('a return can be searched by its number, and the warehouse sees its workshop', async () => {
  await open('index')
  await message('多领的轴承')
  await scan('{"stockInNo":"RK-0"}')
  await expect.element(page.getByText('多领的轴承')).not.toBeInTheDocument()
  // The number is taken out of the scanned JSON; the next scan shows that plain text works as
  // well.
  await expect.poll(() => app.backend.sent('list-stock-in').at(-1)).toMatchObject({ keyWord: 'RK-0' })
  await scan('RK')
  await page.getByText('多领的轴承').click()
  await tap('编辑')
  await tap('保存并提交')
  await message('待入库')
  await app.open('/pages/lumbrisk/kzriim/receive/index', 'lumbrisk')
  await message('装配车间')
})
