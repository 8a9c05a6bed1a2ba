/*
 * Plays two keepers who have the same stock take open at once. They count different materials, so
 * the second save is held back once, shows the merged counts, and goes through when repeated.
 * After one of them submits, the form of the other has to become read-only.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { button, field, message, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

const openTake = (page: Page) => touch(page.getByText('原料仓/A区/--'))
const count = (page: Page, material: number) => field(page, '盘点数量', material)

test('two keepers count one stock take: both counts are kept, and once it is submitted, the other one can only read it', async () => {
  const [one, other] = [await phone.signIn(), await phone.signIn()]
  for (const page of [one, other]) {
    await tap(page, /库存盘点/)
    await openTake(page)
  }
  await count(one, 0).fill('170')
  await count(other, 1).fill('300')
  await tap(one, '保存')
  await message(one, '操作成功')
  await tap(other, '保存')
  await message(other, '内容刚刚更新，请核对后再提交')
  // The refused save has already brought in the 170 and kept the unsaved 300, so the repeated save
  // overwrites neither.
  expect([await count(other, 0).inputValue(), await count(other, 1).inputValue()]).toEqual(['170', '300'])
  await tap(other, '保存')
  await message(other, '操作成功')

  for (const page of [one, other]) {
    await openTake(page)
    await count(page, 1).waitFor()
    expect([await count(page, 0).inputValue(), await count(page, 1).inputValue()]).toEqual(['170', '300'])
  }
  // This count is still unsaved when the other keeper submits, so the lock is tested on a form
  // with a pending change.
  await count(other, 2).fill('9')
  await tap(one, '保存并提交')
  await message(one, /未盘点，将按0提交/)
  await tap(one, '确定')
  await message(one, '操作成功')
  await tap(other, '保存并提交')
  await message(other, '盘点单已提交，不能再修改')
  expect(await count(other, 2).isDisabled()).toBe(true)
  expect(await button(other, '保存并提交').isDisabled()).toBe(true)
})
