/**
 * Taps an element after a short wait, since the app ignores taps on something that has only just appeared.
 * @param {import('playwright').Locator} locator
 */
export async function touch(locator) {
  await locator.waitFor()
  await locator.page().waitForTimeout(400)
  await locator.tap()
}
