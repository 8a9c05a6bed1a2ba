import { lookForNewDay, today } from '@/components/dates/today'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'

interface Form {
  /** The day for which it is filled in. */
  day: () => string
  isUnsaved: () => boolean
  turnTo: (day: string) => unknown
}

/**
 * A form for today that may stay open overnight: it turns to the new day, unless the user has chosen one. What was entered stays with
 * the day for which it was, and he is told. Gives the same for a button that sends it: true means that he has to look first.
 */
export function useNewDay({ day, isUnsaved, turnTo }: Form) {
  let known = today.value
  function isNewDay() {
    lookForNewDay()
    const before = known
    known = today.value
    if (known === before || day() !== before) return false
    if (isUnsaved()) refuse(`已填写的是${before}的内容，请核对日期`, { duration: 3000 })
    else {
      toast(`日期已更新为${known}`)
      void turnTo(known)
    }
    return true
  }
  usePage().onShow(isNewDay)
  return isNewDay
}
