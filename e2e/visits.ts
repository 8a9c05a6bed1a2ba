import type { Page } from 'playwright'
import { writeAddress } from '../src/kit/pages/address.ts'
import { createFixtureFinder } from '../src/testing/givenTo.ts'

/**
 * Returns a function that opens a screen by its address, with the record that the previous page would pass. The screen may still
 * be loading when it is returned.
 */
export async function useVisits(page: Page, server: string) {
  const ticket = await page.evaluate(() => JSON.parse(localStorage.getItem('st-flag')!) as string)
  const fixtureFor = createFixtureFinder(async (ending, query) => {
    const answer = await page.request.post(`${server}backend/api/${ending}`, { headers: { ticket }, data: query })
    const { data, result } = await answer.json()
    return data ?? result
  })
  // The page that continues a receipt reads its order from the storage.
  const order = (await fixtureFor('/pages/_arvelin/kzrcsto/work-procedure/detail')).item
  await page.evaluate(storedOrder => localStorage.setItem('CSTO_CONTINUE', JSON.stringify(storedOrder)), order)

  return async (address: string) => {
    // Restarts the app at an entry of its history. An address that is typed by hand may not contain all data.
    await page.evaluate(
      entry => {
        history.pushState({}, '', `#${entry}`)
        location.reload()
      },
      writeAddress(address, await fixtureFor(address)),
    )
    return page.locator(`.page[data-page="${address}"]`)
  }
}
