/*
 * Checks the people pickers in a browser against mocked staff lists: several people gathered over
 * two searches, then a page on which a single person is selected.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { choice, field, message, tap } from '@/testing/phone'
import type { Staff } from '../records'

const app = useApp()
const mockStaff = (...list: Partial<Staff>[]) => app.backend.reply('permission/Users/All', { list })

async function search(text: string) {
  await page.getByPlaceholder('请搜索联系人').fill(text)
  await userEvent.keyboard('{Enter}')
}

test('people of several searches are added once each, also those that the last search hides', async () => {
  mockStaff(
    { account: 'gh7', realName: '王芳' },
    { account: 'GH8', realName: '李强', department: '包装组' },
    { account: 'x9', realName: '王军' },
  )
  await app.open('/pages/vqlwr/timeReport/index')
  await tap('新增')
  await search(' 王 ')
  await expect.element(choice(/李强/)).not.toBeInTheDocument()
  await choice(/王芳/).click()
  await choice(/王军/).click()
  // The second click unticks x9 again, so gh7 and the later GH8 make up the 2 on the confirm
  // button.
  await choice(/王军/).click()
  await search('gh8')
  await choice('李强/GH8 包装组').click()
  await expect.element(choice(/王芳/)).not.toBeInTheDocument()
  // Both searches filter the list that was loaded once: ' 王 ' matches without its spaces, and
  // 'gh8' finds the account GH8.
  expect(app.backend.sent('permission/Users/All')).toHaveLength(1)
  await tap('确定(2)')
  await expect.element(field('王芳工时')).toHaveValue('8')
  await expect.element(field('李强工时')).toHaveValue('8')

  await tap('新增')
  // `force` skips the check that the choice can be clicked. Whoever already has a line must not
  // get a second one.
  await choice(/王芳/).click({ force: true })
  await tap('确定')
  await expect.element(field('李强工时')).toBeVisible()
  expect(document.querySelectorAll('.counted-line')).toHaveLength(2)
})

test('where one person is selected, the last tick counts, and a removed one does not', async () => {
  await app.open('/pages/vqlwr/stationReport/staffList')
  await choice(/^陈立群/).click()
  await choice(/^林晓梅/).click()
  await expect.element(choice(/^陈立群/)).not.toBeChecked()
  // Clicking the ticked person again leaves nobody selected.
  await choice(/^林晓梅/).click()
  await tap('确定')
  await message('请选择用户！')
})
