import { computed, inject, onUnmounted, watch, type ComputedRef } from 'vue'
import { toast } from '../notices/toast'
import type { Query } from './address'
import { holdBack } from './backLayer'
import { pageKey } from './context'
import { keepResult, leavePage, openPage, replacePage, topPage } from './stack'
import { appVisible } from './visible'

interface Leaving {
  event?: string
  payload?: unknown
  pages?: number
  delay?: number
}

/**
 * The page that a component stands on: what its address says, and the ways to other pages. Works in any component of a
 * page. Once the page is covered or left, its moves do nothing.
 */
export function usePage<Fields = Query>() {
  const context = inject(pageKey)
  if (!context) throw new Error('usePage needs a page around the component')
  const { page, pullDown } = context
  const shown: ComputedRef<boolean> = computed(() => topPage.value === page && appVisible.value)
  const leave = ({ event, payload, pages, delay }: Leaving) =>
    leavePage(page, pages, event ? { event, payload } : undefined, delay)

  return {
    query: page.query as Partial<Fields>,
    shown,
    /** False: there is no such page; the user was told. */
    openPage: (address: string, query?: object) => openPage(page, address, query as Query),
    /** Answers when this page shows again: with what was sent back under the event, or nothing. */
    openForResult: <Result = true>(event: string, address: string, query?: object) =>
      new Promise<Result | undefined>((resolve, reject) => {
        const wait = { event, resolve: (answer: unknown) => resolve(answer as Result | undefined) }
        const opened = openPage(page, address, query as Query, wait)
        opened.then(() => page.waits.includes(wait) || resolve(undefined), reject)
      }),
    replacePage: (address: string, query?: object) => replacePage(page, address, query as Query),
    /** Sends the event to the pages below once this one is gone. */
    goBack: (event?: string, payload?: unknown, pages?: number) => leave({ event, payload, pages }),
    /** Has the event reach the pages below also when the user leaves with the back key. */
    tell: (event: string, payload?: unknown) => keepResult({ event, payload }),
    /** Says how it went, and goes back when the user has read it. */
    leaveWith: (text: string, { duration, ...how }: Leaving & { duration?: number } = {}) => {
      toast(text, { icon: 'success', duration })
      return leave({ delay: 1000, ...how })
    },
    /** Says how it went, and begins anew with a fresh page in this one's place. */
    renewWith: async (text: string, address: string) => {
      toast(text, { icon: 'success' })
      await new Promise(resolve => setTimeout(resolve, 1000))
      return replacePage(page, address)
    },
    onShow: (handler: () => unknown) => watch(shown, now => now && handler(), { immediate: true }),
    onHide: (handler: () => unknown) => watch(shown, now => now || handler()),
    onPullDown: (handler: () => unknown) => (pullDown.value = handler),
    /** The handler answers true when it had something to close, and the page stays. */
    onBack: (handler: () => boolean) => onUnmounted(holdBack(page, handler)),
  }
}
