/*
 * Operates the form for the check of a place like an inspector would, and compares the requests
 * that reach the backend with the entries. The form is reached either through a new check or
 * through an existing one that is still open, and this decides which request saves the place.
 * Answers can be held back, lost or made to fail through `app`, which has to be arranged before
 * the tap that sends the request. Scanned codes come from `device`.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { appVisible } from '@/kit/pages/visible'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, tap } from '@/testing/phone'
import { useSafety } from '@/testing/safety'
import { safety } from '../service'
import { checkBody, draftOf } from './placeCheck'

const app = useApp()
const device = useFakeHost()

const { sent, open, openCheck, entry, choose } = useSafety(app)

/**
 * `index` counts the rated items from 0 in page order, as each has one radio button per result.
 */
const judge = (index: number, result: '正常' | '异常') => page.getByRole('radio', { name: result }).nth(index).click()
const takePhoto = () => userEvent.upload(page.getByLabelText('拍照'), new File(['x'], '现场.jpg', { type: 'image/jpeg' }))

test('a new check starts with its factory and first place, which can have several problems', async () => {
  await open()
  await tap('新增检查')
  await tap('确定')
  await tap('确定')
  // The first confirmation accepts the factory. The second one is refused, since no place is
  // selected yet.
  await message('请选择检查地点')
  await page.getByText('危化品仓库').click()
  // Replaces the first selection: the form opens for this place.
  await page.getByText('喷涂车间').click()
  // Held back before the tap, so that the disabled button can be observed while the place is
  // loading.
  const releasePlace = app.hold('app/record/queryAddressForNew')
  await tap('确定')
  await expect.element(button('检查地点')).toBeDisabled()
  // The phone is asleep when the answer arrives.
  appVisible.value = false
  releasePlace()
  await pause()
  appVisible.value = true
  await expect.element(entry('喷涂车间')).toBeVisible()

  // The second item, which is sent with `index: 1` below.
  await judge(1, '异常')
  await tap('选择问题')
  await page.getByText('危化品未贴标签').click()
  await tap('选择违章人员')
  await choice('林晓梅').click()
  await choice('韩雪').click()
  await tap('确定(2)')
  await expect.element(field('违章人员')).toHaveValue('林晓梅,韩雪')
  await field('整改负责人').click()
  // Unlike the selection of 违章人员, this one takes a single person: the second click replaces the
  // first, so the button counts 1 and 邓伟 is sent.
  await choice('林晓梅').click()
  await choice('邓伟').click()
  await tap('确定(1)')

  await tap('添加问题项')
  // The additional problem is sent at index 4, after the four predefined items. Its fields are
  // nevertheless the second ones on the page, because only item 1 has been judged abnormal and
  // shows such fields before it.
  await field('问题描述', 1).fill('地面有油')
  await choose(field('问题分类', 1), '现场环境')
  await choose(field('问题等级', 1), '较大')
  await tap('确定')
  await message('问题描述、问题分类、问题等级和违章人员必填')
  await message('请填写违章人员')
  await field('违章人员', 1).fill('外协人员')

  // Saving has to wait for a running upload. Otherwise the check would be sent without the path of
  // its photo, so no request may exist until the answer is released.
  const releasePhoto = app.hold('uploadFile')
  await takePhoto()
  await tap('确定')
  await pause()
  expect(sent('app/record/addRecord')).toEqual([])
  releasePhoto()
  await message('操作成功！')
  // The measure has not been typed: it comes with the selected problem.
  const problem = { recordResult: 'ABNORMAL', checkResult: '危化品未贴标签', handleMeasure: '补贴标签，清点数量' }
  const owner = { rectificationPerson: 'user-dengwei', rectificationPersonName: '邓伟' }
  expect(sent('app/record/addRecord')).toMatchObject([
    {
      facCode: 'F1',
      address: {
        img: expect.stringMatching(/现场\.jpg$/),
        recordResult: 'ABNORMAL',
        projects: [
          { index: 0, recordResult: 'NORMAL' },
          { index: 1, ...problem, ...owner, violatorsList: ['user-arvelin', 'user-hanxue'] },
          { index: 2 },
          { index: 3 },
          { index: 4, checkResult: '地面有油', problemLevelCode: 'BIGGER', violatorsName: '外协人员', violatorsList: [] },
        ],
      },
    },
  ])
  await page.getByText('郑海峰').last().click()
  await message('地面有油')
})

test('a place can be scanned on site, and places of other factories are refused', async () => {
  // Has to be set before the form opens, so that a tap on 检查地点 scans a code instead of opening the
  // list.
  app.backend.reply('systemConfig/currentConfig', { recordAddressType: 'SCAN' })
  await openCheck('检查中')
  // One code per scan: the first belongs to another factory and is refused, the second opens the
  // place.
  device.codes = ['AQ-F2-13', 'AQ-F1-04']
  await tap('检查地点')
  await message('该地点不属于此工厂')
  await tap('检查地点')
  await expect.element(entry('空压机房')).toBeVisible()
  await tap('确定')
  await message('操作成功！')
  expect(sent('app/record/addRecordProject')).toMatchObject([{ recordAddressId: '', recordResult: 'NORMAL', img: '' }])
  await expect.element(page.getByText('空压机房')).toBeVisible()
})

