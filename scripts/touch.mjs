/**
 * Nobody taps something that he has not seen yet, and the app takes no such tap.
 * @param {import('playwright').Locator} found
 */
export async function touch(found) {
  await found.waitFor()
  await found.page().waitForTimeout(400)
  await found.tap()
}
