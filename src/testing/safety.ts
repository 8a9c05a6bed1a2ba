import { page, type Locator } from 'vitest/browser'
import type { TestApp } from './app'
import { message, panel, tap } from './phone'

const folder = '/pages/lumbrisk/kzriscm/safety_manage/safety_check'

/** The words of the tests about safety checks. */
export const useSafety = (app: TestApp) => ({
  sent: (ending: string) => app.backend.sent(`yscm/${ending}`),
  open: (screen = 'index') => app.open(`${folder}/${screen}`, 'lumbrisk'),
  /** Opens the first safety check of a status. */
  async openCheck(status: string) {
    await app.open(`${folder}/index`, 'lumbrisk')
    await page.getByText(status).first().click()
    await message('安全检查详情')
  },
  entry: (place: string) => panel(`检查地点：${place}`),
  /** Takes an entry of a picker above a panel, which has a "确定" of its own. */
  async choose(row: Locator, name: string) {
    await row.click()
    await tap(name)
    await tap('确定', 1)
  },
})
