import '@/styles.css'
import './setup.css'
import { locators, page, type Locator } from 'vitest/browser'

declare module 'vitest/browser' {
  interface LocatorSelectors {
    /** All elements that are neither on a covered page nor in a closed panel. */
    shown(): Locator
  }
}

// Covered pages and closed panels stay in the document. `visible=true` would also exclude file inputs and rows further down.
const hidden = '[style*="display: none"]'
locators.extend({ shown: () => `css=:not(${hidden}, ${hidden} *)` })
for (const find of ['getByText', 'getByPlaceholder', 'getByLabelText'] as const) {
  const findAll = page[find]
  page[find] = (text, options) => findAll(text, options).and(page.shown())
}
