import { reactive } from 'vue'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { recordDetail } from '../links'
import type { CheckRecord } from '../records'
import { checkService } from '../service'
import { entryOf, rules, sentRecord, timeOf, type RecordEntry } from './entry'

/** An inspection, and what the inspector says of it. */
export function useRecordDetail() {
  const { query, openPage, leaveWith } = usePage(recordDetail)
  const { id } = query
  const isEdit = query.isEdit === 'true'

  /** Phones may have another time. Without that of the service, the inspector picks one. */
  async function askTime() {
    try {
      return timeOf((await checkService.getNow()).data)
    } catch (error) {
      ignoreRefusal(error)
      return ''
    }
  }

  const entry = reactive({}) as RecordEntry
  let known = ''
  let now = ''
  const record = useReply<CheckRecord | null>(
    async () => {
      const [time, { data }] = await Promise.all([isEdit ? askTime() : '', checkService.getRecord({ id })])
      now = time
      return data && { ...data, id }
    },
    null,
    found => {
      Object.assign(entry, entryOf(found, isEdit, now))
      known = JSON.stringify(entry)
    },
  )
  void record.ask()
  useUnsaved(() => isEdit && !!known && JSON.stringify(entry) !== known)

  const { run: save, busy } = useSubmit(async () => {
    // A photo that is still on its way belongs to what is sent.
    if (!(await settled())) return
    const fault = firstFailure(Object.values(rules).flat(), entry)
    if (fault) return refuse(fault, { duration: 2500 })
    await checkService.saveRecord(sentRecord(record.data!, entry))
    await leaveWith('操作成功')
  }, [record])

  return { query, openPage, isEdit, record, entry, save, busy }
}
