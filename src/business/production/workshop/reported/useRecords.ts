import { useSheet } from '@/components/useSheet'
import { sendAndLook } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { usePagedList } from '@/kit/pagedList'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import type { Shortage } from '../report/shortage'
import { changedRecord, saysAlready, type Changed, type RecordDraft } from './change'
import type { RecordEdition } from './edition'
import type { ReportRecord } from './records'
import type { RecordQuery } from './service'
import { useRecordForm } from './useRecordForm'

/** What was reported. Each record can be corrected or deleted. */
export function useRecords(edition: RecordEdition, query: () => RecordQuery) {
  const { service, find, rules, shortageIn } = edition
  const shortage = useSheet<Shortage>()
  const list = usePagedList(query, find, 8)
  const storedOf = ({ id }: ReportRecord) =>
    list.rows.flatMap(({ details }) => details ?? []).find(known => isSameId(known.id, id))

  const renewed = async (record: ReportRecord) => ((await list.refresh()) ? storedOf(record) : undefined)
  const form = useRecordForm(edition, renewed)

  const { run: remove, busy } = useSubmit(async (record: ReportRecord) => {
    form.giveUp()
    const { id, matName, mainQuantity, mainQuantityName } = record
    // Records look alike, and may have moved just before the tap.
    const named = `${matName ?? ''} ${Number(mainQuantity) || 0} ${mainQuantityName ?? ''}`
    if (!(await askUser(`您是否删除此次报工入库？删除后记录将不再保留\n${named}`))) return
    await sendAndLook(
      () => service.deleteRep({ id }),
      async () => (await list.refresh()) && !storedOf(record),
    )
    toast('删除成功')
    await list.refresh()
  })

  /** False: the form stays open. */
  async function change(draft: RecordDraft): Promise<boolean> {
    const fault = firstFailure(rules, { ...form.subject!, draft })
    if (fault) {
      refuse(fault)
      return false
    }
    if (!(await list.refresh())) return false
    const record = storedOf(form.subject!.record)
    if (!record) refuse('列表中已没有该记录，请重新查找')
    if (!record || form.takesOver(record, draft)) return false
    const changed: Changed = { record, draft, before: form.subject!.draft }
    const reply = await sendAndLook(
      () => service.updateRep(changedRecord(changed)),
      async () => {
        const now = (await list.refresh()) && storedOf(changed.record)
        return !!now && saysAlready(now, changed)
      },
    )
    if (reply && reply.code !== 200) {
      const missing = shortageIn(reply)
      if (missing) shortage.open(missing)
      else refuse(reply.msg || '操作失败')
      return false
    }
    toast(reply?.msg || '操作成功')
    void list.refresh()
    return true
  }

  return { edition, list, busy, remove, change, shortage, form }
}
export type Records = ReturnType<typeof useRecords>
