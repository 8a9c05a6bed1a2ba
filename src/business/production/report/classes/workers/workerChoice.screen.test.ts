/*
 * Mounts the worker selection in a browser page, with a backend that answers inside the page, and
 * drives it by its visible labels. `open` binds the dialog to `chosen` and to its own `show` in
 * both directions, so a test reads the confirmed selection from `chosen` and can reopen the dialog
 * with the button beside it.
 */
import { createBackend } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import type { ProductionTask } from '@/api/production'
import { button, choice, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { forgetUser, signInAs } from '@/testing/signInAs'
import type { Worker } from '../../../records'
import WorkerChoice from './WorkerChoice.vue'

const task = { id: '1', productionOrderCode: 'SC1', workShopCode: 'W1', processCode: 'P1' } as ProductionTask
/**
 * 徐静 is not among the `workers` that `open` passes, so this worker first has to be picked from the
 * tree.
 */
const [han, deng, xu] = ['hanxue 韩雪', 'dengwei 邓伟', 'xujing 徐静'].map((worker): Worker => {
  const [employeeNo, name] = worker.split(' ')
  return { employeeNo, name }
})
const chosen = ref<Worker[]>([])

/**
 * Does nothing yet, so that the cleanup can run even if creating the backend fails.
 */
let release = () => {}
beforeEach(async () => {
  release = answerInPage(createBackend())
  await signInAs()
})
afterEach(() => {
  release()
  forgetUser()
})

async function open(...before: Worker[]) {
  const show = ref(true)
  chosen.value = before
  await showPiece(() => [
    h('button', { onClick: () => (show.value = true) }, '选择'),
    h(WorkerChoice, {
      workers: [han, deng],
      task,
      show: show.value,
      'onUpdate:show': now => (show.value = now),
      modelValue: chosen.value,
      'onUpdate:modelValue': now => (chosen.value = now),
    }),
  ])
}

test('the selection is shared by the list of the workshop and the tree of all workshops', async () => {
  await open(deng)
  await choice('韩雪').click()
  await choice('非本车间').click()
  await page.getByText('装配车间').click()
  await expect.element(choice('韩雪')).toBeChecked()
  // 邓伟 was selected from the start and 韩雪 was added. Removing 邓伟 and adding 徐静 leaves two, the
  // number on the confirm button.
  await choice('邓伟').click()
  await choice('徐静').click()
  await choice('非本车间').click()
  await expect.element(choice('邓伟')).not.toBeChecked()
  await tap('确定(2)')
  expect(chosen.value).toEqual([han, xu])

  // A selected worker of another workshop is in the list. Unconfirmed changes are dropped.
  await tap('选择')
  await choice('徐静').click()
  await tap('关闭')
  await tap('选择')
  await expect.element(choice('徐静')).toBeChecked()
  await expect.element(button('确定(2)')).toBeVisible()
})

test('without a selection, the user is selected', async () => {
  await open()
  await choice('非本车间').click()
  await tap('确定(1)')
  // Compares the number alone, so further fields of the user do not matter.
  expect(chosen.value).toMatchObject([{ employeeNo: 'standard' }])
})
