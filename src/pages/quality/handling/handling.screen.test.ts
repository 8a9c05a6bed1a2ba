/*
 * Plays through the handling of bad products in a browser: entering it, approving it, and filling
 * it in from an inspection result. The backend is fake, and its record of sent requests proves
 * both what was saved and that nothing was sent too early. Several tests also check the question
 * about unsaved input, which has to appear before a save and must not appear after one.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, tap } from '@/testing/phone'

const app = useApp()
const saved = 'createBatchPoorRecord/{id}'
const loaded = 'getPoorHandleRecordList/{id}'

test('bad products are dealt with in several ways, each with its main defect', async () => {
  await app.open('/pages/quality/handleBad/index')
  await tap('不良处理')
  await message('处理1')
  await field('处理数量').fill('1.259')
  await tap('保存')
  // Extra decimals are cut off, not rounded: 1.259 becomes 1.25, not 1.26.
  await expect.element(field('处理数量')).toHaveValue('1.25')
  await expect.element(page.getByText('请选择主要缺陷').first()).toBeVisible()

  await pick(button('处理方式'), '返工')
  await tap('主要缺陷')
  await tap('展开')
  await choice('表面划伤').click()
  await tap('确认')
  await tap('次要缺陷')
  await tap('展开')
  await choice('锈蚀').click()
  await choice('标识不清').click()
  await tap('确认')
  // The first tap on save was refused for want of a main defect, so no request may have gone out
  // yet.
  expect(app.backend.sent(saved)).toEqual([])
  await tap('添加处理')
  await message('处理2')
  await tap('删除处理2')
  await tap('删除')
  await expect.element(page.getByText('处理2')).not.toBeInTheDocument()
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await tap('保存')
  await message('操作成功')
  const part = { dealType: 'rework', mainDefectsStr: '表面划伤', secondaryDefectsStr: '锈蚀,标识不清', poorHandleNum: 1.25 }
  // Exactly one request with a single part: the second part was deleted before the save. Its
  // secondary defects are joined by a comma.
  expect(app.backend.sent(saved)).toEqual([[expect.objectContaining(part)]])
  await message('不良品处理')
})

test('what did not load is not replaced, and what is decided is only read', async () => {
  // The first load fails, so the page does not know what is stored, and saving could overwrite it.
  app.backend.reply(loaded, refuse(500, '服务繁忙'))
  await app.open('/pages/quality/components/badHandle/detail?id=inspection-1&isEdit=true')
  await message('加载失败')
  app.backend.reply(loaded, [{ id: 'part-1', mainDefectsId: 7, mainDefectsStr: '旧缺陷', poorHandleNum: '2' }])
  // By now the backend answers. The tap brings in the stored parts and asks the user to check
  // them, but sends nothing.
  await tap('保存')
  await message('内容刚刚更新，请核对后再提交')
  expect(app.backend.sent(saved)).toEqual([])

  await app.open('/pages/quality/handleBad/detail?id=inspection-1&count=2&isComplete=true&readonly=true')
  await expect.element(field('主要缺陷')).toHaveValue('旧缺陷')
  await expect.element(button('保存')).not.toBeInTheDocument()
  await expect.element(button('审批')).not.toBeInTheDocument()
})

test('a manager decides where he sees what is to become of them', async () => {
  await app.open('/pages/quality/handleBad/index')
  // The list starts with a filter on pending work, which has to go before the part that awaits
  // approval can be tapped.
  await tap('清除待处理')
  await page.getByText('待审批').click()
  await expect.element(field('主要缺陷')).toHaveValue('表面划伤')
  await tap('审批')
  // The first attempt fails, and the dialog has to stay open with the decision so that a second
  // tap can send it.
  app.failOnce('updatePoorHandleStatus')
  await choice('通过').click()
  await tap('确定')
  await message('服务繁忙')
  await tap('确定')
  await message('不良品处理')
  // Takes the last request, as the failed attempt may be recorded too.
  expect(app.backend.sent('updatePoorHandleStatus').pop()).toMatchObject({ poorHandleStatus: 'approve' })
})

test('a result says what was found wrong, and nobody is asked before he leaves what he saved', async () => {
  await app.open('/pages/quality/productionCheck/index')
  await tap('检验填报')
  await field('合格数量').fill('97')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await tap('不良记录')
  await pick(button('处理方式'), '返工')
  await tap('主要缺陷')
  await tap('展开')
  await choice('表面划伤').click()
  await tap('确认')
  await tap('保存')
  // Saving the defects returns to the result, which takes over their names while the quantity of
  // 97 entered earlier is kept.
  await expect.element(field('缺陷')).toHaveValue('表面划伤')
  await expect.element(field('处理方式')).toHaveValue('返工')
  await expect.element(field('合格数量')).toHaveValue('97')
  await field('不合格数量').fill('3')
  await tap('保存')
  await message('操作成功')
  // The same step back that raised the question above now passes without one, since everything is
  // saved.
  await back()
  await expect.element(button('新增')).toBeVisible()
  await expect.element(page.getByText('有内容还没有保存，离开后将丢失。')).not.toBeInTheDocument()
})
