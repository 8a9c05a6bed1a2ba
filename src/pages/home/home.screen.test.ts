/*
 * Runs the workbench and the application menu against the embedded backend, from the loaded lists
 * to the page that a tap opens. Replies are set before the page asks for them, so their order
 * relative to opening and retrying matters.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { lostAnswer } from '@backend/index'
import { useApp } from '@/testing/app'
import { button, message, tap } from '@/testing/phone'

const app = useApp()
const workbench = '/pages/kzrhome/workbench/index'
const apps = [{ appMobile: 'true', version: '1', appType: 'A', sortCode: 1, fullName: '仓储' }]
/**
 * The address belongs to no screen, so tapping such a link ends in 暂无此页面.
 */
const link = (type: string, fullName: string) => ({ type, fullName, appProp: 'A', appMobile: 'true', appUrl: 'nowhere/index' })

test('the workbench shows the links of each tab, also after a start without a network', async () => {
  // Only the list of applications is lost. The links are available, but without an application
  // they have nowhere to appear, so the page is empty until the retry.
  app.backend.reply('upc/queryPermissionSystem', lostAnswer)
  app.backend.reply('upc/queryHyperlinksList', [link('1', '领料'), link('2', '看板')])
  await app.open(workbench)
  await message('暂无数据')
  app.backend.reply('upc/queryPermissionSystem', apps)
  await tap('重试')
  await tap(/领料/)
  await message('暂无此页面')

  await page.getByRole('tab', { name: '更多' }).click()
  await expect.element(button(/看板/)).toBeVisible()
  await expect.element(button(/领料/)).not.toBeInTheDocument()
})

test('the menu opens the entries of the selected group, and the common report page if several ways to report are allowed', async () => {
  const entry = {
    id: 'ffe56e2e4e534ce3a9ce728e3c151fe4',
    fullName: '报工',
    enCode: 'report',
    type: 2,
    urlAddress: 'kzrhome/person/edit',
  }
  // The first group has no children. The report entry can be tapped only after 生产 is selected.
  app.backend.reply('upc/queryAppMenu', [{ fullName: '仓储' }, { fullName: '生产', children: [entry] }])
  app.backend.reply('kzrWmSystemSetting/query', { reportWorkControl: '1,2,3' })
  await app.open('/pages/kzrhome/application/index', 'arvelin')
  // The allowed ways to report must have been requested before the tap, because they decide where
  // the entry leads.
  await expect.poll(() => app.backend.sent('kzrWmSystemSetting/query')).toHaveLength(1)
  await tap('生产')
  // Entries without an icon of their own show the default one.
  await expect.poll(() => button('报工').element().querySelector('img')?.src).toMatch(/default\.png$/)
  await tap('报工')
  await expect.element(page.getByRole('heading', { name: '编辑资料' })).toBeVisible()
})
