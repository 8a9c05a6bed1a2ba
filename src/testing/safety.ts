import { page, type Locator } from 'vitest/browser'
import type { TestApp } from './app'
import { message, panel, tap } from './phone'

const folder = '/pages/lumbrisk/kzriscm/safety_manage/safety_check'

/** Steps that the tests of safety checks share. */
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
  /** Picks an option while a panel is open. The picker's "确定" comes after that of the panel. */
  async choose(row: Locator, name: string) {
    await row.click()
    await tap(name)
    await tap('确定', 1)
  },
})
