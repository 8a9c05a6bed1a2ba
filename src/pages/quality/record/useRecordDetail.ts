import { badWhenChosen } from '@/business/quality/badWhenChosen'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { recordDetail } from '../links'
import { mayFill } from '../lists/recordActions'
import { checkService } from '../service'
import { entryOf, rules, sentRecord, timeOf } from './entry'

/** An inspection, and what the inspector says of it. */
export function useRecordDetail() {
  const { query, openPage, leaveWith } = usePage(recordDetail)
  const { id } = query
  const isToFill = query.isEdit === 'true'

  /** Phones may have another time. Without that of the service, the inspector picks one. */
  async function askTime() {
    try {
      return timeOf((await checkService.getNow()).data)
    } catch (error) {
      ignoreRefusal(error)
      return ''
    }
  }

  let now: Promise<string> | undefined
  const {
    stored: record,
    draft: entry,
    isOpen: isEdit,
    wasKept,
  } = useDraft(
    async () => {
      // Asked for anew, it would seem to have changed.
      const [time, { data }] = await Promise.all([isToFill ? (now ??= askTime()) : '', checkService.getRecord({ id })])
      return data && { ...data, id, time }
    },
    found => entryOf(found, isToFill, found.time),
    { phaseOf: found => isToFill && mayFill(found), closed: '该检验记录已完成，不能再修改', isToChange: isToFill },
  )

  const badProducts = () => [Number(entry.unqualifiedNum)].filter(count => count > 0)
  const known = badWhenChosen(record, () => entry.checkResult, badProducts)

  const { run: save, busy } = useSubmit(async () => {
    // A photo that is still on its way belongs to what is sent.
    if (!(await settled())) return
    const fault = firstFailure(Object.values(rules).flat(), entry)
    if (fault) return refuse(fault, { duration: 2500 })
    const isOverlooked = entry.checkResult === 'qualified' && badProducts().some(count => !known().includes(count))
    if (isOverlooked && !(await askUser('有不合格数量，结果仍为合格，是否保存？'))) return
    await checkService.saveRecord(sentRecord(record.data!, entry))
    wasKept()
    await leaveWith('操作成功')
  }, [record])

  return { query, openPage, isEdit, record, entry, save, busy }
}
