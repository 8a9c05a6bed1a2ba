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
import type { ReportBatch, ReportRecord } from './records'
import type { RecordQuery } from './service'
import { useRecordForm } from './useRecordForm'

const recordIn = (batches: ReportBatch[], { id }: ReportRecord) =>
  batches.flatMap(({ details }) => details ?? []).find(known => isSameId(known.id, id))

/** What was reported. Each record can be corrected or deleted. `listed`: finds them for the list, where that has something of its own. */
export function useRecords(edition: RecordEdition, query: () => RecordQuery, listed = edition.find) {
  const { service, find, rules, shortageIn } = edition
  const shortage = useSheet<Shortage>()
  const list = usePagedList(query, listed, 8)
  /** Colleagues may have reported so much since that the list does not reach it any more. */
  async function storedOf(record: ReportRecord) {
    const { productionOrderCode } = record
    const known = recordIn(list.rows, record)
    if (known || !productionOrderCode) return known
    return recordIn((await find({ keyword: '', productionOrderCode, pageNo: 1, pageSize: 200 }))?.list ?? [], record)
  }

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
      async () => (await list.refresh()) && !(await storedOf(record)),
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
    const record = await storedOf(form.subject!.record)
    if (!record) refuse('列表中已没有该记录，请重新查找')
    if (!record || form.takesOver(record, draft)) return false
    const changed: Changed = { record, draft, before: form.subject!.draft }
    const reply = await sendAndLook(
      () => service.updateRep(changedRecord(changed)),
      async () => {
        const now = (await list.refresh()) && (await storedOf(changed.record))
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
