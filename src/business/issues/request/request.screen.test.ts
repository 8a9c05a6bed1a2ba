/*
 * Tests the form that reports an issue when requests fail or their answers are lost. Storing the
 * issue and storing its files are separate requests, so the tests count `insertPm`, `insertSavePm`
 * and `insertImg` to show that a retry repeats no more than it must. `openNew` starts from the
 * list and fills in the two choices that the form requires, while the last test replaces the
 * service's answers with an issue that was saved earlier.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, field, message, pick, tap } from '@/testing/phone'

const app = useApp()
const folder = '/pages/kzrpm/issuesList'
const requestsTo = (ending: string) => app.backend.sent(`questionTask/${ending}`) as Record<string, unknown>[]
const isAt = (end: string) => expect.poll(() => location.hash).toContain(`${folder}/${end}`)

async function attach(name: string) {
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('图片'), new File(['x'], name, { type: 'image/png' }))
}

/** Opens the form from the list, so that the page can go back to it. */
async function openNew() {
  await app.open(`${folder}/index`)
  await tap('新增问题')
  await pick(field('问题类别'), '设备异常')
  await pick(field('问题明细'), '异响')
}

test('a new issue that was stored without its files is not raised twice', async () => {
  await openNew()
  const upload = app.hold('uploadFile')
  await attach('a.png')
  await tap('提交')
  // The upload is still held back, so submitting has to wait: the issue must not be sent before
  // its picture is ready.
  expect(requestsTo('insertPm')).toEqual([])
  app.failOnce('insertImg')
  upload()
  await message('服务繁忙')
  expect(requestsTo('insertPm')).toHaveLength(1)

  // The picture is not saved yet, and would be lost.
  await back()
  await message('申请单已保存，附件还没有保存，离开后将丢失。')
  await tap('取消')
  // The second attempt fails on the files again. The issue itself has not changed since it was
  // stored, so `insertPm` stays at one request.
  app.failOnce('insertImg')
  await tap('提交')
  await message('服务繁忙')
  expect(requestsTo('insertPm')).toHaveLength(1)

  // The changed description makes the stored issue outdated, so this submit sends `insertPm`
  // again, now with the id from the first reply. It therefore updates the issue, and the history
  // gets 新增 and then 更新.
  await field('问题描述').fill('冷却泵')
  app.loseOnce('insertPm')
  await tap('提交')
  await isAt('index')
  const [{ taskId, ...files }] = requestsTo('insertImg')
  expect(requestsTo('insertPm').slice(1)).toMatchObject([{ id: taskId, questionDesc: '冷却泵' }])
  expect(files).toMatchObject({ fileType: 1, accessoryList: [{ fileName: 'a.png' }] })
  expect(requestsTo('insertRecord').map(({ recordDesc }) => recordDesc)).toEqual(['新增', '更新'])
})

test('after a lost answer the user decides whether an issue is raised again', async () => {
  await openNew()
  app.loseOnce('insertPm')
  await tap('提交')
  await message('网络连接失败')
  // The lost answer would have contained the id of the new issue, so the form cannot tell whether
  // it was stored. A second submit asks first, and cancelling sends nothing.
  await tap('提交')
  await message(/可能已经生效/)
  await tap('取消')
  expect(requestsTo('insertPm')).toHaveLength(1)
  await back()
  await tap('仍要离开')
  await isAt('index')
  expect(requestsTo('insertImg')).toEqual([])
})

test('a saved issue opens with all its values, even if their names are missing, and is not saved twice', async () => {
  // The values are deliberately uneven: numbers where the form uses strings, nulls, and codes
  // without their names. The form has to find 第一工厂 for `F1` and 来料不良 for 201 by itself.
  const issue = {
    id: 7,
    questionRequisition: 'WT1',
    status: 1,
    sponsorUser: 'user-standard',
    questionCategory: 2,
    questionDetails: 201,
    questionDesc: null,
    factoryCode: 'F1',
    workshopCode: 'C01',
    workshopCodeStr: '装配车间',
    stationCode: null,
  }
  const picture = { id: 3, fileName: 'a.png', filePath: '/uploads/scratch.png' }
  const reply = (ending: string, answer: unknown) => app.backend.reply(`questionTask/${ending}`, answer)
  reply('queryPage', { list: [issue], total: '1' })
  reply('searchAssignment', issue)
  reply('queryGroupImgApp', { imgList: [{ ...picture, url: 'x?ticket=1', tempFilePath: 'file://1' }], videoList: null })
  reply('insertImg', null)
  await app.open(`${folder}/index`)
  await page.getByText('申请时间').click()
  await isAt('add/edit')
  await expect.element(field('问题明细')).toHaveValue('来料不良')
  await expect.element(field('工厂')).toHaveValue('第一工厂')

  // Values that the page has filled in do not count as user input.
  await back()
  await isAt('index')
  await page.getByText('申请时间').click()
  await pick(field('生产车间'), '机加工车间')
  // The function changes the stored issue when the save arrives. After the lost answer, reading it
  // again shows `C02`, which confirms the save without a second request.
  reply('insertSavePm', () => void (issue.workshopCode = 'C02'))
  app.loseOnce('insertSavePm')
  await tap('保存')
  await isAt('index')
  // Numbers and nulls are normalised on the way out: category 2 is sent as `'2'` and the null
  // station as `''`.
  expect(requestsTo('insertSavePm')).toMatchObject([{ id: 7, questionCategory: '2', workshopCode: 'C02', stationCode: '' }])
  // The picture keeps its id and path, while the preview address and the local path are left out.
  expect(requestsTo('insertImg')).toEqual([{ taskId: 7, fileType: 1, accessoryList: [picture] }])
})
