import type { Page } from 'playwright'
import { writeAddress } from '../src/kit/pages/address.ts'
import { givenTo } from '../src/testing/givenTo.ts'

/**
 * Opens screens by their addresses, each with the record that the page before would hand over. Answers with the screen, which may
 * still be waiting for what it shows.
 */
export async function useVisits(page: Page, server: string) {
  const ticket = await page.evaluate(() => JSON.parse(localStorage.getItem('st-flag')!) as string)
  const given = givenTo(async (ending, question) => {
    const answer = await page.request.post(`${server}backend/api/${ending}`, { headers: { ticket }, data: question })
    const { data, result } = await answer.json()
    return data ?? result
  })
  // Where a receipt is sent on, it waits in the store.
  const order = (await given('/pages/_arvelin/kzrcsto/work-procedure/detail')).item
  await page.evaluate(sentOn => localStorage.setItem('CSTO_CONTINUE', JSON.stringify(sentOn)), order)

  return async (address: string) => {
    // The app starts anew with it, as with an entry of its own: one typed by hand may not say everything.
    await page.evaluate(
      entry => {
        history.pushState({}, '', `#${entry}`)
        location.reload()
      },
      writeAddress(address, await given(address)),
    )
    return page.locator(`.page[data-page="${address}"]`)
  }
}
