import type { InjectionKey, Ref } from 'vue'
import type { Page } from './stack'

export interface PageContext {
  page: Page
  /** Pulled down: what the page reloads. */
  pullDown: Ref<(() => unknown) | undefined>
  /** The page's own element: what is drawn there hides with the page, and no card or scrolled content cuts it off. */
  root: Readonly<Ref<HTMLElement | null>>
}

export const pageKey: InjectionKey<PageContext> = Symbol('page')
