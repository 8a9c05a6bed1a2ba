import { beginChoice, openChoice, pickOne, type Option } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'

/** One level of a choice that leads from the large to the small. */
export interface Step<Row> {
  code: keyof Row
  name: keyof Row
  title: string
  list(row: Row): Promise<Option[]>
  /** Told when the level above is still open. */
  missing?: string
  /** Told when there is nothing to choose, where that has words of its own. */
  none?: string
  /** Opens by itself once the level above is chosen. */
  follows?: boolean
}

/**
 * Picks the levels of a row one after the other. Each choice clears the levels below it; closing a picker keeps what is
 * chosen so far.
 */
export function useStepChoice<Row extends object>(
  row: () => Row,
  steps: Step<Row>[],
  changed?: (from: keyof Row) => void,
  tellMissing: (text: string) => unknown = text => refuse(text),
) {
  const { shown } = usePage()
  const place = (code: keyof Row) => steps.findIndex(step => step.code === code)
  let newest = 0
  let picking = false

  /** Begins to change the row. Later it says whether that still counts: something else may have been chosen since. */
  function begin() {
    const mine = ++newest
    if (picking) openChoice.value?.answer()
    return () => mine === newest
  }

  function clear(from: keyof Row) {
    begin()
    const fields = steps.slice(place(from)).flatMap(({ code, name }) => [code, name])
    for (const field of fields) row()[field] = '' as Row[keyof Row]
  }

  async function choose(from: keyof Row): Promise<void> {
    const counts = begin()
    const isAwaited = beginChoice()
    const at = place(from)
    const step = steps[at]
    const target = row()
    if (at > 0 && !target[steps[at - 1].code]) return void (step.missing && tellMissing(step.missing))
    const options = await step.list(target)
    if (!counts() || !isAwaited() || !shown.value) return
    if (!options.length) return void (step.follows || refuse(step.none ?? '暂无数据'))
    picking = true
    const chosen = await pickOne(step.title, options, String(target[step.code]))
    picking = false
    if (!chosen) return
    // Confirmed as it was: that is no reason to lose what lies below.
    if (chosen.value === target[step.code] && !steps[at + 1]?.follows) return
    clear(from)
    target[step.code] = chosen.value as Row[keyof Row]
    target[step.name] = (chosen.name ?? chosen.label) as Row[keyof Row]
    changed?.(from)
    if (steps[at + 1]?.follows) await choose(steps[at + 1].code)
  }

  return { choose, clear, begin }
}
