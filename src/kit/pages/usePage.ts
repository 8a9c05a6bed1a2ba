import { computed, inject, onUnmounted, watch, type ComputedRef } from 'vue'
import { toast } from '../notices/toast'
import type { Query } from './address'
import { addBackHandler } from './backLayer'
import { pageKey } from './context'
import type { PageLink } from './link'
import { forgetField, isAbove, storeResult, leavePage, openPage, replacePage, topPage } from './stack'
import { appVisible } from './visible'

interface LeaveOptions<Answer> {
  answer?: Answer
  pages?: number
  delay?: number
}

/**
 * The page of a component: the fields of its address, and navigation to other pages. Can be used in any component of a page. Once
 * the page is covered or closed, its navigation does nothing. `link` defines what the page is given and what it answers; without
 * one it has no answer.
 */
export function usePage<PageFields extends object = Query, Answer = never>(link?: PageLink<PageFields, Answer>) {
  const context = inject(pageKey)
  if (!context) throw new Error('usePage needs a page around the component')
  const { page, pullDown } = context
  /** True also while the phone sleeps, so that the data is there when the user looks at it again. */
  const isShown: ComputedRef<boolean> = computed(() => topPage.value === page)
  const isVisible = computed(() => isShown.value && appVisible.value)
  const result = (payload?: Answer) => (link && payload !== undefined ? { event: link.event, payload } : undefined)
  const leave = ({ answer, pages, delay }: LeaveOptions<Answer>) => leavePage(page, pages, result(answer), delay)

  /** Returns false if there is no such page, which the user is told. */
  function open(address: string, fields?: object): Promise<boolean>
  /** `address`: for an edition that has its own page. */
  function open<Fields extends object>(to: PageLink<Fields, unknown>, fields: NoInfer<Fields>, address?: string): Promise<boolean>
  function open(to: string | PageLink<never, unknown>, fields?: object, address?: string) {
    return openPage(page, address ?? (typeof to === 'string' ? to : to.address), fields as Query)
  }

  return {
    query: page.query as PageFields,
    isShown,
    openPage: open,
    /**
     * Opens a page and waits until this one is shown again. Resolves with the answer of the other page, or undefined if it gave
     * none.
     */
    ask: <Fields extends object, Reply>(
      { event, address }: PageLink<Fields, Reply>,
      fields: NoInfer<Fields>,
      editionAddress = address,
    ) =>
      new Promise<Reply | undefined>((resolve, reject) => {
        const wait = { event, resolve: (answer: unknown) => resolve(answer as Reply | undefined) }
        const opening = openPage(page, editionAddress, fields as Query, wait)
        opening.then(() => page.pendingResults.includes(wait) || resolve(undefined), reject)
      }),
    replacePage: (address: string, fields?: object) => replacePage(page, address, fields as Query),
    /** Removes a field of the address once it is handled, so that the page starts without it next time. */
    forget: (field: keyof PageFields & string) => forgetField(page, field),
    goBack: () => leave({}),
    /** Goes back with an answer for the page that has asked. */
    answer: (payload: Answer, pages?: number) => leave({ answer: payload, pages }),
    /** Saves an answer that the page which has asked gets also if the user leaves with the back key. */
    saveAnswer(payload: Answer) {
      storeResult(result(payload)!)
    },
    /** Shows a success message, and goes back when the user has read it. */
    toastAndGoBack: (text: string, { duration, ...how }: LeaveOptions<Answer> & { duration?: number } = {}) => {
      toast(text, { icon: 'success', duration })
      return leave({ delay: 1000, ...how })
    },
    /**
     * Shows a success message, and then a list: the one from which this page was opened, else a new one in place of this page.
     */
    toastAndOpenList: async (text: string, list: string, delay = 800) => {
      toast(text, { icon: 'success' })
      if (isAbove(page, list)) return leave({ delay })
      await new Promise(resolve => setTimeout(resolve, delay))
      return replacePage(page, list)
    },
    /** Shows a success message, and then replaces this page by a new one. */
    toastAndReplacePage: async (text: string, address: string, delay = 1000) => {
      toast(text, { icon: 'success' })
      await new Promise(resolve => setTimeout(resolve, delay))
      return replacePage(page, address)
    },
    onShow: (handler: () => unknown) => watch(isVisible, now => now && handler(), { immediate: true }),
    onHide: (handler: () => unknown) => watch(isVisible, now => now || handler()),
    onPullDown: (handler: () => unknown) => (pullDown.value = handler),
    /** The handler returns true if it had something to close. The page then stays. */
    onBack: (handler: () => boolean) => onUnmounted(addBackHandler(page, handler)),
  }
}
