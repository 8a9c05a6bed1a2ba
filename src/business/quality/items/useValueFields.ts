import { nextTick, onScopeDispose, watch, type ShallowRef } from 'vue'

/** Leads from value to value. `ready` gives what the fields are for, once something can be typed there; `end` comes after the last. */
export function useValueFields(
  form: Readonly<ShallowRef<HTMLElement | null>>,
  busy: () => boolean,
  ready: () => unknown,
  end?: () => unknown,
) {
  const fields = () => [...(form.value?.querySelectorAll('input') ?? [])]

  // The first value can be typed at once, but of one that somebody has begun too early only the end would be read.
  let isTyping = false
  const typed = () => (isTyping = true)
  document.addEventListener('keydown', typed, true)
  onScopeDispose(() => document.removeEventListener('keydown', typed, true))
  watch(busy, begins => begins && (isTyping = false))

  let begun: unknown
  watch(
    () => !busy() && ready(),
    async now => {
      if (!now || now === begun) return
      begun = now
      if (isTyping) return
      await nextTick()
      fields()
        .find(field => !field.value)
        ?.focus()
    },
  )

  return {
    /** With Enter to the next value; after the last one the keyboard goes. */
    goOn(event: Event) {
      const { target } = event
      if (!(target instanceof HTMLInputElement)) return
      event.preventDefault()
      const next = fields()[fields().indexOf(target) + 1]
      if (!next) {
        target.blur()
        return event instanceof KeyboardEvent && event.key === 'Enter' ? end?.() : undefined
      }
      // Above it, what came of the last value stays in sight.
      next.focus({ preventScroll: true })
      next.select()
      next.closest('[data-line]')?.scrollIntoView({ block: 'nearest' })
    },
    show: (at: number) => form.value?.querySelector(`[data-line="${at}"]`)?.scrollIntoView({ block: 'center' }),
  }
}
