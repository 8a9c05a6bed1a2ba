import { beginChoice, openChoice, pickOne, type Option } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'

/** Level of a choice in which each level depends on the one above, such as factory and workshop. */
export interface Step<Row> {
  code: keyof Row
  name: keyof Row
  title: string
  list(row: Row): Promise<Option[]>
  /** Message if the level above is not selected yet. */
  missing?: string
  /** Message if there are no options, by default the common one. */
  none?: string
  /** Whether the picker opens by itself after the level above was selected. */
  isOpenedAutomatically?: boolean
}

/**
 * Lets the user pick the levels of a row one after the other. A selection clears the levels below it. Closing a picker keeps the
 * selection so far.
 */
export function useStepChoice<Row extends object>(
  row: () => Row,
  steps: Step<Row>[],
  onChange?: (from: keyof Row) => void,
  tellMissing: (text: string) => unknown = text => showError(text),
) {
  const { isShown } = usePage()
  const indexOf = (code: keyof Row) => steps.findIndex(step => step.code === code)
  let latestChange = 0
  let isPicking = false

  /** Starts a change of the row. Returns a function that tells whether this is still the latest change. */
  function begin() {
    const thisChange = ++latestChange
    if (isPicking) openChoice.value?.answer()
    return () => thisChange === latestChange
  }

  function clear(from: keyof Row) {
    begin()
    const fields = steps.slice(indexOf(from)).flatMap(({ code, name }) => [code, name])
    for (const field of fields) row()[field] = '' as Row[keyof Row]
  }

  async function choose(from: keyof Row): Promise<void> {
    const isLatest = begin()
    const isAwaited = beginChoice()
    const index = indexOf(from)
    const step = steps[index]
    const target = row()
    if (index > 0 && !target[steps[index - 1].code]) return void (step.missing && tellMissing(step.missing))
    const options = await step.list(target)
    if (!isLatest() || !isAwaited() || !isShown.value) return
    if (!options.length) return void (step.isOpenedAutomatically || showError(step.none ?? '暂无数据'))
    isPicking = true
    const selectedOption = await pickOne(step.title, options, String(target[step.code]))
    isPicking = false
    if (!selectedOption) return
    // Confirming the same value keeps the levels below it.
    if (selectedOption.value === target[step.code] && !steps[index + 1]?.isOpenedAutomatically) return
    clear(from)
    target[step.code] = selectedOption.value as Row[keyof Row]
    target[step.name] = (selectedOption.name ?? selectedOption.label) as Row[keyof Row]
    onChange?.(from)
    if (steps[index + 1]?.isOpenedAutomatically) await choose(steps[index + 1].code)
  }

  return { choose, clear, begin }
}
