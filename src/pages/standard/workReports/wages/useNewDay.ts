import { updateToday, today } from '@/components/dates/today'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'

interface DayForm {
  /** Returns the day of the form. Empty if the form keeps its day. */
  day: () => string
  isUnsaved: () => boolean
  changeDay: (day: string) => unknown
}

/**
 * For a form of today that may stay open overnight: changes to the new day, unless the user has selected another one. Unsaved
 * input stays with its day, and the user is told to check the date. Returns the same check for the submit button: true if the
 * user has to review the form first.
 */
export function useNewDay({ day, isUnsaved, changeDay }: DayForm) {
  let lastToday = today.value
  function isNewDay() {
    updateToday()
    const previousDay = lastToday
    lastToday = today.value
    if (lastToday === previousDay || day() !== previousDay) return false
    if (isUnsaved()) showError(`已填写的是${previousDay}的内容，请核对日期`, { duration: 3000 })
    else {
      toast(`日期已更新为${lastToday}`)
      void changeDay(lastToday)
    }
    return true
  }
  usePage().onShow(isNewDay)
  return isNewDay
}