test('a new check is added even if its first place comes with an id', async () => {
  // An id normally marks a place as stored. Here the safety check itself does not exist yet, so
  // the place must still go to `addRecord`.
  app.backend.reply('app/record/queryAddressForNew', { id: '7' })
  await open()
  await tap('新增检查')
  await tap('确定')
  await page.getByText('喷涂车间').click()
  await tap('确定')
  await tap('确定')
  await message('操作成功！')
  expect(sent('app/record/addRecord')).toMatchObject([{ facCode: 'F1', address: { recordResult: 'NORMAL' } }])
})

test('a problem that was stored despite a lost answer is updated, not added twice', async () => {
  await openCheck('检查中')
  await button('修改').first().click()
  await tap('添加问题项')
  await field('问题描述').fill('地面有油')
  await choose(field('问题分类'), '现场环境')
  await choose(field('问题等级'), '较大')
  await field('违章人员').fill('外协人员')
  // The backend stores the problem, but the form only sees a failed connection and cannot know
  // this.
  app.loseOnce('app/record/updateRecordAddress')
  await tap('确定')
  await message('网络连接失败，请检查网络')
  await field('问题描述').fill('地面有油和水')
  await tap('确定')
  await message('操作成功！')
  // Problems without a `projectId` are the additional ones. One text per request shows that the
  // second save replaces the stored problem. If it were taken for a colleague's, the second list
  // would hold both 地面有油 and 地面有油和水.
  const problems = (sent('app/record/updateRecordAddress') as { projects: { projectId: string; checkResult: string }[] }[]).map(
    ({ projects }) => projects.filter(({ projectId }) => !projectId).map(({ checkResult }) => checkResult),
  )
  expect(problems).toEqual([['地面有油'], ['地面有油和水']])
})

test('two inspectors of the same place create one check, which keeps the findings of both', async () => {
  await openCheck('检查中')
  await tap('检查地点')
  await page.getByText('喷涂车间').click()
  await tap('确定')
  await field('备注').fill('照明偏暗')
  await judge(0, '异常')
  await field('违章人员').fill('外协人员')
  // The colleague's request needs the id of the same safety check, which is in the address of the
  // open page.
  const recordId = /id=([^&]+)/.exec(location.hash)![1]
  const { data } = await safety.queryAddressDetail({ recordId, facCode: 'F1', addressCode: 'AQ-F1-03' })
  const [{ id: problemCategoryId }] = (await safety.queryProblemCategoryList()).data!
  const oilProblem = { checkResult: '地面有油', problemCategoryId, problemLevelCode: 'BIGGER', violatorsName: '外协人员' }
  const [first, ...others] = data!.projects!
  const helmetProblem = { ...oilProblem, checkResult: '未戴安全帽', violatorsName: '林晓梅', violatorsList: ['user-arvelin'] }
  // Stores the colleague's findings directly through the service while the entries in the form are
  // still unsaved. Both inspectors change the first item: they agree that it is abnormal but name
  // different people.
  const colleagueDraft = draftOf({
    ...data!,
    recordId,
    projects: [{ ...first, ...helmetProblem, recordResult: 'ABNORMAL' }, ...others, oilProblem],
  })
  await safety.addRecordProject(checkBody(colleagueDraft))

  await tap('确定')
  // The first confirmation saves nothing yet: it brings the colleague's findings into the form,
  // and the inspector has to confirm the merged state.
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('问题描述')).toHaveValue('未戴安全帽')
  await expect.element(field('问题描述', 1)).toHaveValue('地面有油')
  await tap('确定')
  await message('操作成功！')
  // The place is created once, although both inspectors started without a stored one. The merged
  // entries go to `updateRecordAddress`, with the id that the place has received meanwhile.
  expect(sent('app/record/addRecordProject')).toHaveLength(1)
  expect(sent('app/record/updateRecordAddress')).toMatchObject([
    {
      id: expect.stringMatching(/./),
      remark: '照明偏暗',
      // The typed name has no user id, unlike the person that the colleague has selected.
      projects: [{ checkResult: '未戴安全帽', violatorsName: '外协人员', violatorsList: [] }, {}, {}, {}, oilProblem],
    },
  ])
})

test('entries are kept after a failed save and a refused photo, and leaving the form asks first', async () => {
  await openCheck('检查中')
  await tap('检查地点')
  await page.getByText('配电室').or(page.getByText('喷涂车间')).first().click()
  await tap('确定')
  await field('备注').fill('照明偏暗')
  app.backend.reply('app/record/uploadFile', () => ({}))
  app.failOnce('app/record/uploadFile')
  await takePhoto()
  await message('服务繁忙')

  // Every answer to this call is lost from now on, unlike with `loseOnce`.
  app.backend.reply('app/record/addRecordProject', lostAnswer)
  await tap('确定')
  await message('网络连接失败，请检查网络')
  await expect.element(field('备注')).toHaveValue('照明偏暗')
  // A repeated request could create the place twice, so the form asks before it sends again. After
  // 取消 there is still one request.
  await tap('确定')
  await message('上次提交没有收到回复，可能已经生效。请先核对，确定再次提交吗？')
  await tap('取消', 1)
  expect(sent('app/record/addRecordProject')).toHaveLength(1)

  await back()
  await message(/离开后请先核对/)
  await tap('仍要离开')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(button('检查地点')).toBeVisible()
})
