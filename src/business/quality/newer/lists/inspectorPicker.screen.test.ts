/*
 * Shows the panel for picking inspectors on its own, without the lists around it, and checks which
 * accounts are ticked and what it reports. The backend answers inside the page and is released
 * after each test together with the user.
 */
import { createBackend } from '@backend/index'
import { answerInPage } from '@backend/inPage'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { button, choice, message, tap } from '@/testing/phone'
import { showPiece } from '@/testing/piece'
import { forgetUser, signInAs } from '@/testing/signInAs'
import { createInspectionService } from '../service'
import InspectorPicker from './InspectorPicker.vue'

const backend = createBackend()
let release = () => {}
beforeEach(async () => {
  release = answerInPage(backend)
  await signInAs('lumbrisk')
})
afterEach(() => {
  release()
  forgetUser()
})

test('the given accounts are ticked each time the panel opens', async () => {
  // The last user has no name. Of the three given accounts "gone" is not among the users, so the
  // button counts 2.
  const users = [{ account: 'ma', realName: '马丽' }, { account: 'he', realName: '何军' }, { account: 'lu' }]
  backend.reply('external/getUserListByTenant', users)
  const onChooseUsers = vi.fn()
  const show = ref(true)
  const service = createInspectionService('/yqms/iqc/web')
  const props = { service, accounts: ['he', 'lu', 'gone'], onChooseUsers: onChooseUsers }
  // The function reads `show`, so the panel is drawn again when it closes itself or the test
  // reopens it.
  await showPiece(() =>
    h(InspectorPicker, { ...props, modelValue: show.value, 'onUpdate:modelValue': now => (show.value = now) }),
  )
  await message('确定(2)')
  await choice('全选').click()
  await choice('何军/he').click()
  await expect.element(choice('全选')).not.toBeChecked()
  await tap('确定(2)')
  // All three were ticked and 何军 was removed, which leaves the first and third user as whole
  // records.
  expect(onChooseUsers.mock.calls).toEqual([[[users[0], users[2]]]])

  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  show.value = true
  await expect.element(button('确定(2)')).toBeVisible()
  // The panel starts again from the given accounts, not from the last choice.
  await expect.element(choice('马丽/ma')).not.toBeChecked()
  await tap('关闭')
  expect(onChooseUsers).toHaveBeenCalledOnce()
})
