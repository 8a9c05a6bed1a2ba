import { acknowledgedDefects } from '@/business/quality/acknowledgedDefects'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { recordDetail } from '../links'
import { mayFill } from '../lists/recordActions'
import { checkService } from '../service'
import { entryOf, rules, recordBody, timeOf } from './entry'

/** Form for the result of an inspection. */
export function useRecordDetail() {
  const { query, openPage, toastAndGoBack } = usePage(recordDetail)
  const { id } = query
  const isToFill = query.isEdit === 'true'

  /**
   * Returns the time of the service, since the clock of the phone may be wrong. Empty if the request fails; the inspector then
   * selects a time.
   */
  async function askTime() {
    try {
      return timeOf((await checkService.getNow()).data)
    } catch (error) {
      ignoreReportedError(error)
      return ''
    }
  }

  let serviceTime: Promise<string> | undefined
  const {
    stored: record,
    draft: entry,
    isOpen: isEdit,
    markSaved,
  } = useDraft(
    async () => {
      // The time is only requested once. Otherwise, each reload would look like a change of the record.
      const [time, { data }] = await Promise.all([isToFill ? (serviceTime ??= askTime()) : '', checkService.getRecord({ id })])
      return data && { ...data, id, time }
    },
    loadedRecord => entryOf(loadedRecord, isToFill, loadedRecord.time),
    {
      phaseOf: loadedRecord => isToFill && mayFill(loadedRecord),
      closedMessage: '该检验记录已完成，不能再修改',
      isForEditing: isToFill,
    },
  )

  const badProducts = () => [Number(entry.unqualifiedNum)].filter(count => count > 0)
  const acknowledgedCounts = acknowledgedDefects(record, () => entry.checkResult, badProducts)

  const { run: save, busy } = useSubmit(async () => {
    // Waits for uploads that are still running, since the files are sent too.
    if (!(await waitForLookups())) return
    const fault = firstFailure(Object.values(rules).flat(), entry)
    if (fault) return showError(fault, { duration: 2500 })
    const isOverlooked = entry.checkResult === 'qualified' && badProducts().some(count => !acknowledgedCounts().includes(count))
    if (isOverlooked && !(await askUser('有不合格数量，结果仍为合格，是否保存？'))) return
    await checkService.saveRecord(recordBody(record.data!, entry))
    markSaved()
    await toastAndGoBack('操作成功')
  }, [record])

  return { query, openPage, isEdit, record, entry, save, busy }
}
