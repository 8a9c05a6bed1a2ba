import { nextTick, onScopeDispose, watch, type ShallowRef } from 'vue'
import { usePage } from '@/kit/pages/usePage'

/** Leads from value to value. `ready` gives what the fields are for, once something can be typed there; `end` comes after the last. */
export function useValueFields(
  form: Readonly<ShallowRef<HTMLElement | null>>,
  busy: () => boolean,
  ready: () => unknown,
  end?: () => unknown,
) {
  const fields = () => [...(form.value?.querySelectorAll('input') ?? [])]

  /** With Enter to the next value; after the last one the keyboard goes. */
  function leave(field: HTMLInputElement, key?: string) {
    const next = fields()[fields().indexOf(field) + 1]
    if (!next) {
      field.blur()
      return key === 'Enter' ? end?.() : undefined
    }
    // Above it, what came of the last value stays in sight.
    next.focus({ preventScroll: true })
    next.select()
    next.closest('[data-line]')?.scrollIntoView({ block: 'nearest' })
  }

  // Calipers send values faster than a slow network saves them: what comes before there is a field for it waits.
  const { shown } = usePage()
  let early: string[] = []
  function keep(event: KeyboardEvent) {
    const { key, target } = event
    if (!shown.value || target !== document.body || (!busy() && ready())) return
    // Nor is it a label.
    event.stopImmediatePropagation()
    if (key.length === 1 || key === 'Enter' || key === 'Tab') early.push(key)
  }
  window.addEventListener('keydown', keep, true)
  onScopeDispose(() => window.removeEventListener('keydown', keep, true))

  async function typeEarly() {
    while (early.length && !busy()) {
      const field = document.activeElement
      if (!(field instanceof HTMLInputElement) || !form.value?.contains(field)) break
      const key = early.shift()!
      if (key.length > 1) void leave(field, key)
      else {
        field.setRangeText(key, field.selectionStart ?? 0, field.selectionEnd ?? 0, 'end')
        field.dispatchEvent(new Event('input', { bubbles: true }))
      }
      await nextTick()
    }
  }

  let begun: unknown
  watch(
    () => !busy() && ready(),
    async now => {
      if (!now) return
      if (now !== begun) {
        begun = now
        await nextTick()
        const isFirst = form.value?.querySelector('input, [role="radio"]')?.matches('input')
        // The keyboard would hide a verdict that comes before the first value.
        if (isFirst || early.length)
          fields()
            .find(field => !field.value)
            ?.focus()
        await typeEarly()
      }
      // It was meant for something that did not come.
      if (!busy()) early = []
    },
  )

  return {
    goOn(event: Event) {
      const { target } = event
      if (!(target instanceof HTMLInputElement)) return
      event.preventDefault()
      void leave(target, event instanceof KeyboardEvent ? event.key : undefined)
    },
    show: (at: number) => form.value?.querySelector(`[data-line="${at}"]`)?.scrollIntoView({ block: 'center' }),
  }
}
