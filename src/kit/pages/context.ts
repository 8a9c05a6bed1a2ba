import type { InjectionKey, Ref } from 'vue'
import type { Page } from './stack'

export interface PageContext {
  page: Page
  /** Reloads the page when the user pulls it down. */
  pullDown: Ref<(() => unknown) | undefined>
  /** The root element of the page. What is drawn there is hidden with the page, and not cut off by cards or scrolling content. */
  root: Readonly<Ref<HTMLElement | null>>
}

export const pageKey: InjectionKey<PageContext> = Symbol('page')
