/*
 * Mounts the user select in a page against a backend that answers there, and checks which names it
 * hands over on confirmation, for one person and for several. Each test gets its own backend and
 * signed-in user, which are released afterwards.
 */
import { createBackend } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { button, choice, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { forgetUser, signInAs } from '@/testing/signInAs'
import SearchSelect from './SearchSelect.vue'

const onConfirm = vi.fn()
let release = () => {}
beforeEach(async () => {
  onConfirm.mockClear()
  release = answerInPage(createBackend())
  await signInAs()
})
afterEach(() => {
  release()
  forgetUser()
})

async function open(properties: object) {
  const select = ref<InstanceType<typeof SearchSelect>>()
  await showPiece(() => h(SearchSelect, { ...properties, ref: select, onConfirm: names => onConfirm(names) }))
  // The ref is filled only when the component is mounted; the calls below need the instance.
  await expect.poll(() => select.value).toBeTruthy()
  await select.value!.getUser()
  select.value!._show()
}

test('if one person is picked, the last tap counts, and an empty selection cannot be confirmed', async () => {
  await open({ title: '选择员工' })
  const [han, deng] = ['韩雪/hanxue', '邓伟/dengwei'].map(name => page.getByRole('radio', { name }))
  await han.click()
  await deng.click()
  await expect.element(han).not.toBeChecked()
  // A second tap on the selected radio takes the choice back, which leaves nothing to confirm.
  await deng.click()
  await expect.element(deng).not.toBeChecked()
  await expect.element(button('确定')).toBeDisabled()
  await han.click()
  await tap('确定')
  expect(onConfirm.mock.calls).toEqual([[['韩雪/hanxue']]])
})

test('if several are picked, those out of sight count too, and the selection may be emptied', async () => {
  const selectProps = { isMultiple: true, userIds: ['韩雪/hanxue'], minCount: 0 }
  await open(selectProps)
  await page.getByPlaceholder('请输入关键字').fill('deng')
  await choice('邓伟').click()
  await tap('确定')
  // Opening again starts from `userIds`, not from the pair just confirmed, so one tap empties the
  // selection, and `minCount: 0` lets that be confirmed.
  await open(selectProps)
  await choice('韩雪').click()
  await tap('确定')
  expect(onConfirm.mock.calls).toEqual([[['韩雪/hanxue', '邓伟/dengwei']], [[]]])
})
