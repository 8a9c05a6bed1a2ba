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

test('those who are known are ticked, and each opening begins with them', async () => {
  const users = [{ account: 'ma', realName: '马丽' }, { account: 'he', realName: '何军' }, { account: 'lu' }]
  backend.reply('external/getUserListByTenant', users)
  const chosen = vi.fn()
  const show = ref(true)
  const service = createInspectionService('/yqms/iqc/web')
  const given = { service, accounts: ['he', 'lu', 'gone'], onChooseUsers: chosen }
  await showPiece(() =>
    h(InspectorPicker, { ...given, modelValue: show.value, 'onUpdate:modelValue': now => (show.value = now) }),
  )
  await message('确定(2)')
  await choice('全选').click()
  await choice('何军/he').click()
  await expect.element(choice('全选')).not.toBeChecked()
  await tap('确定(2)')
  expect(chosen.mock.calls).toEqual([[[users[0], users[2]]]])

  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  show.value = true
  await expect.element(button('确定(2)')).toBeVisible()
  await expect.element(choice('马丽/ma')).not.toBeChecked()
  await tap('关闭')
  expect(chosen).toHaveBeenCalledOnce()
})
