/*
 * Checks how the material picker turns tabs, keyword, filter and paging into requests, once for
 * the classic service and once for the older one. Both get the same scripted answer, so the
 * difference lies in the queries they are sent.
 */
import type { BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, tap } from '@/testing/phone'

const app = useApp()
const lastSent = (ending: string) => app.backend.sent(ending).pop()

/**
 * The code repeats the requested page, so seeing M-2 proves that page 2 was loaded. A total of 25
 * leaves further pages to turn to.
 */
const answer = ({ query }: BackendCall) => ({
  list: [{ itemCode: `M-${query.currentPage}`, itemName: '轴承' }],
  pagination: { total: 25 },
})

async function lookFor(text: string) {
  await page.getByPlaceholder('请输入关键词').fill(text)
  await userEvent.keyboard('{Enter}')
}

test('a material is looked for in one field or in several, and picked from one page', async () => {
  const ending = 'external/getItemInfoList'
  app.backend.reply(ending, answer)
  await app.open('/pages/kzrqr/materialPage/index?businessScenario=2')
  await choice('M-1').click()
  await expect.element(button('确认')).toBeEnabled()
  await tap('下一页')
  await message('M-2')
  // The pick does not carry over to another page, so there is nothing to confirm.
  await expect.element(button('确认')).toBeDisabled()

  await page.getByRole('tab', { name: '代码' }).click()
  await lookFor('A01')
  const all = { businessScenario: '2', itemName: '', itemCode: '', itemSpec: '', currentPage: '1', pageSize: '10' }
  await expect.poll(() => lastSent(ending)).toEqual({ ...all, itemCode: 'A01' })

  await tap('筛选')
  await field('规格型号').fill('6204')
  await tap('查询')
  // The filter replaces the keyword: A01 is gone from the query, and the page is 1 again.
  await expect.poll(() => lastSent(ending)).toEqual({ ...all, itemSpec: '6204' })
  await expect.element(page.getByPlaceholder('请输入关键词')).toHaveValue('')
  await tap('清除规格：6204')
  await expect.poll(() => lastSent(ending)).toEqual(all)
})

test('the older inspections ask their own service', async () => {
  const ending = 'ProductCheck/getMaterialPage'
  app.backend.reply(ending, answer)
  await app.open('/pages/quality/materialPage/index?performType=incomingCheck')
  await page.getByRole('tab', { name: '规格' }).click()
  await lookFor('6204')
  // Here the keyword travels in `keyWord` with a `dataType`, and `itemSpec` stays empty, whereas
  // the classic service gets it in the searched field itself.
  await expect
    .poll(() => lastSent(ending))
    .toMatchObject({ keyWord: '6204', dataType: '2', itemSpec: '', performType: 'incomeingCheck', pageSize: '5' })
})
