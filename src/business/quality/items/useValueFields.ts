import { nextTick, onScopeDispose, watch, type ShallowRef } from 'vue'
import { usePage } from '@/kit/pages/usePage'

/**
 * Moves the focus from one input to the next. `readyKey` returns the key of the current item once its inputs can be used. `onEnd`
 * is called after Enter in the last input.
 */
export function useValueFields(
  form: Readonly<ShallowRef<HTMLElement | null>>,
  busy: () => boolean,
  readyKey: () => unknown,
  onEnd?: () => unknown,
) {
  const fields = () => [...(form.value?.querySelectorAll('input') ?? [])]

  /** Focuses the next input. After the last one, the keyboard closes. */
  function focusNext(field: HTMLInputElement, key?: string) {
    const next = fields()[fields().indexOf(field) + 1]
    if (!next) {
      field.blur()
      return key === 'Enter' ? onEnd?.() : undefined
    }
    // Scrolls as little as possible, so that the result of the previous value stays visible.
    next.focus({ preventScroll: true })
    next.select()
    next.closest('[data-line]')?.scrollIntoView({ block: 'nearest' })
  }

  // Digital calipers type like a keyboard, and faster than a slow network saves the values: early keys are buffered.
  const { isShown } = usePage()
  let earlyKeys: string[] = []
  function bufferKey(event: KeyboardEvent) {
    const { key, target } = event
    if (!isShown.value || target !== document.body || (!busy() && readyKey())) return
    // Keeps the scanner from reading the keys as a label.
    event.stopImmediatePropagation()
    if (key.length === 1 || key === 'Enter' || key === 'Tab') earlyKeys.push(key)
  }
  window.addEventListener('keydown', bufferKey, true)
  onScopeDispose(() => window.removeEventListener('keydown', bufferKey, true))

  async function typeEarlyKeys() {
    while (earlyKeys.length && !busy()) {
      const field = document.activeElement
      if (!(field instanceof HTMLInputElement) || !form.value?.contains(field)) break
      const key = earlyKeys.shift()!
      if (key.length > 1) void focusNext(field, key)
      else {
        field.setRangeText(key, field.selectionStart ?? 0, field.selectionEnd ?? 0, 'end')
        field.dispatchEvent(new Event('input', { bubbles: true }))
      }
      await nextTick()
    }
  }

  let startedKey: unknown
  watch(
    () => !busy() && readyKey(),
    async currentKey => {
      if (!currentKey) return
      if (currentKey !== startedKey) {
        startedKey = currentKey
        await nextTick()
        const startsWithInput = form.value?.querySelector('input, [role="radio"]')?.matches('input')
        // No focus if a verdict comes first, since the on-screen keyboard would cover it.
        if (startsWithInput || earlyKeys.length)
          fields()
            .find(field => !field.value)
            ?.focus()
        await typeEarlyKeys()
      }
      // Any keys left were meant for an item that did not come.
      if (!busy()) earlyKeys = []
    },
  )

  return {
    goOn(event: Event) {
      const { target } = event
      if (!(target instanceof HTMLInputElement)) return
      event.preventDefault()
      void focusNext(target, event instanceof KeyboardEvent ? event.key : undefined)
    },
    show: (at: number) => form.value?.querySelector(`[data-line="${at}"]`)?.scrollIntoView({ block: 'center' }),
  }
}
