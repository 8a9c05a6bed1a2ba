import { computed, inject, onUnmounted, watch, type ComputedRef } from 'vue'
import { toast } from '../notices/toast'
import type { Query } from './address'
import { holdBack } from './backLayer'
import { pageKey } from './context'
import type { PageLink } from './link'
import { forgetField, isAbove, keepResult, leavePage, openPage, replacePage, topPage } from './stack'
import { appVisible } from './visible'

interface Leaving<Answer> {
  answer?: Answer
  pages?: number
  delay?: number
}

/**
 * The page that a component stands on: what its address says, and the ways to other pages. Works in any component of a
 * page. Once the page is covered or left, its moves do nothing. The link says what the page is given and what it answers; without one it answers nothing.
 */
export function usePage<Given extends object = Query, Answer = never>(link?: PageLink<Given, Answer>) {
  const context = inject(pageKey)
  if (!context) throw new Error('usePage needs a page around the component')
  const { page, pullDown } = context
  /** Also while the phone sleeps: what the user has asked for is there when he looks again. */
  const shown: ComputedRef<boolean> = computed(() => topPage.value === page)
  const seen = computed(() => shown.value && appVisible.value)
  const result = (payload?: Answer) => (link && payload !== undefined ? { event: link.event, payload } : undefined)
  const leave = ({ answer, pages, delay }: Leaving<Answer>) => leavePage(page, pages, result(answer), delay)

  /** False: there is no such page; the user was told. */
  function open(address: string, given?: object): Promise<boolean>
  /** `address`: where an edition has a page of its own. */
  function open<Fields extends object>(to: PageLink<Fields, unknown>, given: NoInfer<Fields>, address?: string): Promise<boolean>
  function open(to: string | PageLink<never, unknown>, given?: object, address?: string) {
    return openPage(page, address ?? (typeof to === 'string' ? to : to.address), given as Query)
  }

  return {
    query: page.query as Given,
    shown,
    openPage: open,
    /** Answers when this page shows again: with what the other one said, or nothing. */
    ask: <Fields extends object, Reply>(
      { event, address }: PageLink<Fields, Reply>,
      given: NoInfer<Fields>,
      elsewhere = address,
    ) =>
      new Promise<Reply | undefined>((resolve, reject) => {
        const wait = { event, resolve: (answer: unknown) => resolve(answer as Reply | undefined) }
        const opened = openPage(page, elsewhere, given as Query, wait)
        opened.then(() => page.waits.includes(wait) || resolve(undefined), reject)
      }),
    replacePage: (address: string, given?: object) => replacePage(page, address, given as Query),
    /** A field of the address that was dealt with: started again, the page comes without it. */
    forget: (field: keyof Given & string) => forgetField(page, field),
    goBack: () => leave({}),
    /** Goes back, and tells the page that asked. */
    answer: (payload: Answer, pages?: number) => leave({ answer: payload, pages }),
    /** Has the answer reach the page that asked also when the user leaves with the back key. */
    keepAnswer(payload: Answer) {
      keepResult(result(payload)!)
    },
    /** Says how it went, and goes back when the user has read it. */
    leaveWith: (text: string, { duration, ...how }: Leaving<Answer> & { duration?: number } = {}) => {
      toast(text, { icon: 'success', duration })
      return leave({ delay: 1000, ...how })
    },
    /** Says how it went, and shows a list: the one from which this page was opened, else a new one in its place. */
    leaveTo: async (text: string, list: string, delay = 800) => {
      toast(text, { icon: 'success' })
      if (isAbove(page, list)) return leave({ delay })
      await new Promise(resolve => setTimeout(resolve, delay))
      return replacePage(page, list)
    },
    /** Says how it went, and begins anew with a fresh page in this one's place. */
    renewWith: async (text: string, address: string, delay = 1000) => {
      toast(text, { icon: 'success' })
      await new Promise(resolve => setTimeout(resolve, delay))
      return replacePage(page, address)
    },
    onShow: (handler: () => unknown) => watch(seen, now => now && handler(), { immediate: true }),
    onHide: (handler: () => unknown) => watch(seen, now => now || handler()),
    onPullDown: (handler: () => unknown) => (pullDown.value = handler),
    /** The handler answers true when it had something to close, and the page stays. */
    onBack: (handler: () => boolean) => onUnmounted(holdBack(page, handler)),
  }
}
